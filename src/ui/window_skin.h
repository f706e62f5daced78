#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/render/texture.h"

// Art for windows: pictures that are cut out of sheets in the content, by key. A frame is nine of them,
// "gold" for one from "goldTL" to "goldBR". What can't be read is tried again after a while.

struct PcWindowSprite {
  std::string file;
  Rect crop;  // pixels from the top left
  Handle<Texture> texture;
  int failures = 0;
  double nextAttempt = 0;  // s
};

struct WindowSkinState {
  std::map<std::string, PcWindowSprite, std::less<>> pcWindowSprites;
  double pcWindowCatalogNextAttempt = 0;  // s
};

// A line of the catalogue; none: it isn't a valid one.
std::optional<std::pair<std::string_view, PcWindowSprite>> TryCatalogRow(std::string_view line);

Texture* PcWindowTexture(std::string_view key);  // none: there is no such picture, or not yet
bool DrawPcFrame(const Rect& rect, std::string_view frame, float corner);  // false: a piece is missing
