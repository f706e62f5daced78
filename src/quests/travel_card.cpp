/*
 * Draws the card of a chosen destination and tells the caller which of its two buttons was
 * pressed. PassageTo settles first what stands in the way, and Draw hands that answer to the
 * badge, the note and the travel button. A trip under way is passed along beside it, because an
 * NPC entry would otherwise hide it. Nothing here sends a request: Draw returns a Wish, which the
 * caller carries out.
 */
#include "quests/travel_card.h"

#include "quests/travel_places.h"
#include "session/systems_document.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr Color gold{0.96f, 0.79f, 0.52f}, dim{0.68f, 0.77f, 0.82f}, mint{0.56f, 0.83f, 0.73f};
constexpr LinearColor iconGround{0.12f, 0.16f, 0.2f, 0.96f}, divider{0.35f, 0.48f, 0.51f, 0.76f},
    levelGround{0.045f, 0.094f, 0.126f, 0.96f};

std::string_view Badge(Passage passage, bool dungeon) {
  switch (passage) {
    case Passage::Unavailable:
      return LL("NEM ELÉRHETŐ", "UNAVAILABLE");
    case Passage::ThroughNpc:
      return LL("NPC-S BELÉPÉS", "NPC ENTRY");
    case Passage::UnderWay:
      return LL("ÚTON", "IN PROGRESS");
    case Passage::LevelTooLow:
      return LL("ZÁROLVA", "LOCKED");
    case Passage::Open:
      break;
  }
  return dungeon ? "DUNGEON" : LL("PÁLYA", "MAP");
}

std::string Note(Passage passage, bool dungeon, bool underWay, std::string_view reason) {
  // PassageTo puts an NPC entry before a trip under way, but here the trip wins: such a dungeon
  // keeps its NPC badge while the note speaks of the previous trip. An unavailable place keeps the
  // server's reason.
  if (underWay && passage != Passage::Unavailable) passage = Passage::UnderWay;
  switch (passage) {
    case Passage::Unavailable: {
      const std::string told = QzTextPolicy::Plain(ServerText(reason));
      return !told.empty() ? told
                           : std::string(LL("Ez a célpont most nem érhető el.",
                                            "This destination is currently unavailable."));
    }
    case Passage::ThroughNpc:
      // One fixed text for whatever id NpcEntry accepts, so an id added there gets these
      // directions as well.
      return std::string(LL("Belépés: Sel-Vorong → Új expedíciók (350 / 400).",
                            "Entry: Sel-Vorong → New expeditions (350 / 400)."));
    case Passage::UnderWay:
      return std::string(
          LL("A szerver feldolgozza az előző utazást.", "The previous trip is being processed."));
    case Passage::LevelTooLow:
      return std::string(
          LL("Még nem érted el a belépési szintet.", "You have not reached the required level."));
    case Passage::Open:
      break;
  }
  return std::string(dungeon ? LL("Utazás a bejárathoz. A belépési feltételeket a szerver ellenőrzi.",
                                  "Travel to the entrance. The server checks entry requirements.")
                             : LL("A térképszint ajánlás; nem korlátozza az utazást.",
                                  "The suggested level does not restrict travel."));
}

std::string_view ButtonText(Passage passage, bool dungeon, bool underWay) {
  // Comes first even for an unavailable place, whose note still gives its own reason.
  if (underWay) return LL("Utazás folyamatban…", "Travel in progress…");
  if (passage == Passage::ThroughNpc) return LL("Belépés az NPC-nél", "Enter through the NPC");
  return dungeon ? LL("Utazás a bejárathoz", "Travel to entrance") : LL("Utazás ide", "Travel here");
}

void DrawLevel(const Rect& r, std::string_view caption, int level, bool alert) {
  Fill(r, levelGround);
  Txt238({r.x + 10, r.y + 4, r.width - 20, 21}, caption, 12, dim);
  Txt238({r.x + 10, r.y + 23, r.width - 20, 31}, level > 0 ? "Lv " + std::to_string(level) : "–", 22,
         alert ? gold : Color{});
}

Style TravelButton() {
  Style style = Theme().button;
  style.size = 18;
  style.bold = style.wrap = true;
  if (style.active.background) style.normal.background = style.active.background;
  style.normal.text = {1, 0.9f, 0.72f};
  return style;
}

}  // namespace

// The first obstacle in this order is the answer. For a dungeon from level 75, a player of level
// 60 gets UnderWay during a trip and LevelTooLow after it. Level 0 is below any minLevel from 1
// up, so such a dungeon stays closed while the level isn't known.
Passage PassageTo(const QzDestination& destination, bool dungeon, int level, bool underWay) {
  if (!destination.supported) return Passage::Unavailable;
  if (dungeon && QzDungeonPresentation::NpcEntry(destination.id)) return Passage::ThroughNpc;
  if (underWay) return Passage::UnderWay;
  return dungeon && level < destination.minLevel ? Passage::LevelTooLow : Passage::Open;
}

TravelCard::Wish TravelCard::Draw(const Rect& r) const {
  const Passage passage = PassageTo(destination, dungeon, level, underWay);
  SystemSection(r);
  DrawFacts(r, passage);
  Wish wish = Wish::Nothing;
  if (PagedButton({r.x + 12, r.Bottom() - 116, r.width - 24, 45},
                  LL("Lehetséges zsákmány  ›", "Possible drops  ›"), true))
    wish = Wish::Drops;
  // The drops button is drawn before this, so drops can be looked at where travel is barred. The
  // flag is only narrowed: input that was already off stays off.
  const gui::Keep keep;
  gui::enabled = gui::enabled && passage == Passage::Open;
  if (BrowseButton245({r.x + 12, r.Bottom() - 63, r.width - 24, 53}, ButtonText(passage, dungeon, underWay),
                      TravelButton()))
    wish = Wish::Travel;
  return wish;
}

void TravelCard::DrawFacts(const Rect& r, Passage passage) const {
  const float x = r.x + 12, y = r.y + 10, width = r.width - 24;
  Fill({x, y, 44, 44}, iconGround);
  Classic("teleport", {x + 6, y + 6, 32, 32});
  // Worked out again, since passage names just the first obstacle: at level 60 of 75 during a trip
  // it is UnderWay, yet the badge and the required level still turn gold.
  const bool tooLow = dungeon && level < destination.minLevel;
  Txt238({x + 55, y + 1, width - 55, 21}, Badge(passage, dungeon), 12,
         tooLow || passage == Passage::Unavailable ? gold : mint);
  Txt238({x + 55, y + 21, width - 55, 54}, name, 22, {}, Anchor::UpperLeft);
  Fill({x, y + 79, width, 1}, divider);
  const float half = (width - 8) / 2;
  DrawLevel({x, y + 92, half, 58},
            dungeon ? LL("Szükséges szint", "Required level") : LL("Ajánlott szint", "Suggested level"),
            destination.minLevel, tooLow);
  DrawLevel({x + half + 8, y + 92, half, 58}, LL("Karaktered szintje", "Your level"), level, false);
  // This ends 232 below the card's top and the drops button begins 116 above its bottom, so a card
  // lower than 348 would make them overlap.
  Txt238({x, y + 163, width, 59}, Note(passage, dungeon, underWay, destination.reason), 15, dim,
         Anchor::UpperLeft);
}
