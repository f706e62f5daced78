/*
 * Runs three travel panels with one object: they share the search text, the paged list and the
 * choice, which start afresh when another of them opens. A frame draws the tabs and the search
 * field first, then asks VisibleTravelRows for the places that match, and draws the list and the
 * chosen place's card from that result. The card's wish either opens the drops or sends the
 * journey to the server. The filtered list is kept between frames until something that it was
 * built from changes.
 */
#include "quests/travel_panel.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "game/game.h"
#include "quests/map_drops.h"
#include "quests/travel_card.h"
#include "quests/travel_places.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

constexpr int longestFilter = 40;
constexpr std::string_view searchField = "travelSearch";
constexpr Rect search{282, 214, 310, 44};
constexpr float clearButton = 50;

struct Heading {
  std::string_view panel, hungarian, english;
};
// TravelPagedGUI uses the entry it finds without a check, so each panel name in Row needs one
// here.
constexpr Heading headings[] = {
    {"Dungeonok", "DUNGEONOK · EXPEDÍCIÓK", "DUNGEONS · EXPEDITIONS"},
    {"Kazamaták", "KAZAMATÁK", "CAVES AND CATACOMBS"},
    {"Teleport", "TELEPORTPANEL · VILÁGTÉRKÉPEK", "TRAVEL · WORLD DESTINATIONS"},
};

void DrawNothingFound() {
  SystemSection({282, 266, 742, 356});
  Text({312, 298, 682, 52}, LL("Nincs megjeleníthető célpont", "No destinations found"), 23);
  Text({312, 363, 682, 175},
       LL("Várd meg a szerverlistát, vagy töröld a keresést. Hiányos pályára nem indítunk teleportálást.",
          "Wait for the server list or clear your search. Travel to an incomplete destination is not "
          "requested."),
       17, Anchor::UpperLeft);
}

}  // namespace

TravelPanel::TravelPanel(QzMorvGame& game, MapDrops& drops) : game(game), drops(drops) {}

PanelRow TravelPanel::Row() {
  return {.names = {"Teleport", "Kazamaták", "Dungeonok"},
          .draw = [this] { TravelPagedGUI(); },
          .opened =
              [this](std::string_view) {
                // Opening the same panel again keeps its search and page.
                if (owner == game.panel) return;
                owner = game.panel;
                Restart();
              },
          .swipe = [this](Vec2) { return list.Swiped(VisibleTravelRows().size()); }};
}

bool TravelPanel::Dungeons() const { return game.panel == "Dungeonok"; }

void TravelPanel::Restart(std::string wanted) {
  filter = std::move(wanted);
  list.Restart();
}

const std::vector<int64_t>& TravelPanel::VisibleTravelRows() {
  // Kept until the document, panel, search or language changes. Documents are compared by pointer,
  // so a new answer has to come as a new object. Holding the shared pointer also keeps alive the
  // destinations that places points to.
  auto& [systems, panel, sought, language, places, ids] = visible;
  if (systems == game.systems && panel == game.panel && sought == filter && language == game.language)
    return ids;
  // The names bound above refer to the members of visible, so from here on they read the new
  // values.
  visible = {game.systems, std::string(game.panel), filter, game.language, {}, {}};
  if (!systems) return ids;
  // Both sides go through SearchForm before they are compared. A blank search becomes an empty
  // string, which is found in any name.
  const std::string wanted = SearchForm(Trim(filter));
  for (const QzDestination* destination : QzTravelCategoryPolicy::Rows(panel, *systems)) {
    std::string name = TravelName(*destination, Dungeons());
    if (SearchForm(name).find(wanted) == std::string::npos) continue;
    // places and ids grow together: the list pages through ids, and its index is then used on
    // places.
    places.push_back({destination, std::move(name)});
    ids.push_back(destination->id);
  }
  return ids;
}

// ---- The panel

void TravelPanel::TravelPagedGUI() {
  const Heading& heading = *std::ranges::find(headings, game.panel, &Heading::panel);
  SystemHeading(
      LL(heading.hungarian, heading.english),
      LL("Célpontok, szintinfó és zsákmány egy helyen", "Destinations, levels and drops in one place"),
      "teleport");
  // After a tab led away, game.panel is another one, and the rest of this frame would be drawn for
  // the wrong panel.
  if (!DrawTabs()) return;
  DrawSearch();
  // This call also brings visible up to date, so it must come before places and ids are used
  // below, and after DrawSearch, which may change the filter.
  if (VisibleTravelRows().empty()) return DrawNothingFound();
  SystemFooter(LL("A bal oldali listát húzással is lapozhatod. Az utazás a jobb oldali gombbal indul.",
                  "Swipe the list to turn pages. Only the right-hand travel button sends a request."));
  const std::vector<Place>& places = visible.places;
  const auto chosen = list.Draw(visible.ids, [&](size_t i, const Rect& row, bool isChosen) {
    return DrawRow(places[i], row, isChosen);
  });
  if (chosen) DrawCard(places[*chosen]);
}

bool TravelPanel::DrawTabs() {
  constexpr Rect left{604, 214, 200, 44}, right{816, 214, 208, 44};
  if (Dungeons()) {
    if (SystemTab(left, LL("‹ Rendszerek", "‹ Systems"), false)) return OpenPanel("Rendszerek"), false;
    SystemTab(right, LL("Dungeonok", "Dungeons"), true);
    return true;
  }
  const bool below = game.panel == "Kazamaták";
  // The tab stands before && so that it is drawn in either case; pressing the one that is already
  // open does nothing.
  if (SystemTab(left, LL("Pályák", "Maps"), !below) && below) return OpenPanel("Teleport"), false;
  if (SystemTab(right, LL("Kazamaták", "Catacombs"), below) && !below) return OpenPanel("Kazamaták"), false;
  return true;
}

void TravelPanel::DrawSearch() {
  const bool empty = filter.empty();
  Rect field = search;
  // Makes room for the × button: 310 becomes 254, which leaves a gap of 6.
  if (!empty) field.width -= clearButton + 6;
  gui::NameNext(searchField);
  std::string wanted = gui::TextField(field, filter, longestFilter, Theme().input);
  // A changed text goes back to the first page; the hint and the × button wait for the next frame.
  if (wanted != filter) return Restart(std::move(wanted));
  if (empty && gui::FocusedName() != searchField)
    Text({search.x + 14, search.y + 5, 236, 33}, LL("Célpont keresése…", "Find a destination…"), 15);
  if (empty || !PagedButton({search.Right() - clearButton, search.y, clearButton, search.height}, "×", true))
    return;
  Restart();
  // With the field empty and the focus gone, the hint shows again.
  gui::ClearFocus();
}

bool TravelPanel::DrawRow(const Place& place, const Rect& rect, bool chosen) const {
  SystemRowText(rect, place.name,
                Phrase(Dungeons() ? LL("Szükséges szint: {}", "Required level: {}")
                                  : LL("Ajánlott szint: {}", "Recommended level: {}"),
                       place.destination->minLevel),
                "", 0, chosen);
  // The whole row is one button laid over its text, and its press is what the list takes as a
  // choice.
  return BrowseButton245(rect, gui::Content{.tooltip = place.name}, Style());
}

// Its buttons belong to the place, so a press doesn't end on another one's.
void TravelPanel::DrawCard(const Place& place) {
  const Rect& card = QzSystemWindowLayout::Right;
  TravelCard::Wish wish;
  {
    // The card is drawn from 0, 0 inside this item. The wish is carried out after the item has
    // ended, so no panel opens or closes within it.
    const gui::Item item(card, place.destination->id);
    wish = TravelCard{.destination = *place.destination,
                      .name = place.name,
                      .dungeon = Dungeons(),
                      .level = game.state->level,
                      .underWay = game.systems->teleportPending}
               .Draw({0, 0, card.width, card.height});
  }
  if (wish == TravelCard::Wish::Drops) drops.Open(*place.destination, Dungeons());
  if (wish == TravelCard::Wish::Travel) Travel(*place.destination);
}

void TravelPanel::Travel(const QzDestination& destination) {
  // Which action is sent depends on the open panel, so this must happen before DropPanel. If the
  // request isn't sent, the panel stays open.
  if (game.offline || !game.session->SystemAction(Dungeons() ? "dungeon" : "teleport", {destination.id}))
    return SetMessage(LL("Az utazás most nem indítható.", "Travel could not be started."));
  DropPanel();
  SetMessage(LL("A szerver feldolgozza az utazást.", "The server is processing your travel request."));
}
