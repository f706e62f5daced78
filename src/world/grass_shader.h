#pragma once

class ShaderLibrary;

// Grass that the wind moves. Clumps are pictures, `_MainTex` or `_Flower1` and `_Flower2`, where the
// vertices' alpha is 1, and blades of plain green elsewhere. `_Focus` is where the player stands (xy), how
// far grass is seen, and over how many metres it comes out of the ground there. `_Dry` turns it to straw.
// With `_Sheaves` each blade is drawn as a few.
inline constexpr char grassShader[] = "Qz/MobileGrass";

void AddGrassShader(ShaderLibrary& shaders);
