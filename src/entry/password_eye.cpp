/*
 * Paints the eye button's two pictures pixel by pixel, the masked one with a stroke across. Each
 * is made when first drawn and kept for later. Press draws the picture that fits the state and
 * reports a press; changing the state is left to the caller.
 */
#include "entry/password_eye.h"

#include <cmath>
#include <numbers>

#include "ui/ui.h"

namespace {

constexpr int width = 64, height = 40;
constexpr Color gold{0.94f, 0.82f, 0.61f};

// How much of a pixel a line covers whose middle is that far away.
float Line(float distance, float half) { return std::clamp(half + 0.5f - std::abs(distance), 0.0f, 1.0f); }

float Covered(Vec2 pixel, bool masked) {
  // The middle of 64 x 40 pixels counted from 0.
  const Vec2 away = pixel - Vec2(31.5f, 19.5f);
  const float along = pixel.x / (width - 1);
  float covered = Line(glm::length(away) - 6, 1.3f);  // the iris
  // The absolute height makes one sine arc serve both lids, 12 pixels from the middle at most. The
  // ends are left out, where the arcs would meet.
  if (along > 0.08f && along < 0.92f)
    covered = std::max(
        covered, Line(std::abs(away.y) - 12 * std::sin(std::numbers::pi_v<float> * along), 1.2f));  // lids
  // The stroke runs from 9, 8 to 55, 31.
  if (masked && pixel.x >= 9 && pixel.x <= 55)
    covered = std::max(covered, Line(pixel.y - (0.5f * pixel.x + 3.5f), 1.4f));
  return covered;
}

std::unique_ptr<Texture> MakeEye208(bool masked) {
  auto texture = std::make_unique<Texture>(width, height, TextureOptions{.wrap = Wrap::Clamp}, "Eye");
  const std::span<Color32> pixels = texture->Write();
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      pixels[size_t(y * width + x)] = ToColor32({gold.r, gold.g, gold.b, Covered(Vec2(x, y), masked)});
  texture->ReleasePixels();
  return texture;
}

}  // namespace

bool PasswordEye::Press(const Rect& r, bool open) {
  std::unique_ptr<Texture>& picture = open ? eye208 : eyeMasked208;
  if (!picture) picture = MakeEye208(!open);
  gui::Picture({r.x + 6, r.y + (r.height - 26) / 2, r.width - 12, 26}, picture.get(), gui::Fit::Inside);
  return UiHitAreaV158(r);
}
