/*
 * Looks up pictures of the PC character panel by key. The first lookup reads the catalogue into
 * the shared UI state, and later ones only search it. A key that isn't there gives null, for which
 * the drawing function puts a small frame instead.
 */
#include "ui/character_art.h"

#include <vector>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/gui/gui.h"
#include "engine/json/record.h"
#include "ui/kit.h"
#include "ui/windows.h"

namespace {

constexpr const char* cataloguePath = "ui/pc-character-v135/catalog.json";
constexpr std::string_view folder = "ui/pc-character-v135/";
constexpr int knownVersion = 135;
constexpr size_t spriteCount = 11;

struct QzPcPanelArtV135 {
  int version = 0;
  std::vector<SpriteEntry> sprites;
};

// What stands before a damaged entry stays in use.
void ReadCatalogue(const UiKit& kit, CharacterArtState& art) {
  const auto catalogue = ReadRecord<QzPcPanelArtV135>(kit.questions.ContentText(cataloguePath));
  if (!catalogue || catalogue->version != knownVersion || catalogue->sprites.size() != spriteCount)
    throw InvalidDataError("PC character panel catalogue");
  for (const SpriteEntry& entry : catalogue->sprites) {
    const auto sprite = SpriteOf(entry, folder);
    // try_emplace refuses a key that is already there, so a duplicate ends the reading just as an
    // unusable entry does.
    if (!sprite || !art.pcPanelArtV135.try_emplace(entry.key, *sprite).second)
      throw InvalidDataError("PC panel sprite");
  }
}

}  // namespace

Texture* PcPanelTextureV135(std::string_view key) {
  UiKit& kit = UiKit::Now();
  CharacterArtState& art = kit.characterArt;
  // The flag is set before the reading, so a failure is logged once and not tried again at each
  // draw.
  if (!std::exchange(art.pcPanelArtLoadedV135, true)) {
    try {
      ReadCatalogue(kit, art);
    } catch (const std::exception& failure) {
      LogWarning("QZ_V135_PC_PANEL_ART_FAILED " + KindOf(failure));
    }
  }
  const auto found = art.pcPanelArtV135.find(key);
  return found == art.pcPanelArtV135.end() ? nullptr : found->second.Picture();
}

void PcPanelImageV135(std::string_view key, const Rect& rect) {
  if (Texture* picture = PcPanelTextureV135(key))
    gui::Picture(rect, picture);
  else
    SkinSmallFrame(rect);
}
