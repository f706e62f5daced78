#pragma once
#include <string_view>

#include "ui/sprites.h"

// Art for windows. A frame is nine pictures, from "silverTL" to "silverBR" for "silver".

struct WindowSkinState {
  SpriteCatalogue art{{.file = "ui/pc-frames-v053/catalog.tsv",
                       .warning = "QZ_MORV_PC_WINDOW_SKIN_FALLBACK catalog unavailable",
                       .folder = "ui/pc-frames-v053/",
                       .firstCounts = true}};
};

Texture* PcWindowTexture(std::string_view key);  // none: there is no such picture, or not yet
// "board" for windows, "thin" and "gold" for what is in them: these need no art, and follow the player's
// colour design. False: a piece of another frame is missing, and nothing is drawn.
bool DrawPcFrame(const Rect& rect, std::string_view frame, float corner);
