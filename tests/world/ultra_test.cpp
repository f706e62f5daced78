/*
 * Checks what the richest quality tier adds and what is left of it on a weaker phone. SetQuality
 * is the way in; the results are read from the globals that shaders see, the terrain shader's
 * level of detail, the log and the finished picture. The textures are also made directly, to
 * compare their left and right edges. In the long table each case takes one ability away before
 * the tier is chosen again.
 */
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/render/graphics.h"
#include "tests/support/in_the_village.h"
#include "world/finish_shader.h"
#include "world/sky_shader.h"
#include "world/ultra_presentation.h"
#include "world/ultra_textures.h"
#include "world/world.h"

namespace {

int Difference(Color32 a, Color32 b) {
  // The channel that differs most decides.
  return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b), std::abs(a.a - b.a)});
}

TEST(Ultra, TexturesRepeatWithoutASeam) {
  for (const auto& texture :
       {QzUltraCloudNoiseV130::Create(), QzUltraCloudVolumeV131::Create(), QzUltraDetailV131::Create()}) {
    const std::span<const Color32> pixels = texture->Pixels();
    // The slices of a volume are treated as further rows, so each is checked along its width.
    const int width = texture->Width(), rows = texture->Height() * texture->Depth();
    int within = 0, across = 0;
    for (int row = 0; row < rows; ++row) {
      const std::span<const Color32> line = pixels.subspan(static_cast<size_t>(row * width), width);
      for (int x = 1; x < width; ++x) within = std::max(within, Difference(line[x - 1], line[x]));
      across = std::max(across, Difference(line.back(), line.front()));
    }
    // Edges that are all equal could mean an empty texture, so some difference is demanded. The
    // step from the last texel to the first may then be no larger than the largest between
    // neighbours.
    EXPECT_GT(across, 0) << texture->name;
    EXPECT_LE(across, within) << texture->name;
  }
}

// What the shaders know, and how rich they may be.
struct Told {
  bool clouds, volume, detail;
  int level;
  bool operator==(const Told&) const = default;
};
Told ToldBy(const Graphics& graphics) {
  // The flags are floats for the shaders' sake, and exactly 1 means ready.
  const auto ready = [&](PropertyId flag) { return graphics.globals.Float(flag) == 1; };
  return {ready("_QzUltraCloudReadyV130"), ready("_QzUltraCloudVolumeReadyV131"),
          ready("_QzUltraDetailReadyV131"), graphics.shaders.Find("Qz/MobileTerrain")->mostDetail};
}

TEST(Ultra, OnlyTheRichestTierHasItsTextures) {
  InTheVillage client;
  Graphics& graphics = client.engine.graphics;
  const PropertyId detail = "_QzUltraDetailV131";
  client.game.world->SetQuality(3);
  EXPECT_EQ(ToldBy(graphics), (Told{true, true, true, 300}));
  const Texture* made = graphics.globals.GetTexture(detail);
  client.game.world->SetQuality(3);
  // The same address shows that choosing the tier a second time keeps the texture.
  EXPECT_EQ(graphics.globals.GetTexture(detail), made) << "it is made only once";
  client.game.world->SetQuality(2);
  EXPECT_EQ(ToldBy(graphics), (Told{false, false, false, 200}));
  // The global is not left pointing to the tier's own texture but to plain grey, so a shader that
  // samples it still finds something.
  EXPECT_EQ(graphics.globals.GetTexture(detail), &graphics.Grey());
}

// Whatever a phone lacks, the world is still to be seen at the richest tier, and one line tells what is
// missing.
TEST(Ultra, APhoneThatLacksSomethingGetsTheNextBest) {
  struct Case {
    const char* lacking;
    // A plain function pointer, so the lambdas below can't capture anything and get the graphics
    // handed in.
    void (*takeAway)(Graphics&);
    std::string logged;  // once, at the beginning of a line
    Told told;
  };
  // The line up to its list of effects, which is the same for all cases that look at it.
  const std::string applied =
      "QZ_MORV_GRAPHICS_APPLIED tier=3 shadows=2048 shadowDistance=100 mip=0 terrainError=2 effects=";
  // The order matters at the end: the broken shader of the last case stays in the library, as the
  // loop puts back only the facts and the finish. A case after it would find the richest programs
  // missing too.
  const Case cases[] = {
      {"nothing",
       [](Graphics&) {},
       applied + "HDR · fényudvar · mélységi árnyékolás · FXAA limitation=",
       {true, true, true, 300}},
      {"half-float targets",
       [](Graphics& graphics) { graphics.facts.halfFloatTargets = false; },
       applied + "SDR · fényudvar · mélységi árnyékolás · FXAA limitation=HDR helyett normál színtartományú "
                 "feldolgozás aktív.",
       {true, true, true, 300}},
      {"depth textures",
       [](Graphics& graphics) { graphics.facts.depthTextures = false; },
       applied + "HDR · fényudvar · FXAA limitation=A mélységi árnyékolás ezen a készüléken nem támogatott.",
       {true, true, true, 300}},
      {"3D textures",
       [](Graphics& graphics) { graphics.facts.volumeTextures = false; },
       "ULTRA_CLOUDS_ARE_FLAT",
       {true, false, true, 300}},
      {"the finish",
       [](Graphics& graphics) { graphics.shaders.Find(finishShader)->supported = false; },
       applied + "HDR limitation=A készülék nem támogatja az utófeldolgozást.",
       {true, true, true, 300}},
      {"one of the richest programs",
       [](Graphics& graphics) {
         // The name is that of one of the richest programs. As it can't be compiled, the whole set
         // is given up: no flag is ready and the level falls to 200, as at tier 2.
         auto broken = std::make_unique<Shader>();
         broken->name = "Qz/Ultra130Water";
         broken->passes = {{.vertex = "", .fragment = "nonsense"}};
         graphics.shaders.Add(std::move(broken));
       },
       "SHADER_UNSUPPORTED name=\"Qz/Ultra130Water\"",
       {false, false, false, 200}},
  };
  InTheVillage client({.size = {320, 180}, .draw = true});
  Graphics& graphics = client.engine.graphics;
  const GraphicsFacts able = graphics.facts;
  for (const Case& c : cases) {
    // Back to tier 2 first, so that choosing 3 is a real change and is worked out with the new
    // facts. The capture starts only afterwards, so each case counts its own lines.
    client.game.world->SetQuality(2);
    graphics.facts = able;
    graphics.shaders.Find(finishShader)->supported = true;
    const LogCapture log;
    c.takeAway(graphics);
    client.game.world->SetQuality(3);
    client.Frames(2);
    EXPECT_EQ(log.Count(c.logged), 1) << c.lacking;
    EXPECT_EQ(ToldBy(graphics), c.told) << c.lacking;

    double light = 0;
    for (const Color32& pixel : graphics.ReadScreen()) light += pixel.r + pixel.g + pixel.b;
    EXPECT_GT(light / (3 * 320 * 180), 70) << c.lacking;
    EXPECT_LT(light / (3 * 320 * 180), 190) << c.lacking;
    for (const FrameItem& item : graphics.LastFrame().items)
      if (const auto* view = std::get_if<ViewList>(&item)) {
        // Both checks read as "if the phone can't, the view doesn't ask". A view without a target
        // of its own has no format to check.
        EXPECT_TRUE(graphics.facts.depthTextures || !view->wantsDepth);
        EXPECT_TRUE(graphics.facts.halfFloatTargets || !view->target || !view->target->Target().halfFloat);
      }
  }
}

}  // namespace
