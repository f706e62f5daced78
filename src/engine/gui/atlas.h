#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/gui/linear_color.h"
#include "engine/render/texture.h"

struct Sides {
  float left = 0, top = 0, right = 0, bottom = 0;
  Sides operator*(float by) const { return {left * by, top * by, right * by, bottom * by}; }
};

// Where a picture lies in the atlas, in pixels.
struct AtlasSpot {
  uint16_t page = 0;
  uint16_t x = 0, y = 0, width = 0, height = 0;
};

// How strong the pixels at a letter's edge are. Blending is linear, which makes dark letters thin and
// light ones fat; each kind is weighted so that it looks as its font was drawn.
enum class Tone : uint8_t { Dark, Middle, Light };
Tone ToneOf(const LinearColor& text);

struct AtlasLetter {
  AtlasSpot spot;             // empty for a space
  int16_t left = 0, top = 0;  // from the pen on the baseline, in pixels, downwards positive
};

// Letters and small textures side by side on few large ones, so that most of a picture is drawn in one go.
class Atlas {
 public:
  static constexpr int side = 1024;
  static constexpr float white = 1.5f / side;  // texture coordinate, both ways, of a white pixel on each page

  Texture& Page(int page) {
    if (pages.empty()) AddPage();
    return *pages[static_cast<size_t>(page)];
  }

  // The pen can stand at each quarter of a pixel.
  static constexpr int shifts = 4;
  const AtlasLetter& Letter(char32_t character, bool bold, float pixels, int shift, Tone tone);

  // None: the texture is too large, has no pixels here, or asks for another way of sampling.
  const AtlasSpot* Find(Texture& texture);

  // Before a picture begins. When too much has gathered, all starts anew and earlier spots are void.
  bool Tidy();

 private:
  struct Shelf {
    int page, y, height, used;
  };
  struct Copy {
    Handle<Texture> texture;
    unsigned revision;
    AtlasSpot spot;
  };

  AtlasSpot Reserve(int width, int height);
  void AddPage();

  std::vector<std::unique_ptr<Texture>> pages;
  std::vector<Shelf> shelves;
  std::unordered_map<uint64_t, AtlasLetter> letters;
  std::unordered_map<const Texture*, Copy> copies;
};
