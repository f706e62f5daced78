/*
 * Lists what a destination can reward a player of the current level with, beside the properties of
 * one chosen item. Open notes the place and the panel it was called from, then the catalogue's
 * rows for that place and level are split by category into lists of pointers. TravelLootGUI240
 * draws from these lists; its parts share the tab, the page and the selected row. The pointers
 * lead into the catalogue, so they hold while it stays as loaded. Without a catalogue the panel
 * still opens and tells why it is empty.
 */
#include "quests/map_drops.h"

#include <algorithm>

#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/reward_items.h"
#include "quests/travel_places.h"
#include "session/inventory_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr LinearColor rowColor{0.023f, 0.043f, 0.059f, 0.98f}, chosenColor{0.1f, 0.16f, 0.2f, 0.98f},
    detailColor{0.017f, 0.033f, 0.047f, 0.97f};

}  // namespace

PanelRow MapDrops::Row() {
  return {.names = {"Pályadroppok"},
          .draw = [this] { TravelLootGUI240(); },
          .ownWindow = true,
          .bounds = [] { return TravelLootLayout(SafeCanvas()).frame; },
          .back = [this] { return OpenPanel(place.from), true; },
          .context = [this] { return std::to_string(category); },
          .swipe = [this](Vec2) -> std::optional<SwipeSurface> {
            // The page length follows from the layout, so it is set anew before the swipe is
            // judged.
            const TravelLootLayout layout(SafeCanvas());
            pages.onPage = layout.onPage;
            return pages.Swiped(layout.list, Shown().size());
          }};
}

// A catalogue that can't be used is the same for the whole run.
void MapDrops::LoadTravelLoot240() {
  // The flag is set before the attempt, so a failed load isn't repeated at the next opening. The
  // optional stays empty then, which Told and WhyNothing check before they use it.
  if (std::exchange(tried, true)) return;
  try {
    catalogue.emplace(game.assets->Text("ui/travel240/loot.json"));
  } catch (const std::exception& failure) {
    LogWarning("QZ_TRAVEL_LOOT_PENDING " + KindOf(failure));
  }
}

// The catalogue and the place must be set before Sort, which reads both. The panel that is open
// now is noted before OpenPanel replaces it, as the way back.
void MapDrops::Open(const QzDestination& destination, bool dungeon) {
  LoadTravelLoot240();
  place = {destination, dungeon, game.panel};
  // Makes Sort build the lists for the new place even when the player's level is the same as at
  // the last opening.
  level = -1;
  Sort();
  const auto rows = Told();
  // The first row in the catalogue's order picks the tab, so the panel opens on a category that
  // has something in it.
  category = rows.empty() ? 0 : rows[0].category;
  pages.page = 0;
  OpenPanel("Pályadroppok");
}

std::string MapDrops::Key() const {
  return place.dungeon ? std::to_string(place.destination.id) : place.destination.key;
}

std::span<const QzTravelLootRow240> MapDrops::Told() const {
  if (!catalogue) return {};
  return catalogue->Rows(Key(), place.dungeon, level);
}

// Runs at every drawing too, as the level can rise while the panel is open. The new level is
// stored before Told is called, because Told filters by it. A row's category indexes the array
// directly, so it must be from 0 to below the number of categories.
void MapDrops::Sort() {
  if (level == game.state->level) return;
  level = game.state->level;
  for (Rows& rows : byCategory) rows.clear();
  selected = nullptr;
  for (const QzTravelLootRow240& row : Told()) byCategory[size_t(row.category)].push_back(&row);
}

// ---- The panel

void MapDrops::TravelLootGUI240() {
  Sort();
  const TravelLootLayout layout(SafeCanvas());
  DrawHeader(layout);
  if (PcWindowCloseButton(layout.frame)) {
    TryCloseJourneyPanel();
    return;
  }
  // The order lets a tap on a tab or a row show in what is drawn after it in the same pass. The
  // pager comes last, so a turned page shows from the next pass on.
  DrawTabs(layout.frame);
  pages.onPage = layout.onPage;
  DrawRows(layout);
  DrawDetail(layout.detail);
  DrawPages(layout);
  const Rect& f = layout.frame;
  if (PagedButton({layout.detail.x, f.Bottom() - 61, layout.detail.width, 44},
                  LL("‹ Vissza a célpontokhoz", "‹ Back to destinations"), true))
    TryCloseJourneyPanel();
}

void MapDrops::DrawHeader(const TravelLootLayout& layout) const {
  const Rect& f = layout.frame;
  Tile238(f, navy238);
  GoldRule(f.x + 16, f.y + 1, f.width - 32);
  Txt238({f.x + 20, f.y + 15, f.width - 96, 40}, LL("LEHETSÉGES DROPOK", "POSSIBLE DROPS"), 25, gold238);
  Txt238(
      {f.x + 20, f.y + 57, f.width - 40, 38},
      TravelName(place.destination, place.dungeon) + Phrase(LL(" · Szinted: {}", " · Your level: {}"), level),
      19, paper238);
  Txt238({f.x + 20, f.y + 98, f.width - 40, 38},
         LL("A PC-s kliens lehetséges jutalomlistája. Nem garantált drop; a végső jutalmat a szerver "
            "határozza meg.",
            "Possible rewards from the PC catalogue. Drops are not guaranteed; the server determines the "
            "actual reward."),
         14, faded238);
}

void MapDrops::DrawTabs(const Rect& f) {
  const std::string_view names[] = {LL("Alapanyagok ({})", "Materials ({})"),
                                    LL("Felszerelések ({})", "Equipment ({})"),
                                    LL("Egyebek ({})", "Other rewards ({})")};
  // Gaps of 4 and margins of 18: a frame 944 wide gives tabs of 300 that begin at 18, 322 and 626
  // and end at 926.
  const float width = (f.width - 44) / 3;
  for (int i = 0; i < QzTravelLoot240::categories; ++i) {
    const Rect tab{f.x + 18 + static_cast<float>(i) * (width + 4), f.y + 143, width, 44};
    if (!SystemTab(tab, Phrase(names[i], byCategory[size_t(i)].size()), i == category)) continue;
    category = i;
    pages.page = 0;
    selected = nullptr;
  }
}

std::string_view MapDrops::WhyNothing() const {
  // This has to be checked first, as the next check reads through the optional.
  if (!catalogue)
    return LL("A droplista nem tölthető be. A meglévő játékadatok megmaradtak.",
              "The loot catalogue could not be loaded. Existing game data was preserved.");
  if (catalogue->Has(Key(), place.dungeon))
    return LL("Ebben a csoportban a jelenlegi szinteden nincs felsorolt jutalom.",
              "No rewards are listed in this category at your current level.");
  return LL("Ehhez a célponthoz a PC-s katalógus nem tartalmaz listát. Ez nem azt jelenti, hogy nincs drop.",
            "The PC catalogue has no list for this destination. This does not mean that it has no drops.");
}

void MapDrops::DrawRows(const TravelLootLayout& layout) {
  const Rows& rows = Shown();
  if (rows.empty()) return Txt238(layout.list, WhyNothing(), 17, faded238, Anchor::UpperLeft);
  const auto [first, end] = pages.Of(rows.size());
  const auto shown = std::span(rows).subspan(first, end - first);
  // Turning the page drops the selection with it. Rows are compared by address, so the same item
  // in two rows stays distinct.
  if (std::ranges::count(shown, selected) == 0) selected = nullptr;
  for (size_t i = 0; i < shown.size(); ++i) {
    const QzTravelLootRow240& row = *shown[i];
    const Rect r = layout.Row(int(i));
    const std::string name = game.items->ItemName(row.vnum);
    Tile238(r, &row == selected ? chosenColor : rowColor);
    game.items->ItemIcon(row.vnum, {r.x + 5, r.y + 5, 46, 46});
    Txt238({r.x + 60, r.y + 3, r.width - 65, 25}, name, 16, paper238);
    Txt238({r.x + 60, r.y + 28, r.width - 65, 26}, LL(*row.hu, *row.en), 12,
           &row == selected ? paper238 : faded238);
    // The button covers the whole row. A new choice shows in the detail at once and in the row's
    // colour at the next drawing.
    if (!BrowseButton245(r, gui::Content{.tooltip = name}, Style())) continue;
    selected = &row;
    detailScroll = {};
  }
}

void MapDrops::DrawPages(const TravelLootLayout& layout) {
  const Rect& list = layout.list;
  const size_t count = Shown().size();
  const float y = layout.frame.Bottom() - 65;
  Pager{{list.x, y, 148, 52},
        {list.x + 151, y, list.width - 302, 52},
        {list.Right() - 148, y, 148, 52},
        Pager::Next,
        16}
      .Draw(pages.page, pages.Count(count),
            Phrase("{} / {} · {}", pages.page + 1, pages.Count(count), count));
}

void MapDrops::DrawDetail(const Rect& d) {
  Tile238(d, detailColor);
  if (!selected)
    return Txt238({d.x + 22, d.y + 24, d.width - 44, d.height - 48},
                  LL("Koppints egy tárgyra a tulajdonságaihoz és a jutalom feltételeihez.",
                     "Tap an item to see its properties and reward conditions."),
                  18, faded238, Anchor::UpperLeft);
  game.items->ItemIcon(selected->vnum, {d.x + 14, d.y + 14, 60, 60});
  Txt238({d.x + 87, d.y + 14, d.width - 101, 65}, game.items->ItemName(selected->vnum), 21, gold238);
  Description207({d.x + 14, d.y + 91, d.width - 28, d.height - 105}, Description(*selected), detailScroll,
                 15);
}

std::string MapDrops::Description(const QzTravelLootRow240& row) const {
  std::string text(LL(*row.hu, *row.en));
  text += "\n\n";
  if (!QzVirtualReward245::Known(row.vnum))
    text += LL("Alaptárgy-előnézet, nem kiosztott felszerelés.\n\n",
               "Base item preview, not an awarded item.\n\n");
  // A text found for an outfit takes the place of the item's description.
  if (const std::string outfit = DungeonOutfitDescription(row.vnum, InEnglish()); !outfit.empty())
    return text + outfit;
  // The item described is made up here, one piece with six sockets at zero, and not taken from the
  // inventory.
  return text + game.items->ItemDescription({.vnum = row.vnum, .count = 1, .sockets = std::vector<int>(6)});
}
