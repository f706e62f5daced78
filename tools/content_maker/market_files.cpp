/*
 * Writes a picture, a model and a still clip for each type of stall, and lists their folders in a
 * catalogue. The catalogue is written after the loop, when it has all entries; the banners and
 * window art follow.
 */
#include "market_files.h"

#include "assets/content_path.h"
#include "catalogues.h"
#include "commerce/stall_catalogue.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "market_art.h"
#include "stalls.h"
#include "tga.h"

void MakeMarket(const ContentFolder& assets) {
  QzShopModels197 models{stallSchema, {}};
  const std::string standing = WriteFigure({.seconds = 1});
  for (int type = 0; type < stallTypes; ++type) {
    const std::string folder = HashName(stallFolder, type, rootDigits, "/");
    // The model carries the path of its texture, and the picture is then written to that same
    // path.
    const Model stall = PlayerStall(type, folder + "stall.tga");
    assets.Write(stall.texture, WriteTga(stall.picture));
    assets.Write(folder + "model.gr2", WriteFigure(stall.figure));
    assets.Write(folder + "wait.gr2", standing);
    // The type fills the low bits of the race, which must be clear in `firstStallRace` for the
    // races to differ.
    models.entries.push_back({.type = type, .race = type | firstStallRace, .root = folder});
  }
  assets.Write(std::string(stallCatalogue), WriteRecord(models));
  MakeMarketArt(assets);
}
