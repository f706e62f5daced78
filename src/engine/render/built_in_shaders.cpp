/*
 * Holds the GLSL text of two fragment shaders and registers them, with their draw state, in the
 * library. The texts use names they don't declare, such as `outColor` and ToLinear, so these must
 * be supplied when the program is put together.
 */
#include "engine/render/built_in_shaders.h"

#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

constexpr char spriteFragment[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _Color;
in vec2 uv;
in vec4 color;
void main() {
  vec4 tint = color * _Color;
  outColor = texture(_MainTex, uv) * vec4(ToLinear(tint.rgb), tint.a);
}
)";

// The normal is made one unit long again because interpolating between vertices shortens it. Fog
// comes after the light, so that it isn't lit itself.
constexpr char litFragment[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _Color;
in vec3 position;
in vec3 normal;
in vec2 uv;
void main() {
  vec4 surface = texture(_MainTex, uv) * vec4(ToLinear(_Color.rgb), _Color.a);
  vec3 lit = surface.rgb * LightOn(position, normalize(normal));
  outColor = vec4(WithFog(lit, position), surface.a);
}
)";

}  // namespace

void AddBuiltInShaders(ShaderLibrary& shaders) {
  auto sprites = std::make_unique<Shader>();
  sprites->name = "Sprites/Default";
  sprites->queue = transparentQueue;
  sprites->passes = {{.vertex = surfaceVertex,
                      .fragment = spriteFragment,
                      .source = Blend::SourceAlpha,
                      .target = Blend::OneMinusSourceAlpha,
                      .sourceAlpha = Blend::One,
                      .depthWrite = false,
                      .cull = Cull::None}};
  sprites->defaults.Set("_Color", Color());
  shaders.Add(std::move(sprites));

  auto lit = std::make_unique<Shader>();
  lit->name = "Engine/Lit";
  lit->passes = {{.vertex = surfaceVertex, .fragment = litFragment}};
  // DrawOrder reads from this pass whether a group throws shadows; the sprites set none.
  lit->shadowPass = ShaderPass{.vertex = surfaceVertex, .fragment = shadowFragment};
  lit->defaults.Set("_Color", Color());
  shaders.Add(std::move(lit));
}
