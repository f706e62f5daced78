/*
 * Checks how a graphics tier is chosen for a device and what it turns into. InitialTier picks the
 * first tier from memory and texture size, and Resolve turns a wanted tier and the device's
 * abilities into settings, replacing what the device can't do and naming the limitation in a text
 * for the player.
 */
#include "world/graphics_profile.h"

#include <gtest/gtest.h>

namespace {

// A device that can do everything, so that a case only has to take something away.
constexpr GraphicsAbilities capable{
    .imageEffects = true, .depthTextures = true, .halfFloatTargets = true, .largestTexture = 4096};

TEST(GraphicsProfile, BeginsWithWhatThePhoneCanDo) {
  // A zero means that the size is not known: it keeps the device from tier 1 but doesn't push it
  // down to -1, as a small number does.
  const struct {
    int memory, texture, tier;
  } cases[] = {{8192, 4096, 1},  {8192, 0, 0}, {8192, 1024, -1}, {4096, 4096, 0},
               {2048, 4096, -1}, {0, 4096, 0}, {0, 1024, -1}};
  for (const auto& [memory, texture, tier] : cases)
    EXPECT_EQ(QzDeviceStartupV132::InitialTier(memory, texture), tier) << memory << " MB, " << texture;
}

TEST(GraphicsProfile, KnowsFiveTiers) {
  // Too high a wish becomes the highest tier, but -5 becomes 0 and not the lowest.
  const struct { int wanted, tier; } cases[] = {{-5, 0}, {-1, -1}, {0, 0}, {3, 3}, {9, 3}};
  for (const auto& [wanted, tier] : cases)
    EXPECT_EQ(QzGraphicsProfile::Resolve(wanted, capable).Tier, tier) << wanted;
}

TEST(GraphicsProfile, SmoothsThePictureInOneWayOnly) {
  EXPECT_EQ(QzGraphicsProfile::Resolve(1, capable).Samples, 2);
  // Tier 2 smooths with FXAA instead of samples. FXAA is an image effect, so without those the
  // samples come back.
  EXPECT_EQ(QzGraphicsProfile::Resolve(2, capable).Samples, 0);
  GraphicsAbilities plain = capable;
  plain.imageEffects = false;
  EXPECT_EQ(QzGraphicsProfile::Resolve(2, plain).Samples, 2);
  EXPECT_FALSE(QzGraphicsProfile::Resolve(2, plain).Fxaa);
}

TEST(GraphicsProfile, SaysWhatTheDeviceCantDo) {
  const auto with = [](bool effects, bool depth, bool halfFloat, int texture) {
    return QzGraphicsProfile::Resolve(3, {effects, depth, halfFloat, texture});
  };
  EXPECT_EQ(with(true, true, true, 4096).Limitation, "");
  EXPECT_EQ(with(true, true, true, 4096).Effects(), "HDR · fényudvar · mélységi árnyékolás · FXAA");
  EXPECT_EQ(with(true, true, false, 4096).Limitation, "HDR helyett normál színtartományú feldolgozás aktív.");
  // Only one limitation is named: missing depth textures go before missing half-float targets.
  EXPECT_EQ(with(true, false, false, 4096).Limitation,
            "A mélységi árnyékolás ezen a készüléken nem támogatott.");
  EXPECT_FALSE(with(true, false, false, 4096).Occlusion);
  EXPECT_EQ(with(false, true, true, 4096).Limitation, "A készülék nem támogatja az utófeldolgozást.");
  EXPECT_EQ(with(true, true, true, 1024).ShadowMap, 1024);
  // The shadow map follows the largest texture, but doesn't go below 256.
  EXPECT_EQ(with(true, true, true, 100).ShadowMap, 256);
}

}  // namespace
