/*
 * Draws the village with a few panels over it and probes single pixels of the finished picture.
 * The panels have to join the scene before Run, because the last frame of Run is the one that gets
 * read. Points in the world are turned into pixels by the village's camera, while the portrait is
 * read from its own texture.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/device/screenshot.h"
#include "engine/gui/gui.h"
#include "tests/engine/render/picture/village.h"

namespace {

// A few panels as the client has them, with the letters that players need.
struct Panels : Component {
  Texture& portrait;
  Vec2 scrolled{0, 12};
  // This phrase holds all nine accented letters of Hungarian.
  std::string search = "árvíztűrő tükörfúrógép";
  explicit Panels(Texture& portrait) : portrait(portrait) {}

  void OnGui() override {
    Hero();
    Bag();
    for (int i = 0; const char* name : {"Csoport", "Küldetések", "Térkép", "Üzenetek"})
      gui::Button({262.0f + 112 * float(i++), 492, 104, 34}, name);
  }

  void Hero() {
    gui::Box({14, 14, 270, 118});
    gui::Picture({22, 22, 80, 102}, &portrait, gui::Fit::Inside);
    Style name = gui::Skin().label;
    name.size = 20;
    name.bold = true;
    gui::Label({112, 22, 170, 28}, "Őrző Gergő", name);
    gui::Label({112, 46, 170, 22}, "47. szint · Harcos");
    // The colour sits one pixel inside the dark backing, so a full bar is 156 of its 158 wide;
    // 0.82 gives about 128.
    const auto bar = [](float y, float part, const LinearColor& color) {
      gui::Fill({112, y, 158, 12}, {0, 0, 0, 0.6f});
      gui::Fill({113, y + 1, 156 * part, 10}, color);
    };
    bar(76, 0.82f, {0.55f, 0.03f, 0.02f});
    bar(94, 0.55f, {0.02f, 0.12f, 0.55f});
  }

  void Bag() {
    gui::Box({706, 14, 240, 230}, "Tárgyak");
    search = gui::TextField({716, 44, 220, 28}, search, 40);
    constexpr const char* items[] = {"Bűvös kard +7",    "Gyógyító főzet × 20", "Szélűző köpeny",
                                     "Tűzálló páncél",   "Íjász öve",           "Ősi tekercs",
                                     "Ezüst nyílvessző", "Üveggolyó",           "Hűség gyűrűje"};
    // Rows count from the top of the content while view is in scope: nine of 26 make 234, more
    // than the 154 that show.
    const gui::ScrollView view({716, 80, 220, 154}, scrolled, {200, 26 * std::size(items)});
    for (int i = 0; const char* item : items) {
      if (i % 2 == 0) gui::Fill({0, 26.0f * float(i), 204, 26}, {1, 1, 1, 0.03f});
      gui::Label({8, 26.0f * float(i++) + 2, 190, 22}, item);
    }
  }
};

int Brightness(Color32 color) { return color.r + color.g + color.b; }

}  // namespace

TEST(Picture, VillageSquare) {
  Village village;
  village.engine.scene.AddNode("panels").Add<Panels>(village.portrait);
  village.Run();
  if (const char* folder = std::getenv("PICTURES")) {
    EXPECT_TRUE(SaveScreenshot(village.engine.graphics, std::string(folder) + "/village.png"));
  }

  // The sign is a mirrored thing in a mirrored picture.
  const auto onSign = [&](int x, int y) {
    // The centre of a texel becomes a place on the unit quad: x = 0 gives 0.5 / 51 - 0.5, about
    // -0.49.
    const Vec3 place{(float(x) + 0.5f) / signWidth - 0.5f, (float(y) + 0.5f) / signHeight - 0.5f, 0};
    return TransformPoint(village.sign->LocalToWorld(), place);
  };
  EXPECT_LT(village.camera.WorldToScreen(onSign(0, 5)).x, village.camera.WorldToScreen(onSign(50, 5)).x);
  // Row 5 from the bottom is the fourth row of the letters. Brightness goes up to 765, and 330
  // parts letters from background.
  for (int x = signMargin; x < signWidth - signMargin; ++x)
    EXPECT_EQ(Brightness(village.PixelAt(onSign(x, 5))) > 330, IsLetter(x, 5)) << x;

  const Vec3 light = village.sun->GetNode().Forward(), belt = village.hero + Vec3{0, 0.9f, 0};
  // Follows the light from the belt to y = 0; light.y is negative, so the minus leads along the
  // light and down.
  const Vec3 shadow = belt - light * (belt.y / light.y), beside = village.hero + Vec3{-1.2f, 0, 0.3f};
  // The shadow must have less than three quarters of the brightness beside the hero.
  EXPECT_LT(Brightness(village.PixelAt(shadow)) * 4, Brightness(village.PixelAt(beside)) * 3);

  const std::vector<Color32> portrait = village.engine.graphics.ReadPixels(village.portrait);
  EXPECT_EQ(portrait.front(), (Color32{0, 0, 0, 0}));
  // Column 75 of 150 in row 95 of 190 is the middle of the portrait, where the red coat is.
  const Color32 coat = portrait[size_t(village.portrait.Width() * 95 + 75)];
  EXPECT_GT(coat.r, 2 * coat.g);
  EXPECT_EQ(coat.a, 255);
}
