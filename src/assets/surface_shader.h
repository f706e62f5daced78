#pragma once

class ShaderLibrary;

inline constexpr char surfaceShader[] = "Qz/OriginalSurface";

// The matt surface of characters, buildings and things: `_MainTex` with light, shadows and fog, seen from
// both sides. With `_AlphaClip` what is less opaque than `_AlphaCutoff` is a hole. `_WorldSurface` tells
// buildings from characters.
void AddSurfaceShader(ShaderLibrary& shaders);
