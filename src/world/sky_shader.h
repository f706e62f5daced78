#pragma once

class ShaderLibrary;

// The sky with its clouds, which move with `_Clock` (s since midnight), the sun, the moon and the stars.
inline constexpr char skyShader[] = "Qz/MobileSky";

void AddSkyShader(ShaderLibrary& shaders);
