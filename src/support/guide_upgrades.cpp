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
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

constexpr int linksOnPage = 4, jobs = 4;
constexpr size_t mostMaterials = 8;
constexpr Rect list{282, 342, 742, 239}, pager{282, 588, 742, 44};

// In the player's language.
std::string Named(std::string_view name) { return std::string(QzEnglish222::SystemText(name)); }

Rect Column(int i, float y, float height) { return {282 + 187 * float(i), y, 181, height}; }

}  // namespace

void KnowledgeGuide::ShowUpgrades() {
  upgrades = true;
  link = nullptr;
  item = 0;
  scroll = {};
  npcs.ReleasePreview();
}

// The book has the things' Hungarian names; who reads English looks for the others.
void KnowledgeGuide::FindUpgrades(const QzMobileGuideData& guide) {
  if (job < 0) job = game.state->main->race % jobs;
  const std::string_view wantedKind = QzMobileGuideData::kinds[kind];
  links = guide.Links(job, wantedKind, query);
  if (!links.empty() || !InEnglish()) return;
  links = guide.Links(job, wantedKind, {});
  std::erase_if(links, [wanted = SearchForm(query)](const QzGuideLink* each) {
    return SearchForm(Named(each->fromName) + ' ' + Named(each->toName)).find(wanted) == std::string::npos;
  });
}

std::optional<SwipeSurface> KnowledgeGuide::UpgradePages() {
  if (item != 0 || link) return {};
  const int pages = QzSystemWindowPolicy::Pages(int(links.size()), linksOnPage);
  return SwipeSurface{.rect = list, .pages = pages, .turn = [this, pages](int step) {
                        linkPage = QzPanelGesturePolicy::Page(linkPage, step, pages);
                      }};
}

void KnowledgeGuide::DrawUpgrades() {
  if (item > 0) return GuideItemDetails();
  DrawKinds();
  link ? GuideRouteDetail() : GuideRoutesGUI();
}

void KnowledgeGuide::DrawKinds() {
  static constexpr std::string_view kinds[] = {"Weapons", "Armour", "Helmet / shield", "Jewellery"};
  for (int i = 0; i < jobs; ++i) {
    const bool otherJob = SystemTab(Column(i, 250, 42), LL(jobNames[i], english), i == job);
    const bool otherKind =
        SystemTab(Column(i, 295, 42), Say(QzMobileGuideData::kinds[i], kinds[i]), i == kind);
    if (!otherJob && !otherKind) continue;
    (otherJob ? job : kind) = i;
    FilterGuide();
  }
}

void KnowledgeGuide::GuideRoutesGUI() {
  const int count = int(links.size()), pages = QzSystemWindowPolicy::Pages(count, linksOnPage);
  linkPage = QzSystemWindowPolicy::Page(linkPage, count, linksOnPage);
  if (links.empty())
    Write({282, 350, 742, 100},
          Say("Ehhez a kaszthoz nincs találat ebben a hitelesített katalógusban.",
              "No matching upgrade in this verified catalogue."),
          17);
  const int first = linkPage * linksOnPage;
  for (int i = first; i < std::min(count, first + linksOnPage); ++i)
    DrawLink(*links[size_t(i)], list.y + 61 * float(i - first));
  TurnPages(linkPage, pages, pager, 120,
            Phrase(Say("{} / {} · {} fejlesztés", "{} / {} · {} upgrades"), linkPage + 1, pages, count));
  SystemFooter(
      Phrase(Say("Sel-Vorong ellenőrzött PC-katalógusa: {}. A tényleges receptet és árat mindig a "
                 "szerver adja.",
                 "Verified PC Sel-Vorong catalogue: {}. The server always supplies the actual recipe "
                 "and cost."),
             knowledge.EnsureGuide()->sourceDate));
}

void KnowledgeGuide::DrawLink(const QzGuideLink& shown, float top) {
  SkinSmallFrame({282, top, 742, 56});
  if (GuideIcon({287, top + 6, 44, 44}, shown.from)) return GuideItem(shown.from);
  if (GuideIcon({592, top + 6, 44, 44}, shown.to)) return GuideItem(shown.to);
  Write({339, top + 4, 247, 48}, Named(shown.fromName) + "  →", 16);
  Write({644, top + 4, 252, 48}, Named(shown.toName), 16);
  // It belongs to the step, so a press doesn't end on another one's.
  const gui::Item own({902, top + 6, 116, 44}, shown.to);
  if (!UiButtonV158({0, 0, 116, 44}, Say("Részletek", "Details"))) return;
  link = &shown;
  scroll = {};
}

void KnowledgeGuide::GuideRouteDetail() {
  const QzGuideLink& shown = *link;
  if (UiButtonV158({282, 342, 220, 42}, Say("‹ Vissza a listához", "‹ Back to list"))) link = nullptr;
  if (GuideIcon({288, 390, 66, 66}, shown.from)) return GuideItem(shown.from);
  if (GuideIcon({659, 390, 66, 66}, shown.to)) return GuideItem(shown.to);
  Write({368, 390, 282, 66}, Named(shown.fromName) + " →", 18);
  Write({738, 390, 286, 66}, Named(shown.toName), 18);
  Write({282, 460, 742, 32},
        Say("Szükséges alapanyagok · pontos feltételek a szerver receptjében",
            "Required materials · the current server recipe is authoritative"),
        14);
  for (size_t i = 0; i < std::min(shown.materials.size(), mostMaterials); ++i) {
    const auto& [material, count] = shown.materials[i];
    const Rect cell = Column(int(i % 4), 496 + 64 * float(i / 4), 58);
    if (GuideIcon({cell.x, cell.y, 46, 46}, material)) return GuideItem(material);
    Write({cell.x + 52, cell.y, 129, 56}, game.items->ItemName(material) + " ×" + Number(count), 13);
  }
  if (UiButtonV158({282, 634, 300, 44}, Say("Átváltó megnyitása", "Open exchange")))
    OpenPanel("Cube · átváltás");
  Write({597, 634, 427, 44},
        Say("Ez csak megtekintés; nem indít fejlesztést.", "Read-only. No refinement is sent."), 14);
}

void KnowledgeGuide::GuideItemDetails() {
  if (UiButtonV158({282, 251, 221, 44}, link ? Say("‹ Vissza a recepthez", "‹ Back to recipe")
                                             : Say("‹ Vissza a listához", "‹ Back to list"))) {
    GuideItem(0);
    return;
  }
  SkinSmallFrame({306, 325, 166, 166});
  game.items->ItemIcon(item, {314, 333, 150, 150});
  DrawGuideBody({523, 251, 501, 336}, itemText);
  Write({523, 594, 501, 90},
        Say("A leírás a csomag tárgyadataiból készül. A leltári egyedi bónuszokat és a tényleges átváltást "
            "mindig a szerver kezeli.",
            "Description from bundled item data. Inventory attributes and actual exchange are always "
            "server-authoritative."),
        13, Anchor::UpperLeft);
}
