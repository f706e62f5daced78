/*
 * Draws the signs of the buttons into pixels from lines and arcs. Raster takes the colour by
 * state, draws one sign and strikes it through when off. Of makes a texture of that at the first
 * request and keeps it for later ones.
 */
#include "audio/voice_glyphs.h"

#include <algorithm>
#include <cmath>

#include "engine/device/image.h"
#include "engine/render/texture.h"

namespace {

constexpr Color colors[] = {{0.9f, 0.41f, 0.39f}, {1, 0.78f, 0.33f}, {0.38f, 0.95f, 0.59f}};  // by state

class Pen {
 public:
  Pen(std::vector<Color32>& pixels, const Color& color) : pixels(pixels), color(color) {}

  void Line(Vec2 from, Vec2 to, float thickness) {
    const Vec2 way = to - from;
    const float length = glm::dot(way, way);
    for (int y = 0; y < QzVoiceGlyphs::height; ++y)
      for (int x = 0; x < QzVoiceGlyphs::width; ++x) {
        const Vec2 centre = Vec2(x, y) + 0.5f;
        // The nearest point of the line, as a share of its length. Clamping makes the ends round,
        // and a line without length becomes a dot instead of a division by zero.
        const float part = length > 0 ? std::clamp(glm::dot(centre - from, way) / length, 0.0f, 1.0f) : 0;
        // The edge fades over one pixel: with thickness 2, a centre 1 away is covered by half and
        // one 1.5 away not at all.
        Cover(x, y, std::min(thickness / 2 + 0.5f - glm::distance(centre, from + way * part), 1.0f));
      }
  }

  void Arc(Vec2 centre, float radius, float from, float to) {  // degrees, clockwise from the right
    constexpr int pieces = 12;
    constexpr float thickness = 1.7f;
    const auto at = [&](int piece) {
      const float angle = glm::radians(from + (to - from) * static_cast<float>(piece) / pieces);
      return centre + radius * Vec2(std::cos(angle), std::sin(angle));
    };
    for (int i = 0; i < pieces; ++i) Line(at(i), at(i + 1), thickness);
  }

 private:
  void Cover(int x, int y, float share) {
    Color32& pixel = pixels[size_t(y * QzVoiceGlyphs::width + x)];
    // The stronger cover wins, so that strokes that overlap, as the pieces of an arc do, don't add
    // up at their joints.
    if (share > 0 && share * 255 > static_cast<float>(pixel.a))
      pixel = ToColor32({color.r, color.g, color.b, share});
  }

  std::vector<Color32>& pixels;
  const Color color;
};

void DrawSpeaker(Pen& pen) {
  pen.Line({10, 15}, {10, 21}, 5);
  pen.Line({13, 14}, {21, 8}, 2);
  pen.Line({21, 8}, {21, 28}, 2);
  pen.Line({21, 28}, {13, 22}, 2);
  for (const float radius : {8.f, 13.f}) pen.Arc({20, 18}, radius, -55, 55);
}

void DrawMicrophone(Pen& pen) {
  pen.Line({19, 9}, {19, 17}, 8);
  pen.Arc({19, 17}, 8, 0, 180);
  pen.Line({19, 24}, {19, 30}, 2);
  pen.Line({13, 30}, {25, 30}, 2);
}

}  // namespace

QzVoiceGlyphs::QzVoiceGlyphs() = default;
// Defined here, where Texture is complete, since deleting the pictures needs that.
QzVoiceGlyphs::~QzVoiceGlyphs() = default;

std::vector<Color32> QzVoiceGlyphs::Raster(bool microphone, State state) {
  std::vector<Color32> pixels(size_t(width * height), Color32{0, 0, 0, 0});
  Pen pen(pixels, colors[state]);
  microphone ? DrawMicrophone(pen) : DrawSpeaker(pen);
  if (state == off) pen.Line({5, 30}, {33, 6}, 2);
  return pixels;
}

Texture& QzVoiceGlyphs::Of(bool microphone, State state) {
  // Relies on the order of State: off, chosen and active of the speaker are 0 to 2, those of the
  // microphone 3 to 5.
  std::unique_ptr<Texture>& picture = pictures[size_t(state + (microphone ? 3 : 0))];
  if (!picture) {
    Image image{width, height, Raster(microphone, state)};
    FlipRows(image);
    picture = std::make_unique<Texture>(width, height, std::move(image.pixels),
                                        TextureOptions{.wrap = Wrap::Clamp}, "Qz hangikon");
    picture->ReleasePixels();
  }
  return *picture;
}
