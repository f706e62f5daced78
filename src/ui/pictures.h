#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/math.h"
#include "engine/render/texture.h"
#include "engine/text/text_hash.h"

// A picture that a catalogue names, read when it is first drawn: a file of the content, or a part of one.
struct AtlasSprite {
  std::string file;
  Rect part;  // in pixels from the top left; empty: all of it
  Handle<Texture> texture;

  Texture* Picture();  // none: it can't be read now
};

// What lies between two corners, in pixels from the top left; none: no picture can have such a part.
std::optional<Rect> PartBetween(int left, int top, int right, int bottom);

struct KitPictures {
  template <class Picture>
  using ByName = std::unordered_map<std::string, Picture, TextHash, std::equal_to<>>;

  ByName<AtlasSprite> classic;
  ByName<Handle<Texture>> images;                                // by file; none: it can't be read
  std::unordered_map<std::string, Handle<Texture>> entryImages;  // the same
  std::unique_ptr<Texture> logo;                                 // may be missing
  bool logoAttempted = false;
};

Texture* ReadPicture(const std::string& file, const Rect& part);  // of the content; none: it can't be read

void LoadClassicUI();  // reads which pictures there are; throws without their catalogue
Texture* ClassicTexture(std::string_view key);         // none: there is no such picture
bool Classic(std::string_view key, const Rect& rect);  // false: the same, and nothing is drawn

Texture* ContentImage(std::string_view file);  // none: it can't be read, and isn't tried again
inline Texture* Tex238(std::string_view id) {
  return ContentImage("ui/social238/" + std::string(id) + ".png");
}
