#pragma once
#include <memory>
#include <string>

class Material;
class QzMorvNativeAssets;
class ShaderLibrary;

// The look of all classic effects: `_MainTex`, coloured by the vertices and `_Tint`. What adds light to the
// picture (`_DstBlend` one) shines by itself; the rest, such as smoke, is lit as the world is.
inline constexpr char particleShader[] = "Qz/OriginalParticle";

struct QzMorvFxBlendPolicy {
  static int Blend(int classic);  // of the numbers 1 to 8, as shaders know it; throws for others
};

struct EffectLook {
  int src, dest;  // classic blend numbers
  int rgbScale;
  int operation;  // classic colour operation
};
std::unique_ptr<Material> EffectMaterial(QzMorvNativeAssets& assets, ShaderLibrary& shaders,
                                         const std::string& texture, const EffectLook& look);
// The same for a material that has its picture.
void LookLikeEffect(Material& material, ShaderLibrary& shaders, const EffectLook& look);
