// All that there is to see is reached, so that the gallery is whole.
#include <gtest/gtest.h>

#include "companions/practice_phone.h"
#include "companions/practice_player.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "engine/text/split.h"
#include "gallery/gallery.h"
#include "game/game.h"
#include "options.h"

namespace {

struct GalleryPart : testing::TestWithParam<std::string_view> {};

// Hands over a new engine that draws nothing, with the practice phone already added, as the game
// is entered only afterwards.
std::unique_ptr<Engine> OpenEngine(IVec2 size) {
  auto engine =
      std::make_unique<Engine>(EngineOptions{.size = size, .draw = false, .time = Clock::Mode::Steady});
  PracticePhone{.richly = true}.AddTo(*engine);
  return engine;
}

// The player holds on to the game, so the game is added first, and both sit on the same node.
QzMorvGame& Enter(Engine& engine) {
  auto& game = engine.scene.AddNode("Halvanor").Add<QzMorvGame>();
  game.GetNode().Add<PracticePlayer>(game);
  return game;
}

}  // namespace

TEST_P(GalleryPart, IsReached) {
  const GalleryWish wish{.part = std::string(GetParam()), .size = IVec2(1280, 720)};
  EXPECT_NO_THROW(SaveGallery(wish, OpenEngine, Enter));
}

// One test for each part in the --part option: "a|b" gives two. The part becomes the test's name,
// so it has to be unique and made of characters that GoogleTest allows in names.
INSTANTIATE_TEST_SUITE_P(Each, GalleryPart, testing::ValuesIn(Split(OptionValue("--part"), '|')),
                         [](const auto& part) { return std::string(part.param); });
