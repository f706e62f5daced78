#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/backoff.h"
#include "engine/render/texture.h"

// Art for windows: pictures that are cut out of sheets in the content, by key. A frame is nine of them,
// from "silverTL" to "silverBR" for "silver". What can't be read is tried again after a while.

struct PcWindowSprite {
  std::string file;
  Rect crop;  // pixels from the top left
  Handle<Texture> texture;
  Backoff retry{.first = 0.25, .longest = 8};
};

struct WindowSkinState {
  std::map<std::string, PcWindowSprite, std::less<>> pcWindowSprites;
  Backoff retry{.first = 1, .longest = 1};  // of the catalogue
};

// A line of the catalogue; none: it isn't a valid one.
std::optional<std::pair<std::string_view, PcWindowSprite>> TryCatalogRow(std::string_view line);

Texture* PcWindowTexture(std::string_view key);  // none: there is no such picture, or not yet
// "board" for windows, "thin" and "gold" for what is in them: these need no art, and follow the player's
// colour design. False: a piece of another frame is missing, and nothing is drawn.
bool DrawPcFrame(const Rect& rect, std::string_view frame, float corner);
