/*
 * Damages a written effect at random and checks that whatever can still be read keeps within the
 * bounds its player relies on. Two further tests refuse an absurd particle rate and repeat single
 * layers of an effect.
 */
#include <gtest/gtest.h>

#include <random>

#include "assets/effect_library.h"
#include "companions/asset_library/effect_file.h"
#include "tests/support/content.h"
#include "tests/support/damaged_json.h"

// What the library relies on: every effect that is read can be played.
TEST(EffectFiles, BearAnyDamage) {
  std::mt19937 random(1);
  const std::string sound = WriteEffect({.duration = 2, .layers = {{.texture = "a.tga"}}});
  // The undamaged text must be readable, or the damage would prove nothing.
  EXPECT_EQ(FailureOf([&] { ReadEffect(sound); }), "");
  for (int i = 0; i < 5000; ++i) {
    std::string text = sound;
    for (int faults = 1 + static_cast<int>(random() % 3); faults > 0; --faults) Damage(text, random);
    // A refusal is fine here, so its message is ignored; only effects that were read are checked.
    FailureOf([&] {
      for (const EffectLayer& layer : ReadEffect(text).layers) {
        EXPECT_GT(layer.life.least, 0);
        EXPECT_TRUE(layer.capacity >= 1 && layer.capacity <= 128 && layer.pictures >= 1);
        EXPECT_FALSE(layer.colors.empty() || layer.growth.empty());
      }
    });
  }
}

TEST(EffectFiles, RefuseAFloodOfParticles) {
  EXPECT_NE(FailureOf([] { ReadEffect(WriteEffect({.layers = {{.texture = "a.tga", .rate = 1e9f}}})); }), "");
}

TEST(NativeEffect, CanRepeatEachOfItsLayers) {
  Content content;
  content.Write("a.tga", "");
  for (size_t layers : {1, 32}) {
    content.Write("a.qzs", WriteEffect({.layers = std::vector(layers, EffectLayer{.texture = "a.tga"})}));
    content.Open();
    NativeEffect effect("a.qzs");
    // One bit for each layer: the highest of 32 must work, and the second is refused where there
    // is only one.
    EXPECT_TRUE(effect.SetLoops(1u << (layers - 1))) << layers;
    EXPECT_EQ(effect.SetLoops(2), layers > 1);
  }
}
