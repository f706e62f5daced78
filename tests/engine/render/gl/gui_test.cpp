/*
 * Hands the graphics a list of coloured quads in five batches, once for the screen and once for a
 * render target, and compares pixels in and around the quads. The quads overlap, so the batches
 * must be drawn in their order. Each batch tests a rule of its own: clipping, blending, opacity, a
 * material, or a texture that isn't there.
 */
#include "tests/engine/render/gl/stage.h"

namespace {

GuiQuad Quad(const Rect& at, uint16_t red, uint16_t green, uint16_t alpha) {
  // Corners run from the top left by way of the top right, with y counted downwards but v upwards:
  // {10, 5, 20, 10} gives (10, 5), (30, 5), (30, 15) and (10, 15).
  GuiQuad quad;
  const Vec2 uvs[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
  for (int i = 0; i < 4; ++i)
    quad.corners[i] = {Vec2(at.x, at.y) + Vec2(uvs[i].x, 1 - uvs[i].y) * Vec2(at.width, at.height),
                       uvs[i],
                       {red, green, 0, alpha}};
  return quad;
}

}  // namespace

TEST(GuiPicture, QuadsLandOnTheirPixelsWithinTheirClip) {
  constexpr uint16_t full = 0xffff;
  Stage s;
  s.AddShader("swapped", R"(
    uniform sampler2D _MainTex;
    in vec2 uv;
    in vec4 color;
    void main() { outColor = texture(_MainTex, uv) * color.grba; })",
              pictureVertex);
  for (const bool intoTarget : {false, true}) {
    RenderTexture target(Stage::size.x, Stage::size.y);
    s.engine.Frame();
    GuiList list;
    list.target = intoTarget ? &target : nullptr;
    list.quads = {Quad({0, 0, 64, 32}, full, 0, full), Quad({10, 5, 20, 10}, 0, full, full / 2),
                  Quad({40, 5, 5, 5}, 0, full, 0), Quad({50, 5, 5, 5}, full, 0, full)};
    const Rect everything{0, 0, 64, 32};
    const Handle<Texture> white(s.graphics.White());
    // The third quad has alpha 0 and shows because its batch is opaque. The last batch has no
    // texture and must draw nothing, or it would paint the whole picture red.
    list.batches = {
        {.texture = white, .clip = {0, 0, 64, 20}, .first = 0, .count = 1},
        {.texture = white, .clip = everything, .first = 1, .count = 1},
        {.texture = white, .clip = everything, .first = 2, .count = 1, .opaque = true},
        {.texture = white, .clip = everything, .first = 3, .count = 1, .material = s.MaterialOf("swapped")},
        {.texture = {}, .clip = everything, .first = 0, .count = 1}};
    s.graphics.Draw(std::move(list));
    const auto pixels = intoTarget ? s.graphics.ReadPixels(target) : s.graphics.ReadScreen();
    // Pixels are read from the bottom row up while the list counts from the top, so y = 5 is found
    // in row 26.
    const auto at = [&](int x, int y) { return pixels[static_cast<size_t>((31 - y) * 64 + x)]; };
    EXPECT_COLOR(at(9, 5), 255, 0, 0);
    // Half green over red, blended in linear light, leaves 0.5 of both, which is encoded as 188.
    EXPECT_COLOR(at(10, 5), 188, 188, 0);
    EXPECT_COLOR(at(29, 14), 188, 188, 0);
    EXPECT_COLOR(at(30, 15), 255, 0, 0);
    EXPECT_COLOR(at(42, 7), 0, 255, 0);
    EXPECT_COLOR(at(52, 7), 0, 255, 0);
    EXPECT_COLOR(at(0, 19), 255, 0, 0);
    EXPECT_EQ(at(0, 20).r, 0);
  }
}
