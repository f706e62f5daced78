/*
 * Draws textures and meshes, changes their data in main memory between frames and reads pixels
 * back to see whether the device followed. Changes are announced through Write, WriteRows,
 * VerticesChanged or IndicesChanged and must show in the next frame. Further tests share objects
 * between two engines, leave out a mipmap and raise an OpenGL error on purpose.
 */
#include <GLES3/gl3.h>

#include "engine/base/errors.h"
#include "tests/engine/render/gl/stage.h"

TEST(DeviceObjects, ShowWhatWasWrittenLast) {
  Stage s;
  s.graphics.ambient.equator = {1, 1, 1};
  Texture texture(2, 2, {.mipmaps = true});
  Material& material = s.MaterialOf("Engine/Lit");
  material.properties.Set("_MainTex", Handle<Texture>(texture));
  s.AddBackdrop(material);
  for (const Color32 color : {Color32{255, 0, 0, 255}, Color32{0, 255, 0, 255}}) {
    std::ranges::fill(texture.Write(), color);
    EXPECT_PRED2([](Color32 a, Color32 b) { return Near(a, b); }, s.Shown(), color);
  }
  // Green has been drawn by now, so the picture must survive the loss of its pixels in main
  // memory.
  texture.ReleasePixels();
  EXPECT_COLOR(s.Shown(), 0, 255, 0);
  EXPECT_TRUE(texture.Pixels().empty());

  Mesh& quad = *s.quad;
  for (Vec3& position : quad.positions) position.x += 1;  // 20 m
  quad.VerticesChanged();
  EXPECT_COLOR(s.Shown(), 0, 0, 0);
  for (Vec3& position : quad.positions) position.x -= 1;
  quad.VerticesChanged();
  // No frame has run since the vertices moved back, so releasing the copy must not lose that
  // pending change.
  quad.ReleaseCopy();
  EXPECT_COLOR(s.Shown(), 0, 255, 0);
  EXPECT_TRUE(quad.positions.empty());
}

TEST(DeviceObjects, RowsThatWereNotWrittenStay) {
  Stage s;
  s.graphics.ambient.equator = {1, 1, 1};
  Texture texture(2, 4, {.filter = Filter::Point});
  std::ranges::fill(texture.Write(), Color32{255, 0, 0, 255});
  Material& material = s.MaterialOf("Engine/Lit");
  material.properties.Set("_MainTex", Handle<Texture>(texture));
  // At 20 by 10 m the quad fills the screen exactly, and each of the four texture rows is 8 pixels
  // high: row 1 covers y from 8 to 15, with 12 in its middle.
  s.Add(*s.quad, material, {0, 0, 10}, {20, 10, 1});
  s.engine.Frame();
  std::ranges::fill(texture.WriteRows(1, 1), Color32{0, 255, 0, 255});
  std::ranges::fill(texture.WriteRows(3, 1), Color32{0, 0, 255, 255});
  s.engine.Frame();
  EXPECT_COLOR(s.Pixel(32, 4), 255, 0, 0);
  EXPECT_COLOR(s.Pixel(32, 12), 0, 255, 0);
  EXPECT_COLOR(s.Pixel(32, 20), 255, 0, 0);
  EXPECT_COLOR(s.Pixel(32, 28), 0, 0, 255);
}

TEST(DeviceObjects, AnEmptiedMeshIsGone) {
  Stage s;
  Mesh points;
  points.dynamic = true;
  points.model = {{{-9, -9, 0}, {}, {}}, {{0, 9, 0}, {}, {}}, {{9, -9, 0}, {}, {}}};
  points.indices = {0, 1, 2};
  points.RecalculateBounds();
  s.Add(points, s.MaterialOf("Sprites/Default"), {0, 0, 5});
  EXPECT_COLOR(s.Shown(), 255, 255, 255);
  points.indices.clear();
  // The part still names three indices although none are left. The old triangle must not be drawn
  // from what the device may still hold.
  points.parts = {{0, 3}};
  points.IndicesChanged();
  EXPECT_COLOR(s.Shown(), 0, 0, 0);
}

TEST(DeviceObjects, OutliveTheirEngineAndServeTheNext) {
  Texture texture(1, 1);
  texture.Write()[0] = {10, 200, 30, 255};
  const auto quad = QuadMesh();
  RenderTexture target(4, 4);
  auto first = std::make_unique<Stage>();
  Stage second;
  for (Stage* s : {first.get(), &second, first.get()}) {
    EXPECT_TRUE(s->graphics.Create(target));
    Material& material = s->MaterialOf("Sprites/Default");
    material.properties.Set("_MainTex", Handle<Texture>(texture));
    s->Add(*quad, material, {0, 0, 5}, Vec3(20));
    EXPECT_COLOR(s->Shown(), 10, 200, 30);
  }
  // The last turn of the loop created the target for the first engine again, so it goes with that
  // engine although the second had created it too. The texture still has its pixels and can be
  // drawn by the second.
  first.reset();
  EXPECT_FALSE(second.graphics.IsCreated(target));
  EXPECT_COLOR(second.Shown(), 10, 200, 30);
}

TEST(DeviceObjects, QualityLeavesOutTheLargestMipmaps) {
  Stage s;
  // Stripes of one pixel, of which the next mipmap only knows the mean.
  Texture stripes(64, 32, {.mipmaps = true, .filter = Filter::Point});
  for (size_t i = 0; Color32 & pixel : stripes.Write()) pixel = i++ % 2 ? Color32{} : Color32{0, 0, 0, 255};
  Material& material = s.MaterialOf("Sprites/Default");
  material.properties.Set("_MainTex", Handle<Texture>(stripes));
  // This puts 64 by 32 texels on 64 by 32 pixels, so the neighbours 10 and 11 show one black and
  // one white stripe.
  s.AddBackdrop(material).GetNode().SetLocalScale({20, 10, 1});
  s.engine.Frame();
  EXPECT_GT(std::abs(s.Pixel(10, 10).r - s.Pixel(11, 10).r), 250);
  s.graphics.quality.mipLimit = 1;
  // Half black and half white is 0.5 in linear light, which is encoded as about 0.735 * 255 = 188.
  EXPECT_COLOR(s.Shown(), 188, 188, 188);
}

TEST(DeviceObjects, AFaultInOpenGlDoesNotPass) {
  Stage s;
  s.engine.Frame();
  glEnable(GL_TEXTURE_2D);  // not a switch any more
  EXPECT_THROW(s.engine.Frame(), InvalidOperationError);
  // The error was used up by the frame that reported it, so the next one runs normally.
  s.engine.Frame();
}
