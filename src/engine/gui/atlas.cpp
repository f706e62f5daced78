/*
 * Packs letters and small textures onto pages of 1024 x 1024 pixels. Letter and Find look a
 * picture up first, and a new one gets its spot from Reserve, which fills shelves from left to
 * right and opens a page when nothing fits. Spots aren't freed one by one; Tidy drops everything
 * at once, so no spot or letter reference may be kept past it.
 */
#include "engine/gui/atlas.h"

#include <algorithm>
#include <cmath>

#include "engine/gui/font.h"

namespace {

constexpr int mostPages = 4;
constexpr int largestSide = 96;                   // of a texture that is copied; item icons are up to 32 x 96
constexpr float largestLetter = Atlas::side / 4;  // pixels of its em; larger ones aren't drawn
constexpr int gap = 1;                            // pixels between pictures
constexpr int shelfStep = 4;  // shelf heights are multiples of it, so that similar letters share one

constexpr float toneWeights[] = {0.6f, 1.0f, 1.35f};  // exponents of the coverage

}  // namespace

// The weights give the luminance of a linear colour. Pure red, at 0.2126, is Middle, while pure
// blue, at 0.0722, is Dark.
Tone ToneOf(const LinearColor& text) {
  const float light = 0.2126f * text.r + 0.7152f * text.g + 0.0722f * text.b;
  return light > 0.5f ? Tone::Light : light > 0.13f ? Tone::Middle : Tone::Dark;
}

void Atlas::AddPage() {
  const int page = static_cast<int>(pages.size());
  pages.push_back(std::make_unique<Texture>(side, side, TextureOptions{.wrap = Wrap::Clamp}, "Interface"));
  constexpr int whiteSide = 3;
  std::span<Color32> pixels = pages.back()->Write();
  std::ranges::fill(pixels, Color32{255, 255, 255, 0});
  for (int y = 0; y < whiteSide; ++y)
    std::fill_n(pixels.begin() + y * side, whiteSide, Color32{255, 255, 255, 255});
  // The white square heads the first shelf, whose used width starts at 4, so that Reserve can't
  // give its pixels away.
  shelves.push_back({page, 0, shelfStep, whiteSide + gap});
}

AtlasSpot Atlas::Reserve(int width, int height) {
  // A height of 34 makes 35 with its gap and is rounded up to 36.
  const int shelfHeight = (height + gap + shelfStep - 1) / shelfStep * shelfStep;
  for (Shelf& shelf : shelves) {
    if (shelf.height != shelfHeight || shelf.used + width + gap > side) continue;
    const AtlasSpot spot{uint16_t(shelf.page), uint16_t(shelf.used), uint16_t(shelf.y), uint16_t(width),
                         uint16_t(height)};
    shelf.used += width + gap;
    return spot;
  }
  int next = side;
  if (!shelves.empty()) next = shelves.back().y + shelves.back().height;
  if (next + shelfHeight > side) {
    AddPage();
    next = shelfStep;
  }
  shelves.push_back({static_cast<int>(pages.size()) - 1, next, shelfHeight, 0});
  // The new shelf is empty, so the second call finds room on it, provided the picture with its gap
  // isn't wider than a page.
  return Reserve(width, height);
}

const AtlasLetter& Atlas::Letter(char32_t character, bool bold, float pixels, int shift, Tone tone) {
  const auto size = static_cast<uint64_t>(std::lround(pixels * 64));
  // The character has the low 24 bits and the size, in 64ths of a pixel, the next 24; the other
  // three lie above them without overlap.
  const uint64_t key =
      character | size << 24 | uint64_t(shift) << 48 | uint64_t(tone) << 52 | uint64_t(bold) << 56;
  auto [entry, isNew] = letters.try_emplace(key);
  AtlasLetter& letter = entry->second;
  if (!isNew || pixels > largestLetter) return letter;

  const LetterPicture drawn =
      Font::Get(bold).Draw(character, pixels, static_cast<float>(shift) / static_cast<float>(shifts));
  if (drawn.width == 0 || drawn.height == 0) return letter;
  letter = {Reserve(drawn.width, drawn.height), int16_t(drawn.left), int16_t(-drawn.top)};

  // An edge pixel with coverage 128 becomes 169 for dark text and 101 for light text.
  uint8_t weighted[256];
  for (int i = 0; i < 256; ++i)
    weighted[i] = uint8_t(std::lround(std::pow(float(i) / 255, toneWeights[size_t(tone)]) * 255));
  std::span<Color32> rows = Page(letter.spot.page).WriteRows(letter.spot.y, drawn.height);
  const uint8_t* from = drawn.coverage.data();
  for (int y = 0; y < drawn.height; ++y)
    for (int x = 0; x < drawn.width; ++x) rows[size_t(y * side + letter.spot.x + x)].a = weighted[*from++];
  return letter;
}

const AtlasSpot* Atlas::Find(Texture& texture) {
  const TextureOptions& options = texture.Options();
  const std::span<const Color32> pixels = texture.Pixels();
  if (pixels.empty() || texture.Depth() > 1 || texture.Width() > largestSide ||
      texture.Height() > largestSide || options.mipmaps || options.space != ColorSpace::Srgb ||
      options.filter == Filter::Point)
    return nullptr;

  Copy& copy = copies[&texture];
  // An address can be used again by another texture, so the entry counts only while its handle
  // still gives this one.
  const bool known = copy.texture.Get() == &texture;
  if (known && copy.revision == texture.PixelRevision()) return &copy.spot;

  // A rim that repeats the edge keeps neighbours out of the smoothing.
  const int width = texture.Width(), height = texture.Height();
  if (!known) {
    copy.spot = Reserve(width + 2, height + 2);
    copy.spot.x += 1;
    copy.spot.y += 1;
    copy.spot.width = uint16_t(width);
    copy.spot.height = uint16_t(height);
    copy.texture = &texture;
  }
  copy.revision = texture.PixelRevision();
  std::span<Color32> rows = Page(copy.spot.page).WriteRows(copy.spot.y - 1, height + 2);
  for (int y = -1; y <= height; ++y)
    for (int x = -1; x <= width; ++x)
      rows[size_t((y + 1) * side + copy.spot.x + x)] =
          pixels[size_t(std::clamp(y, 0, height - 1) * width + std::clamp(x, 0, width - 1))];
  return &copy.spot;
}

// Up to four pages stay. The limit is checked only here, so a single picture may open more.
bool Atlas::Tidy() {
  if (pages.size() <= mostPages) return false;
  pages.clear();
  shelves.clear();
  letters.clear();
  copies.clear();
  return true;
}
