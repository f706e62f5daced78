/*
 * Looks at the quads and batches that the interface hands over for drawing, without drawing them.
 * Each test describes a panel, takes its list from the last frame with Picture() and checks
 * places, texture coordinates or order. Small textures and letters share an atlas page, while
 * large ones keep their own texture, which is why some tests use large ones to get readable
 * coordinates.
 */
#include "tests/engine/gui/panel.h"

namespace {

// Corner 0 is the upper left and corner 2 the lower right, so these two give the whole piece of
// texture.
Vec2 UvAt(const GuiQuad& quad, int corner) { return quad.corners[corner].uv; }

// The smallest upright rectangle around the four corners, in screen pixels.
Rect Around(const GuiQuad& quad) {
  Vec2 low = quad.corners[0].position, high = low;
  for (const GuiVertex& corner : quad.corners) {
    low = glm::min(low, Vec2(corner.position));
    high = glm::max(high, Vec2(corner.position));
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

TEST(GuiPicture, APanelIsOneBatch) {
  // Small enough to share a page with the letters. A picture with a texture of its own would split
  // the batch.
  Texture icon(32, 32);
  Vec2 position{0, 30};
  Panel panel([&] {
    gui::Box({0, 0, 500, 500}, "Leltár");
    gui::Picture({10, 10, 40, 40}, &icon);
    const gui::ScrollView list({0, 50, 300, 100}, position, {280, 400});
    for (int i = 0; i < 8; ++i) gui::Button({0, float(i) * 50, 280, 44}, "Tárgy");
    gui::Disc({100, 40, 30, 30}, {1, 0, 0});
  });
  EXPECT_EQ(panel.Picture().batches.size(), 1u);
}

TEST(GuiPicture, FillsLandOnWholePixelsAndThinOnesStay) {
  const struct {
    float scale;
    Rect rect, pixels;
  } cases[] = {
      {1.5f, {10, 10, 20, 20}, {15, 15, 30, 30}},
      {1.5f, {11, 10, 1, 20}, {17, 15, 1, 30}},
      {0.75f, {10, 10, 1, 1}, {8, 8, 1, 1}},  // 7.5 to 8.25
      {0.3f, {11, 10, 1, 10}, {3, 3, 1, 3}},
  };
  for (const auto& c : cases) {
    Panel panel([&] {
      gui::SetMatrix(glm::scale(Mat4(1), Vec3(c.scale)));
      gui::Fill(c.rect, {1, 0, 0});
    });
    EXPECT_EQ(Around(panel.Picture().quads.at(0)), c.pixels) << c.scale;
  }
}

TEST(GuiPicture, LettersAreDrawnPixelForPixelAtAnyScale) {
  Style style;
  style.anchor = Anchor::MiddleCenter;
  for (const float scale : {1.0f, 1.5f, 0.75f, 1.37f}) {
    Panel panel([&] {
      // Fractions in both the matrix and the label, so that no letter falls on a whole pixel by
      // luck.
      gui::SetMatrix(glm::translate(glm::scale(Mat4(1), Vec3(scale)), Vec3(10.3f, 7.7f, 0)));
      gui::Label({5.1f, 3.3f, 200, 30}, "Őrző", style);
    });
    const GuiList& list = panel.Picture();
    // One quad for each letter, though the text has six bytes.
    ASSERT_EQ(list.quads.size(), 4u);
    const float side = float(list.batches[0].texture->Width());
    for (const GuiQuad& quad : list.quads) {
      const Rect at = Around(quad);
      // Page coordinates times the side give texels, and one texel has to cover one pixel. In the
      // atlas v grows downwards, so the height comes out positive; in a large texture v is 1 at
      // the top.
      const Vec2 texels = (UvAt(quad, 2) - UvAt(quad, 0)) * side;
      EXPECT_EQ(at.x, std::round(at.x));
      EXPECT_EQ(at.y, std::round(at.y));
      EXPECT_NEAR(at.width, texels.x, 1e-3);
      EXPECT_NEAR(at.height, texels.y, 1e-3);
    }
  }
}

// A name plate's place comes from the camera, and may be no number at all.
TEST(GuiPicture, NothingIsDrawnAtAPlaceThatIsNoNumber) {
  const float none = std::numeric_limits<float>::quiet_NaN();
  Texture picture(8, 8);
  Panel panel([&] {
    // A sound quad, so that the list exists even if all the others are left out.
    gui::Fill({0, 0, 10, 10}, {1, 0, 0});
    for (const Rect& rect :
         {Rect{none, 10, 100, 20}, {10, none, 100, 20}, {10, 10, none, 20}, {10, 10, 100, none}}) {
      gui::Fill(rect, {});
      gui::Disc(rect, {});
      gui::Picture(rect, &picture);
      gui::Button(rect, "név");
    }
  });
  // A width that is NaN fails here, too, as no comparison with it is true.
  for (const GuiQuad& quad : panel.Picture().quads) EXPECT_LE(Around(quad).width, 120);
}

TEST(GuiPicture, WhatIsCutOffKeepsItsPartOfTheTexture) {
  Texture picture(200, 200);
  Panel panel([&] {
    const gui::Group group({0, 0, 100, 100});
    gui::Picture({50, 75, 100, 100}, &picture);
    gui::Picture({100, 0, 100, 100}, &picture);
  });
  // The second picture begins at 100, just where the group ends, and leaves no quad at all.
  ASSERT_EQ(panel.Picture().quads.size(), 1u);
  const GuiQuad& quad = panel.Picture().quads[0];
  EXPECT_EQ(Around(quad), (Rect{50, 75, 50, 25}));
  EXPECT_EQ(UvAt(quad, 0), Vec2(0, 1));
  // 50 of 100 units are seen across and 25 of 100 down, so u ends at 0.5 and v falls from 1 to
  // 0.75.
  EXPECT_EQ(UvAt(quad, 2), Vec2(0.5f, 0.75f));
}

TEST(GuiPicture, BackgroundsKeepTheirBorders) {
  Texture frame(100, 200);  // too large for the atlas, so that its coordinates stay readable
  Style style;
  style.normal.background = &frame;
  style.border = {10, 20, 30, 40};
  Panel panel([&] { gui::Label({0, 0, 300, 300}, "", style); });
  const std::vector<GuiQuad>& quads = panel.Picture().quads;
  ASSERT_EQ(quads.size(), 9u);
  // The borders are left, right, top and bottom, and quad 4 is the middle of the nine. It is 300 -
  // 10 - 20 = 270 wide and 300 - 30 - 40 = 230 high. In the texture it begins at 10 / 100 and 1 -
  // 30 / 200 = 0.85.
  EXPECT_EQ(Around(quads[4]), (Rect{10, 30, 270, 230}));
  EXPECT_LT(glm::distance(UvAt(quads[4], 0), Vec2(0.1f, 0.85f)), 1e-6);
  EXPECT_LT(glm::distance(UvAt(quads[4], 2), Vec2(0.8f, 0.2f)), 1e-6);
}

TEST(GuiPicture, WhatIsDeeperIsDrawnFirst) {
  Texture near(200, 200), far(200, 200);
  Panel panel([&] {
    gui::Picture({0, 0, 10, 10}, &near);
    // Set between the two calls, so it holds for the second picture only, which then has to come
    // first.
    gui::depth = 10000;
    gui::OpaquePicture({0, 0, 10, 10}, &far);
  });
  const std::vector<GuiBatch>& batches = panel.Picture().batches;
  ASSERT_EQ(batches.size(), 2u);
  EXPECT_EQ(batches[0].texture.Get(), &far);
  EXPECT_TRUE(batches[0].opaque);
  EXPECT_EQ(batches[1].texture.Get(), &near);
}

TEST(GuiPicture, ASmallTextureIsSeenAsItIsNow) {
  auto icon = std::make_unique<Texture>(2, 2);
  Panel panel([&] { gui::Picture({0, 0, 10, 10}, icon.get()); });
  // Draws a frame and reads the texel in the middle of the quad from the page, thus what would
  // really be seen.
  auto shown = [&] {
    panel.engine.Frame();
    const GuiList& list = panel.Picture();
    const Texture& page = *list.batches[0].texture;
    const Vec2 middle = (UvAt(list.quads[0], 0) + UvAt(list.quads[0], 2)) * 0.5f;
    return page.Pixels()[size_t(middle.y * page.Height()) * page.Width() + size_t(middle.x * page.Width())];
  };
  std::ranges::fill(icon->Write(), Color32{1, 2, 3, 255});
  EXPECT_EQ(shown(), (Color32{1, 2, 3, 255}));
  // The icon is already in the atlas, so its copy there has to be renewed.
  std::ranges::fill(icon->Write(), Color32{4, 5, 6, 255});
  EXPECT_EQ(shown(), (Color32{4, 5, 6, 255}));
  icon = std::make_unique<Texture>(2, 2);
  std::ranges::fill(icon->Write(), Color32{7, 8, 9, 255});
  EXPECT_EQ(shown(), (Color32{7, 8, 9, 255}));
}

TEST(GuiPicture, TheAtlasBeginsAnewWhenItIsFull) {
  int frame = 0;
  Panel panel([&] {
    // Each frame is half a percent larger and needs its letters in a new size, which fills the
    // atlas little by little.
    gui::SetMatrix(glm::scale(Mat4(1), Vec3(1 + 0.005f * float(frame))));
    Style style;
    style.size = 80;
    gui::Label({0, 0, 1200, 700}, "árvíztűrő\nABCDEFGHIJ", style);
  });
  const size_t letters = panel.Picture().quads.size();
  for (frame = 1; frame < 80; ++frame) {
    panel.engine.Frame();
    // Letters placed before the atlas was emptied must not get lost within the same frame.
    EXPECT_EQ(panel.Picture().quads.size(), letters);
    for (const GuiBatch& batch : panel.Picture().batches) EXPECT_TRUE(batch.texture) << frame;
  }
}
