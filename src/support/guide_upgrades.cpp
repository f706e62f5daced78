// The guide's view of what equipment can become.
#include <algorithm>

#include "engine/text/unicode.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/world_document.h"
#include "support/guide_npcs.h"
#include "support/knowledge.h"
#include "support/knowledge_guide.h"
#include "ui/job_names.h"
#include "ui/ui.h"

namespace {

// The classes 0 to 3 of the guide book. DrawKinds also relies on there being as many kinds of
// equipment.
constexpr int jobs = 4;
constexpr size_t mostMaterials = 8;

// In the player's language.
std::string Named(std::string_view name) { return std::string(QzEnglish222::SystemText(name)); }

// Four columns start at 282, 469, 656 and 843; the last ends at 1024, as do the 742 wide rows
// below them.
Rect Column(int i, float y, float height) { return {282 + 187 * float(i), y, 181, height}; }

}  // namespace

// Returns to the list from a step or an item. The chosen class, kind and query stay.
void KnowledgeGuide::ShowUpgrades() {
  upgrades = true;
  link = nullptr;
  item = 0;
  scroll = {};
  npcs.ReleasePreview();
}

// The book has the things' Hungarian names; who reads English looks for the others.
void KnowledgeGuide::FindUpgrades(const QzMobileGuideData& guide) {
  // A negative job means that none was chosen yet, so the player's own class is taken: race 5
  // gives 5 % 4 = 1. A later choice isn't overwritten.
  if (job < 0) job = game.state->main->race % jobs;
  const std::string_view wantedKind = QzMobileGuideData::kinds[kind];
  links = guide.Links(job, wantedKind, query);
  if (!links.empty() || !InEnglish()) return;
  // The first search compared Hungarian names and found nothing. This one takes all steps of the
  // class and kind, then keeps those whose translated names hold the query. A Hungarian match
  // therefore prevents the English search.
  links = guide.Links(job, wantedKind, {});
  std::erase_if(links, [wanted = SearchForm(query)](const QzGuideLink* each) {
    return SearchForm(Named(each->fromName) + ' ' + Named(each->toName)).find(wanted) == std::string::npos;
  });
}

void KnowledgeGuide::DrawUpgrades() {
  // An item covers the step and a step covers the list, so clearing the item leads back to
  // whichever was below it.
  if (item > 0) return GuideItemDetails();
  DrawKinds();
  link ? GuideRouteDetail() : GuideRoutesGUI();
}

void KnowledgeGuide::DrawKinds() {
  // Paired by index with the Hungarian kinds of the book, which are what the search compares;
  // these are for display. The order must be the same in both: 2 is "Sisak / pajzs" and "Helmet /
  // shield".
  static constexpr std::string_view kinds[] = {"Weapons", "Armour", "Helmet / shield", "Jewellery"};
  for (int i = 0; i < jobs; ++i) {
    const bool otherJob = DrawChoice(Column(i, 246, 34), LL(jobNames[i], english), i == job);
    const bool otherKind =
        DrawChoice(Column(i, 287, 34), Say(QzMobileGuideData::kinds[i], kinds[i]), i == kind);
    if (!otherJob && !otherKind) continue;
    (otherJob ? job : kind) = i;
    // The list depends on class and kind, so it is filtered again after either changes.
    FilterGuide();
  }
}

void KnowledgeGuide::GuideRoutesGUI() {
  const auto [first, end] = linkPages.Of(links.size());
  if (links.empty())
    Write({282, 350, 742, 100},
          Say("Ehhez a kaszthoz nincs találat ebben a hitelesített katalógusban.",
              "No matching upgrade in this verified catalogue."),
          18, Anchor::UpperLeft);
  // Rows are 56 high and 61 apart, so the third of a page starts at 332 + 122 = 454. The position
  // counts from the page's first row, not from the start of the list.
  for (size_t i = first; i < end; ++i) DrawLink(*links[i], 332 + 61 * float(i - first));
  const int pages = linkPages.Count(links.size());
  Pager{{282, 587, 120, 35}, {415, 593, 470, 28}, {904, 587, 120, 35}}.Draw(
      linkPages.page, pages,
      Phrase(Say("{} / {} · {} fejlesztés", "{} / {} · {} upgrades"), linkPages.page + 1, pages,
             links.size()));
  Write({282, 632, 742, 35},
        Phrase(Say("Sel-Vorong ellenőrzött PC-katalógusa: {}. A tényleges receptet és árat mindig a "
                   "szerver adja.",
                   "Verified PC Sel-Vorong catalogue: {}. The server always supplies the actual recipe "
                   "and cost."),
               knowledge.EnsureGuide()->sourceDate),
        14);
}

void KnowledgeGuide::DrawLink(const QzGuideLink& shown, float y) {
  SkinSmallFrame({282, y, 742, 56});
  // A press on an icon ends this row only; the list still draws the others in this frame.
  if (GuideIcon({291, y + 7, 39, 39}, shown.from)) return GuideItem(shown.from);
  if (GuideIcon({641, y + 7, 39, 39}, shown.to)) return GuideItem(shown.to);
  Write({339, y + 5, 298, 47}, Named(shown.fromName) + "  →", 16);
  Write({690, y + 5, 206, 47}, Named(shown.toName), 16);
  // It belongs to the step, so a press doesn't end on another one's.
  const gui::Item own({906, y + 10, 106, 35}, shown.to);
  if (!UiButtonV158({0, 0, 106, 35}, Say("Részletek", "Details"))) return;
  // Points at the step in the book, not at an entry of the list, so filtering the list again
  // doesn't invalidate it.
  link = &shown;
  scroll = {};
}

void KnowledgeGuide::GuideRouteDetail() {
  // Taken before the back button can clear the pointer, so the rest of this frame still has a step
  // to draw.
  const QzGuideLink& shown = *link;
  if (UiButtonV158({282, 331, 170, 35}, Say("‹ Vissza a listához", "‹ Back to list"))) link = nullptr;
  if (GuideIcon({288, 382, 66, 66}, shown.from)) return GuideItem(shown.from);
  if (GuideIcon({689, 382, 66, 66}, shown.to)) return GuideItem(shown.to);
  Write({368, 380, 302, 66}, Named(shown.fromName) + " →", 18);
  Write({766, 380, 248, 66}, Named(shown.toName), 18);
  Write({282, 455, 742, 35},
        Say("Szükséges alapanyagok · pontos feltételek a szerver receptjében",
            "Required materials · the current server recipe is authoritative"),
        14);
  // Draws up to eight materials in two rows of four. The sixth, i = 5, lands at x = 282 + 187 =
  // 469 and y = 498 + 64 = 562, which keeps the second row above the buttons.
  for (size_t i = 0; i < std::min(shown.materials.size(), mostMaterials); ++i) {
    const auto& [material, count] = shown.materials[i];
    const float x = 282 + 187 * float(i % 4), y = 498 + 64 * float(i / 4);
    if (GuideIcon({x, y, 46, 46}, material)) return GuideItem(material);
    Write({x + 52, y, 130, 55}, GuideName(material) + " ×" + Number(count), 14);
  }
  if (UiButtonV158({282, 638, 300, 30}, Say("Átváltó megnyitása", "Open exchange")))
    OpenPanel("Cube · átváltás");
  Write({597, 637, 425, 36},
        Say("Ez csak megtekintés; nem indít fejlesztést.", "Read-only. No refinement is sent."), 14);
}

void KnowledgeGuide::GuideItemDetails() {
  // Item 0 stands for none, so the next frame shows the step or the list again.
  if (UiButtonV158({282, 251, 221, 38}, Say("‹ Vissza a recepthez", "‹ Back to recipe"))) return GuideItem(0);
  game.items->ItemIcon(item, {314, 333, 150, 150});
  DrawGuideBody(GuideName(item) + "\n\n" + itemText);
  Write({523, 514, 489, 90},
        Say("A leírás a csomag tárgyadataiból készül. A leltári egyedi bónuszokat és a tényleges átváltást "
            "mindig a szerver kezeli.",
            "Description from bundled item data. Inventory attributes and actual exchange are always "
            "server-authoritative."),
        14, Anchor::UpperLeft);
}
