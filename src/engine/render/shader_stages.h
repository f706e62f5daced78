#pragma once

// Ready-made stages for ShaderPass. What a vertex stage gives is declared in the fragment stage as usual:
// `in vec2 uv;`. The uniforms and functions that all stages have are in gl/prelude.h.

// For surfaces in the scene: gives `position` and `normal` in the world, `uv`, and `color` of the vertex.
inline constexpr char surfaceVertex[] = R"(
out vec3 position;
out vec3 normal;
out vec2 uv;
out vec4 color;
void main() {
  position = WorldPosition();
  normal = WorldNormal();
  uv = vertexUv;
  color = vertexColor;
  gl_Position = ToClip(position);
}
)";

// For the passes of Graphics::Copy and for pictures of the interface: gives `uv`, and `color`, which is
// linear here. The picture is `_MainTex`.
inline constexpr char pictureVertex[] = R"(
out vec2 uv;
out vec4 color;
void main() {
  uv = vertexUv;
  color = vertexColor;
  gl_Position = place * vec4(vertexPosition, 1);
}
)";

// For Shader::shadowPass of solid surfaces.
inline constexpr char shadowFragment[] = "void main() {}";
