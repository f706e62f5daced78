/*
 * Draws the images of the private message window and lists them for its catalogue. Plate paints a
 * framed plate with a sign on it; each button gets three, differing only in brightness and name,
 * and the title bar gets one.
 */
#include "whisper_art.h"

#include "content_folder.h"
#include "icons.h"
#include "ui/sprites.h"

namespace {

constexpr Color face{0.13f, 0.15f, 0.17f}, edge{0.45f, 0.36f, 0.22f};

float Dash(Vec2 p) { return Line(p, {-9, 6}, {9, 6}, 1.8f); }
// Cross works in units of 26 pixels here; multiplying back gives a distance in pixels like the
// other signs.
float WideCross(Vec2 p) { return Cross(p / 26.0f) * 26; }
// A distance far outside the sign at every pixel leaves the plate blank.
float Nothing(Vec2) { return 99; }

// Lit as strongly as it says; the sign's places are pixels from the middle.
Image Plate(IVec2 size, const Shape& sign, float lit) {
  const Vec2 half = Vec2(size) / 2.0f;
  return Draw(size.x, size.y, [&](Vec2 pixel) {
    const Vec2 p = pixel - half;
    const float plate = Box(p, {0, 0}, half - 1.0f, 5), shade = lit * (0.95f - 0.2f * p.y / half.y);
    // The face begins 1.5 pixels in from the rim, which leaves the edge colour as a frame.
    Color color = Lerp(edge, Color{face.r * shade, face.g * shade, face.b * shade}, Inside(plate + 1.5f));
    color = Lerp(color, light, Inside(sign(p)));
    color.a = Inside(plate);
    return color;
  });
}

}  // namespace

std::vector<SpriteEntry> MakeWhisperArt(const ContentFolder& assets) {
  struct Part {
    const char* key;
    IVec2 size;
    Shape sign;
  };
  const Part parts[] = {
      {"minimize", {40, 40}, Dash}, {"close", {40, 40}, WideCross}, {"send", {96, 54}, Nothing}};
  constexpr std::pair<const char*, float> states[] = {{"", 1}, {"Over", 1.9f}, {"Down", 0.6f}};
  const std::string folder = "ui/pc-social-v166/";
  std::vector<SpriteEntry> art;
  const auto add = [&](const std::string& key, const Image& image) {
    const std::string file = folder + key + ".png";
    assets.Write(file, WritePng(image));
    art.push_back({.key = key, .file = file, .right = image.width, .bottom = image.height});
  };
  for (const auto& [key, size, sign] : parts)
    for (const auto& [state, lit] : states) add(std::string(key) + state, Plate(size, sign, lit));
  add("name", Plate({320, 40}, Nothing, 0.8f));
  return art;
}
