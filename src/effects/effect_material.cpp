/*
 * Builds the materials that effects are drawn with and translates classic blend numbers into the
 * engine's. A single shader is registered at first use and found by its name afterwards.
 * EffectMaterial gives a new material its picture and hands it to LookLikeEffect, which sets
 * blending, scale and colour operation as properties. `_Tint` is left to whoever draws the
 * material.
 */
#include "effects/effect_material.h"

#include <array>

#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/render/material.h"
#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"

namespace {

// `_DstBlend` holds the translated number here, not the classic one. In the adding branch, light
// exactly as strong as `day` keeps half of itself, since x² / (x² + x²) = 0.5, and fainter light
// drops off quickly. Fog only dims that branch, because mixing in a fog colour would add it to the
// picture.
constexpr char particleFragment[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _Tint;
uniform float _RgbScale;
uniform float _ColorOperation;
uniform float _DstBlend;
in vec3 position;
in vec2 uv;
in vec4 color;
const vec3 up = vec3(0, 1, 0);
void main() {
  vec4 picture = texture(_MainTex, uv);
  vec4 tint = color * _Tint;
  vec3 factor = ToLinear(tint.rgb);
  // 4: times; 5 and 6: two and four times as bright; 10: the difference
  vec3 shade = _ColorOperation > 9.5 ? factor - picture.rgb : factor * picture.rgb * exp2(_ColorOperation - 4.0);
  shade = clamp(shade, 0.0, 1.0) * max(_RgbScale, 1.0);
  vec3 light = min(AmbientLight(up) + 0.6 * lightColors[0].rgb, 1.0);
  if (_DstBlend == 1.0) {
    // The day outshines what is faint.
    float shine = max(max(shade.r, shade.g), shade.b) * picture.a * tint.a;
    float day = 0.25 * light.g + 0.001;
    shade *= shine * shine / (shine * shine + day * day) * (1.0 - FogAt(position));
  } else {
    // Smoke hardly shows in moonlight; what is scaled up shines by itself.
    shade = WithFog(shade * mix(light * (0.4 + 0.6 * light), vec3(1), clamp(_RgbScale - 1.0, 0.0, 1.0)), position);
  }
  outColor = vec4(shade, picture.a * tint.a);
}
)";

Handle<Shader> ParticleShader(ShaderLibrary& shaders) {
  if (Handle<Shader> known = shaders.Find(particleShader)) return known;
  auto shader = std::make_unique<Shader>();
  shader->name = particleShader;
  shader->queue = transparentQueue;
  // The blend factors come from each material's properties, so materials with different blending
  // can share this pass. Without depth writes, layers that shine through don't cut holes into each
  // other, and without culling both sides of a face show.
  shader->passes = {{.vertex = surfaceVertex,
                     .fragment = particleFragment,
                     .source = PropertyId("_SrcBlend"),
                     .target = PropertyId("_DstBlend"),
                     .depthWrite = false,
                     .cull = Cull::None}};
  shader->defaults.Set("_Tint", Color());
  return shaders.Add(std::move(shader));
}

}  // namespace

int QzMorvFxBlendPolicy::Blend(int classic) {
  // Classic numbers start at 1: 5 becomes SourceAlpha, 6 OneMinusSourceAlpha. The order of this
  // list is therefore the mapping itself.
  constexpr std::array blends{::Blend::Zero,        ::Blend::One,
                              ::Blend::SourceColor, ::Blend::OneMinusSourceColor,
                              ::Blend::SourceAlpha, ::Blend::OneMinusSourceAlpha,
                              ::Blend::TargetAlpha, ::Blend::OneMinusTargetAlpha};
  if (classic < 1 || classic > static_cast<int>(blends.size()))
    throw ArgumentError("Ismeretlen eredeti effektkeverés.");
  return static_cast<int>(blends[classic - 1]);
}

void LookLikeEffect(Material& material, ShaderLibrary& shaders, const EffectLook& look) {
  material.SetShader(ParticleShader(shaders));
  PropertySet& properties = material.properties;
  properties.Set("_SrcBlend", QzMorvFxBlendPolicy::Blend(look.src));
  properties.Set("_DstBlend", QzMorvFxBlendPolicy::Blend(look.dest));
  properties.Set("_RgbScale", look.rgbScale);
  properties.Set("_ColorOperation", look.operation);
}

std::unique_ptr<Material> EffectMaterial(QzMorvNativeAssets& assets, ShaderLibrary& shaders,
                                         const std::string& texture, const EffectLook& look) {
  auto material = std::make_unique<Material>(ParticleShader(shaders), texture);
  material->properties.Set("_MainTex", Handle<Texture>(assets.Texture(texture, false)));
  LookLikeEffect(*material, shaders, look);
  return material;
}
