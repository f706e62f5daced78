#pragma once

// Ready-made stages for ShaderPass. What a vertex stage gives is declared in the fragment stage as usual;
// the uniforms and functions that all stages have are in gl/prelude.h.
//
//   auto shader = std::make_unique<Shader>();
//   shader->name = "Example/Glass";
//   shader->queue = transparentQueue;
//   shader->passes = {{.vertex = surfaceVertex,
//                      .fragment = R"(
//                        uniform vec4 _Color;
//                        in vec3 position;
//                        void main() { outColor = vec4(WithFog(ToLinear(_Color.rgb), position), 0.5); })",
//                      .source = Blend::SourceAlpha,
//                      .target = Blend::OneMinusSourceAlpha,
//                      .depthWrite = false}};
//   shader->defaults.Set("_Color", Color());
//   graphics.shaders.Add(std::move(shader));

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
