#pragma once

class ShaderLibrary;

// What the content's models look like, from both sides.
//
// Characters, buildings and things: `_MainTex`. With `_AlphaClip` what is less opaque than `_AlphaCutoff` is
// a hole. `_WorldSurface` marks what belongs to the map.
inline constexpr char surfaceShader[] = "Qz/OriginalSurface";
// Trees: `_MainTex` with holes, tinted by the vertices. With `_Leaf` the wind moves it. Where a vertex has a
// tangent with w = 1, it is a leaf's corner: xy leads there from the leaf's middle, in the camera's plane.
inline constexpr char vegetationShader[] = "Qz/OriginalVegetation";
// Water: clear from above, a mirror of the sky from the side, with small waves.
inline constexpr char waterShader[] = "Qz/MobileWater";
// Ground: up to four textures `_Splat0`…, mixed by the channels of `_Control`. `_UV0`… say how often they
// repeat for each metre, and their shift. Further groups of four are added on top (`_DstBlend`, `_ZWrite`).
inline constexpr char terrainShader[] = "Qz/MobileTerrain";

void AddSurfaceShaders(ShaderLibrary& shaders);
