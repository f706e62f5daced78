#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/math.h"
#include "engine/render/texture.h"
#include "engine/text/text_hash.h"
#include "ui/sprites.h"

struct KitPictures {
  Sprites classic;
  // By file; none: it can't be read.
  std::unordered_map<std::string, Handle<Texture>, TextHash, std::equal_to<>> images;
  std::unordered_map<std::string, Handle<Texture>> entryImages;
  std::unique_ptr<Texture> logo;  // may be missing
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
