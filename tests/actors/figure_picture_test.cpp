#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/device/screenshot.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "tests/models/small_figure.h"
#include "world/pc_world_view.h"

namespace {

// Two men before the game's camera, the second turned by 45°. The sun shines from the picture's left.
struct Studio : Figures {
  Studio() : Figures(true) {
    Node& eye = engine.scene.AddNode("eye");
    eye.SetPosition({0, 1, 4});
    eye.LookAt({0, 1, 0});
    camera = eye.Add<Camera>();
    camera->clear = ClearMode::Color;
    eye.Add<QzPcWorldView>().Configure(true);

    Node& sun = engine.scene.AddNode("sun");
    sun.LookAt({1, 0, -0.2f});
    sun.Add<DirectionalLight>();

    const ModelLook look{.basePath = "man/", .weapon = "sword.gr2"};
    Add(look).GetNode().SetPosition({-1.2f, 0, 0});
    Node& turned = Add(look).GetNode();
    turned.SetPosition({1.5f, 0, 0});
    turned.SetRotation(AngleAxis(45, {0, 1, 0}));
    engine.Frame();
    pixels = engine.graphics.ReadScreen();
  }

  Color32 At(Vec3 place) const {
    const Vec3 pixel = camera->WorldToScreen(place);
    return pixels[size_t(pixel.y) * size_t(engine.graphics.ScreenSize().x) + size_t(pixel.x)];
  }

  Handle<Camera> camera;
  std::vector<Color32> pixels;
};

}  // namespace

TEST(FigurePicture, IsSeenAsItWasMade) {
  Studio studio;
  if (const char* path = std::getenv("PICTURE")) SaveScreenshot(studio.engine.graphics, path);

  // A man who faces us has his right hand at our left, and we read his sign from there.
  const Vec3 sign{-1.2f, 1, 0.25f};
  const Vec3 left{-1, 0, 0};
  EXPECT_LT(studio.camera->WorldToScreen(sign + left).x, studio.camera->WorldToScreen(sign).x);
  const Color32 sword = studio.At(sign + left * 0.75f + Vec3(0, 0.5f, 0));
  EXPECT_GT(sword.r, 60);
  EXPECT_EQ(sword.g, 0);
  EXPECT_LT(studio.At(sign + left * 0.25f + Vec3(0, 0.5f, 0)).g, 10);   // the letter's stem
  EXPECT_GT(studio.At(sign - left * 0.25f + Vec3(0, 0.5f, 0)).g, 60);   // beside it
  EXPECT_LT(studio.At(sign - left * 0.25f + Vec3(0, -0.5f, 0)).g, 10);  // its foot

  const Vec3 turned{1.5f, 1.9f, 0};
  EXPECT_GT(studio.At(turned + Vec3(-0.4f, 0, 0.2f)).g, 200);  // his side is in the sun
  EXPECT_LT(studio.At(turned + Vec3(0.4f, 0, 0.2f)).g, 100);   // his breast isn't
}
