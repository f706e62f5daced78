/*
 * Registers one shader made of two fragment texts: a colour pass that lights and fogs the texture,
 * and a shadow pass that writes no colour. Both discard the same texels, so a hole in the surface
 * is a hole in its shadow too.
 */
#include "assets/surface_shader.h"

#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

constexpr float usualCutoff = 0.5f;

constexpr char fragment[] = R"(
uniform sampler2D _MainTex;
uniform float _AlphaClip;
uniform float _AlphaCutoff;
in vec3 position;
in vec3 normal;
in vec2 uv;
void main() {
  vec4 surface = texture(_MainTex, uv);
  if (_AlphaClip > 0.5 && surface.a < _AlphaCutoff) discard;
  vec3 lit = surface.rgb * LightOn(position, FacingNormal(normalize(normal)));
  outColor = vec4(WithFog(lit, position), 1);
}
)";

constexpr char shadow[] = R"(
uniform sampler2D _MainTex;
uniform float _AlphaClip;
uniform float _AlphaCutoff;
in vec2 uv;
void main() {
  if (_AlphaClip > 0.5 && texture(_MainTex, uv).a < _AlphaCutoff) discard;
}
)";

}  // namespace

void AddSurfaceShader(ShaderLibrary& shaders) {
  auto shader = std::make_unique<Shader>();
  shader->name = surfaceShader;
  shader->passes = {{.vertex = surfaceVertex, .fragment = fragment, .cull = Cull::None}};
  shader->shadowPass = ShaderPass{.vertex = surfaceVertex, .fragment = shadow, .cull = Cull::None};
  // The test is strictly less, so a texel of alpha 0.5 stays.
  shader->defaults.Set("_AlphaCutoff", usualCutoff);
  shaders.Add(std::move(shader));
}
