/*
 * Draws a full-screen desk of cards that can be searched, and opens the panel whose card is
 * pressed. The search field, the category buttons and the reset after an empty result all go
 * through LookFor, which changes category and query together with the rows found for them and
 * returns to the first page. SystemsDesk249 draws search and categories before the cards, so what
 * they change already shows in the cards of the same pass. Once a card has opened a panel, the
 * rest of the desk is left out of that pass.
 */
#include "ui/systems_desk.h"

#include <algorithm>

#include "ui/harbor.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr int longestQuery = 64;
constexpr std::string_view searchField = "voyage-system-search";

const LinearColor backdrop = Paint247(9, 19, 28, 237), inset = Paint247(25, 46, 60);

struct Category {
  std::string_view hu, en;
  std::optional<SystemCategory> category;
};
// In the order of the buttons, as the index goes to Desk::Category. That one shares out the height
// of the rail for six, so its count has to change along with this table.
constexpr Category categories[] = {
    {"Mind", "All systems", std::nullopt},
    {"Karakter és harc", "Character & combat", SystemCategory::Character},
    {"Fejlődés és világ", "Progress & world", SystemCategory::Progress},
    {"Közösség és piac", "Social & market", SystemCategory::Social},
    {"Naplók és jutalmak", "Journals & rewards", SystemCategory::Journals},
    {"Beállítások", "Settings", SystemCategory::Settings},
};

// Only draws; the press is taken by the button that DrawCards lays over the same rectangle. On a
// card 170 high the title gets 55, its limit, and the hint starts at 88.4.
void DrawCard(const Rect& r, const QzPcSystemEntryV156& entry) {
  HarborPanel248(r, false);
  Fill({r.x + 12, r.y + 12, 42, 42}, inset);
  Classic(entry.icon, {r.x + 16, r.y + 16, 34, 34});
  HarborText248({r.x + 64, r.y + 5, r.width - 88, std::min(55.0f, 0.51f * r.height)}, LL(entry.hu, entry.en),
                19, pearl248, true, Anchor::MiddleLeft, true);
  HarborText248({r.x + 15, r.y + 0.52f * r.height, r.width - 40, 0.46f * r.height - 3},
                LL(entry.hintHu, entry.hintEn), 16, hint248, false, Anchor::UpperLeft, true);
  HarborText248({r.Right() - 26, r.y + 5, 19, 49}, "›", 23, sand248, true, Anchor::MiddleCenter);
}

}  // namespace

PanelRow SystemsDesk::Row() {
  return {.names = {"Rendszerek", "Speciális funkciók", "Egyszerű irányítás", "Special functions"},
          .draw = [this] { SystemsDesk249(); },
          .ownWindow = true,
          .coversScreen = true,
          .bounds = [] { return QzVoyage249::Desk(SafeCanvas()).Frame; },
          .swipe = [this](Vec2) -> std::optional<SwipeSurface> {
            // Laid out afresh from the canvas, as in the drawing, so a swipe goes by the same grid
            // that the cards fill.
            return pcSystemPageV156.Swiped(QzVoyage249::Desk(SafeCanvas()).Grid, pcSystemRowsV156.size());
          }};
}

void SystemsDesk::SystemsDesk249() {
  const QzVoyage249::Desk desk(SafeCanvas());
  Fill(FullCanvas(), backdrop);
  HarborPanel248(desk.Frame, true);
  HarborText248(desk.Heading, LL("Iránytű  /  Rendszerek", "Compass  /  Game systems"), 26, pearl248, true);
  if (HarborButton248(desk.Close, "×")) {
    TryCloseJourneyPanel();
    return;
  }
  DrawSearch(desk);
  DrawCategories(desk);
  if (DrawCards(desk)) return;
  // A press on the reset in there refills the rows after the cards had their turn: the cards
  // follow in the next pass, while the pager below already counts them.
  if (pcSystemRowsV156.empty()) DrawNoResults(desk);
  DrawPages(desk);
  UiKit::Now().questions.AutoPickupSystemButton(desk.Pickup);
  if (HarborButton248(desk.Range, LL("Felszedési hatókör", "Pickup range")))
    OpenPanel("Tárgyfelszedő beállításai");
}

// The query comes by value because DrawCategories passes the member itself. The page goes back to
// 0, as the old one may lie beyond the end of a shorter result.
void SystemsDesk::LookFor(std::optional<SystemCategory> category, std::string query) {
  pcSystemCategoryV156 = category;
  pcSystemQueryV156 = std::move(query);
  pcSystemPageV156.page = 0;
  pcSystemRowsV156 = QzPcSystemsV156::Find(pcSystemCategoryV156, pcSystemQueryV156);
}

void SystemsDesk::DrawSearch(const QzVoyage249::Desk& desk) {
  // Has to come right before the field: the name is what tells below whether the field has the
  // focus.
  gui::NameNext(searchField);
  std::string query = gui::TextField(desk.Search, pcSystemQueryV156, longestQuery, Theme().input);
  // Only a changed text searches again; otherwise each pass would throw the player back to the
  // first page.
  if (query != pcSystemQueryV156) LookFor(pcSystemCategoryV156, std::move(query));
  if (pcSystemQueryV156.empty() && gui::FocusedName() != searchField) {
    const Rect& r = desk.Search;
    HarborText248({r.x + 14, r.y, r.width - 28, r.height},
                  LL("Keresés név vagy feladat alapján…", "Search by name or activity…"), 17, hint248);
  }
  if (HarborButton248(desk.Clear, "×", !pcSystemQueryV156.empty())) {
    LookFor(pcSystemCategoryV156, {});
    // The field's hint is held back while the field has the focus, so it returns only after this.
    gui::ClearFocus();
  }
}

void SystemsDesk::DrawCategories(const QzVoyage249::Desk& desk) {
  for (int i = 0; i < int(std::size(categories)); ++i) {
    const Category& c = categories[i];
    // Two empty optionals are equal, so the first button is the marked one while no category is
    // chosen.
    if (!HarborButton248(desk.Category(i), LL(c.hu, c.en), true, false, c.category == pcSystemCategoryV156))
      continue;
    LookFor(c.category, pcSystemQueryV156);
    gui::ClearFocus();
  }
}

bool SystemsDesk::DrawCards(const QzVoyage249::Desk& desk) {
  const auto [first, end] = pcSystemPageV156.Of(pcSystemRowsV156.size());
  for (size_t i = first; i < end; ++i) {
    const QzPcSystemEntryV156& entry = *pcSystemRowsV156[i];
    // Places count from the start of the page: where first is 6, row 7 takes place 1, at the upper
    // right.
    const Rect card = desk.Card(int(i - first));
    DrawCard(card, entry);
    if (!BrowseButton245(card, gui::Content{.tooltip = std::string(entry.route)}, Style())) continue;
    OpenPanel(entry.route);
    return true;
  }
  return false;
}

void SystemsDesk::DrawNoResults(const QzVoyage249::Desk& desk) {
  const Rect& grid = desk.Grid;
  const Vec2 center = grid.Center();
  HarborText248({grid.x + 12, center.y - 68, grid.width - 24, 46}, LL("Nincs találat", "No results"), 26,
                pearl248, true, Anchor::MiddleCenter);
  if (!HarborButton248({center.x - 142, center.y + 4, 284, 52},
                       LL("Összes rendszer mutatása", "Show all systems")))
    return;
  // Drops the query and the category, since either may be what left nothing to show.
  LookFor({}, {});
  gui::ClearFocus();
}

void SystemsDesk::DrawPages(const QzVoyage249::Desk& desk) {
  constexpr Pager::Look look{[](const Rect& rect, std::string_view text, bool allowed) {
                               return HarborButton248(rect, text, allowed);
                             },
                             [](const Rect& rect, std::string_view text, int size) {
                               HarborText248(rect, text, float(size), hint248, true, Anchor::MiddleCenter);
                             }};
  int& page = pcSystemPageV156.page;
  const size_t count = pcSystemRowsV156.size();
  const int pages = pcSystemPageV156.Count(count);
  // The page is kept from 0 and shown from 1: the first of three pages with 13 systems reads 1 / 3
  // and 13 systems.
  Pager{desk.Prev, desk.Page, desk.Next, Pager::Spaced, 16, look}.Draw(
      page, pages,
      Phrase(LL("{} / {}   ·   {} rendszer", "{} / {}   ·   {} systems"), page + 1, pages, count));
}
