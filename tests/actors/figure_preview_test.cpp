/*
 * Draws figures into a panel of a running client and judges them by the pixels they cover. A test
 * shows a figure, gives the panel a draw function and calls Covered, which runs two frames, reads
 * the screen and returns the figure's bounds as parts of the area. The plain blue ground is what
 * tells figure from background, so nothing else may be drawn.
 */
#include "actors/figure_preview.h"

#include <gtest/gtest.h>

#include <iostream>

#include "actors/studio_orbit.h"
#include "companions/item_list.h"
#include "engine/gui/gui.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "game/layers.h"
#include "session/world_document.h"
#include "tests/support/client.h"

namespace {

constexpr Rect area{200, 100, 400, 500};  // pixels
constexpr LinearColor ground{0, 0, 1};

// A panel that shows nothing but a figure.
struct Panel : Component {
  // Starts as an empty function because OnGui calls it on frames that run before a test has set
  // its own.
  std::function<void()> draw = [] {};
  void OnGui() override {
    gui::Fill({0, 0, 1280, 720}, ground);
    draw();
  }
};

// The preview is built after the client has run for a second and is destroyed in TearDown, while
// the client it was built from still exists.
struct Previews : testing::Test {
  Client client{{{{.state = "bundled"}}}, {.draw = true}};
  Panel* panel = nullptr;
  std::optional<FigurePreview> preview;

  void SetUp() override {
    client.Seconds(1);
    panel = &client.engine.scene.AddNode("panel").Add<Panel>();
    preview.emplace(client.game, previewLayer, "figure");
  }
  void TearDown() override { preview.reset(); }

  // What the figure covers, from the upper left, as parts of its area.
  Rect Covered() {
    client.Frames(2);
    const auto pixels = client.engine.graphics.ReadScreen();
    // These start beyond opposite ends of the 1280 by 720 screen, so the first pixel of the figure
    // replaces both. If nothing is drawn they stay, and the size comes out negative.
    Vec2 low(2000), high(-1);
    for (int y = 0; y < 720; ++y)
      for (int x = 0; x < 1280; ++x) {
        // The screen's rows are stored from the bottom up, while the area is measured from the
        // top.
        const Color32 pixel = pixels[size_t((719 - y) * 1280 + x)];
        // The ground has neither red nor green, so a pixel with some of either belongs to the
        // figure. A purely blue part of a figure would be missed.
        if (pixel.r < 8 && pixel.g < 8) continue;
        low = glm::min(low, Vec2(x, y));
        // One is added so that the far edge lies behind the last pixel: a figure one pixel wide
        // has the width 1, not 0.
        high = glm::max(high, Vec2(x + 1, y + 1));
      }
    const Vec2 size(area.width, area.height), from = (low - Vec2(area.x, area.y)) / size;
    return {from.x, from.y, (high.x - low.x) / size.x, (high.y - low.y) / size.y};
  }
};

TEST_F(Previews, APersonStandsInTheMiddleAndIsSeenWhole) {
  preview->Show({.id = 1, .race = 3, .type = ActorType::player, .name = "Anna"}, true);
  panel->draw = [this] { preview->Draw(area, 1, true); };
  for (const float angle : {0.0f, 90.0f, 335.0f}) {
    preview->angle = angle;
    const Rect seen = Covered();
    EXPECT_NEAR(seen.Center().x, 0.5f, 0.06f) << angle;
    // In pixels the feet are at 100 + 0.96 * 500 = 580, give or take 15.
    EXPECT_NEAR(seen.Bottom(), 0.96f, 0.03f) << angle;
    EXPECT_GT(seen.height, 0.6f) << angle;
    EXPECT_GT(seen.y, 0) << angle;
  }
}

TEST_F(Previews, ACalmFigureTurnsAtOnce) {
  preview->Show({.id = 2, .race = 101, .name = "Vadkutya"}, false);
  // With a pause this long no new picture falls due during the test, so a change can be seen only
  // if something asks for it.
  preview->pause = 60;
  panel->draw = [this] { preview->Draw(area, 1, false); };
  const Rect ahead = Covered();
  preview->angle = 90;
  EXPECT_EQ(Covered().width, ahead.width) << "the next picture isn't due yet";
  preview->angle = 0;
  // Setting the angle alone leaves the old picture standing. Turn has it drawn anew, and a dog
  // seen from its side is wider than from the front.
  preview->Turn(90);
  EXPECT_GT(Covered().width, 1.2f * ahead.width);
}

TEST_F(Previews, AnOrbitFillsItsStageFromEverySide) {
  preview->Show({.id = 2, .race = 101, .name = "Vadkutya"}, false);
  QzOrbit258 orbit;
  // The function holds the orbit by reference, so it must not be drawn after this test's body has
  // ended.
  panel->draw = [&] { preview->Draw(area, orbit); };
  for (int side = 0; side < 4; ++side) {
    const Rect seen = Covered();
    EXPECT_GT(seen.height, 0.3f) << side;
    EXPECT_TRUE(seen.x > 0 && seen.y > 0 && seen.Right() < 1 && seen.Bottom() < 1) << side;
    // The pitch swings up and down while four quarter turns complete the circle. The last turn
    // isn't drawn any more.
    orbit.Turn(90, side % 2 ? -30.0f : 30.0f);
  }
}

TEST_F(Previews, ARiderIsSeenWithHeadAndHorse) {
  preview->Show({.id = 1, .race = 3, .type = ActorType::player, .name = "Anna", .mountVnum = 20204}, true);
  panel->draw = [this] { preview->Draw(area, 1, false); };
  const Rect seen = Covered();
  EXPECT_TRUE(seen.x > 0 && seen.y > 0 && seen.Right() < 1 && seen.Bottom() < 1);
  EXPECT_GT(seen.height, 0.5f);
}

TEST_F(Previews, AnAuraShinesWhereverTheWorldIsSeenFrom) {
  preview->Show({.id = 1, .type = ActorType::player, .parts = {0, 0, 0, 0, 0, practice_items::sunAura}},
                true);
  panel->draw = [this] { preview->Draw(area, 1, false); };
  client.Seconds(2);
  // The world's camera moves from the z axis to the x axis while the preview's own view stays as
  // it was. An aura that faced the world's camera would be seen edge-on in one of the two.
  for (const Vec3& eye : {Vec3(0, 0, 5), Vec3(5, 0, 0)}) {
    client.game.view->GetNode().SetPosition(eye);
    client.game.view->GetNode().LookAt({0, 0, 0});
    client.Frames(2);
    EXPECT_GT(Covered().width, 0.4f) << eye.x;
  }
}

TEST_F(Previews, WhatCannotBeShownLeavesNothingBehind) {
  // Counted before the failing call, so that a node left by a half-built figure would show as a
  // difference after the next frame.
  const size_t before = client.engine.scene.NodeCount();
  EXPECT_THROW(preview->Show({.id = 2, .race = 4242}, false), InvalidOperationError);
  EXPECT_FALSE(preview->Ready());
  client.Frames(1);
  EXPECT_EQ(client.engine.scene.NodeCount(), before);
}

}  // namespace
