#pragma once
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "gallery/gallery.h"

class Engine;

struct Handset {
  std::string name;
  IVec2 size;
  Rect safe;  // pixels from the bottom left
};

// Keeps the pictures that are wanted. Only they are drawn, which is what takes long.
class Album {
 public:
  explicit Album(const GalleryWish& wish);

  const std::vector<std::string> languages;
  const std::vector<Handset> handsets;

  bool HasPart(std::string_view name) const { return part.empty() || part == name; }
  // Lets one more frame pass. `shownOn` ends the file's name, such as "-en-1280x720".
  void Save(Engine& engine, const std::string& picture, const std::string& shownOn = "");
  bool WantsOnly(std::string_view picture) const { return !moment.empty() && Wants(picture); }
  void FailIfEmpty() const;

 private:
  bool Wants(std::string_view picture) const;

  const std::string folder;
  std::string part, moment;
  std::set<std::string, std::less<>> passed;  // pictures that weren't wanted
  bool empty = true;
};
