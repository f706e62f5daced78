#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "assets/lazy_catalogue.h"
#include "engine/gui/gui.h"
#include "engine/render/texture.h"
#include "engine/text/text_hash.h"

// Pictures that are cut out of larger ones, and the catalogues of the content that tell how.

// Which part of which picture something is, as catalogues have it: in pixels from the top left. All four
// edges are 0 where it is the whole picture.
struct SpriteEntry {
  std::string key, file;
  int left = 0, top = 0, right = 0, bottom = 0;
};
std::vector<SpriteEntry> ReadSpriteTable(std::string_view text);  // a line for each, with tabs between these

// Read when it is first drawn; what can't be read is tried again after a while.
struct AtlasSprite {
  std::string file;
  Rect part{};  // in pixels from the top left; empty: all of it
  mutable Handle<Texture> texture{};
  mutable Backoff retry{.first = 0.25, .longest = 8};

  Texture* Picture() const;  // none: it can't be read now
};
using Sprites = std::unordered_map<std::string, AtlasSprite, TextHash, std::equal_to<>>;  // by key

// None: no picture can have such a part, or it is one from outside the folder.
std::optional<Rect> PartBetween(int left, int top, int right, int bottom);
std::optional<AtlasSprite> SpriteOf(const SpriteEntry& entry, std::string_view folder = {});

// A catalogue that is read when it is first needed. A panel with art of its own has one as a member:
//
//   SpriteCatalogue art{{.file = "ui/emotions-v052/catalog.tsv", .warning = "QZ_EMOTION_ART_UNAVAILABLE"}};
//
//   if (!art.Draw("12", rect)) SkinSmallFrame(rect);
class SpriteCatalogue {
 public:
  struct Source {
    std::string file;          // a table, or the same entries as a ".json" with a list of `sprites`
    std::string warning;       // in the log, when it can't be read
    std::string folder{};      // no pictures from elsewhere
    bool firstCounts = false;  // of several entries with the same key; else the last
  };
  explicit SpriteCatalogue(Source source);

  const AtlasSprite* Find(std::string_view key);  // none: it isn't listed, or nobody can read the list yet
  // False: the same, or there is no picture now; nothing is drawn.
  bool Draw(std::string_view key, const Rect& rect, gui::Fit fit = gui::Fit::Stretch);

 private:
  LazyCatalogue<Sprites> sprites;
};
