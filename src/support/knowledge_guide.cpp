#include "support/knowledge_guide.h"

#include <algorithm>
#include <utility>

#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_texts.h"
#include "session/inventory_document.h"
#include "session/world_document.h"
#include "support/guide_npcs.h"
#include "support/knowledge.h"
#include "support/quiet_moment.h"
#include "support/tour_rules.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

constexpr int topicsOnPage = 5, longestQuery = 70;
constexpr size_t mostIcons = 6;
constexpr int firstOffered = 32, lastOffered = 33;  // levels
constexpr double settling = 3;                      // s
constexpr Rect search{282, 200, 742, 44}, topicList{282, 252, 224, 289}, topicPager{282, 553, 224, 44};
constexpr Rect body{523, 288, 501, 344}, figure{848, 492, 164, 98};
constexpr float overIcons = 496, overAction = 590;  // where the text ends above these

}  // namespace

PanelRow KnowledgeGuide::Row() {
  return {.names = {panel},
          .draw = [this] { KnowledgeGuideGUI(); },
          .left =
              [this] {
                npcs.ReleasePreview();
                return true;
              },
          .back =
              [this] {
                if (!upgrades || (item == 0 && !link)) return false;
                if (std::exchange(item, 0) == 0) link = nullptr;
                scroll = {};
                return true;
              },
          .closed =
              [this] {
                npcs.ReleasePreview();
                return true;
              },
          .context = [this] { return std::string(upgrades ? "upgrades" : "topics"); },
          .swipe = [this](Vec2) -> std::optional<SwipeSurface> {
            if (upgrades) return UpgradePages();
            const int pages = QzSystemWindowPolicy::Pages(int(topics.size()), topicsOnPage);
            return SwipeSurface{.rect = topicList, .pages = pages, .turn = [this, pages](int step) {
                                  topicPage = QzPanelGesturePolicy::Page(topicPage, step, pages);
                                }};
          }};
}

// ---- Who leads here

void KnowledgeGuide::OpenTopic(std::string_view key, std::string_view title) {
  if (!knowledge.EnsureGuide()) return OpenPanel(panel);  // which tells why
  StartAfresh();
  const auto found = std::ranges::find_if(
      topics, [&](const auto* each) { return each->key == key || each->Title(english) == title; });
  if (found != topics.end()) Choose(int(found - topics.begin()));
  topicPage = topic / topicsOnPage;
}

void KnowledgeGuide::OpenUpgrades() {
  StartAfresh();
  ShowUpgrades();
}

void KnowledgeGuide::OpenItem(int64_t wanted) {
  OpenUpgrades();
  GuideItem(wanted);
}

void KnowledgeGuide::StartAfresh() {
  OpenPanel(panel);
  follows = game.language;
  english = InEnglish();
  query.clear();
  upgrades = false;
  FilterGuide();
}

void KnowledgeGuide::KnowledgeGuidePoll(const QuietMoment& moment) {
  if (!moment.PlayerTourOwnReadyV165()) return;
  const double now = game.GetEngine().clock.Now();
  const int64_t player = moment.Owner();
  if (std::exchange(guideObservedPlayer, player) != player) guideReadyAt = now + settling;
  const int level = game.state->level;
  if (now < guideReadyAt || level < firstOffered || level > lastOffered || !moment.PlayerTourIdleV165())
    return;
  Preferences& preferences = game.GetEngine().preferences;
  const std::string key = "QzGuideSeenV065_" + std::to_string(player);
  if (preferences.GetInt(key) != 0 || !knowledge.EnsureGuide()) return;
  OpenPanel(panel);
  preferences.SetInt(key, 1);
  preferences.Save();
}

// ---- What there is

std::string_view KnowledgeGuide::Say(std::string_view hungarian, std::string_view englishText) const {
  return LL(hungarian, englishText, english);
}

void KnowledgeGuide::FilterGuide() {
  Find();
  link = nullptr;
  linkPage = topicPage = 0;
  Choose(0);
}

void KnowledgeGuide::Find() {
  const QzMobileGuideData* guide = knowledge.EnsureGuide();
  if (!guide) return;
  topics = guide->Topics(query, english);
  FindUpgrades(*guide);
}

// Whoever changes the game's language reads on in the new one.
void KnowledgeGuide::FollowLanguage() {
  if (follows == game.language) return;
  const bool first = follows.empty();
  follows = game.language;
  english = InEnglish();
  if (first) return FilterGuide();
  Find();
  ReadTopic();
  if (item > 0) itemText = ItemText();
}

void KnowledgeGuide::Choose(int wanted) {
  topic = wanted;
  npc = 0;
  item = 0;
  scroll = {};
  npcs.ReleasePreview();
  ReadTopic();
}

void KnowledgeGuide::ReadTopic() {
  topic = std::clamp(topic, 0, std::max(0, int(topics.size()) - 1));
  text = topics.empty() ? std::string(Say("Nincs ilyen találat.", "No matching topic."))
                        : topics[size_t(topic)]->Body(english);
}

// ---- The panel

void KnowledgeGuide::KnowledgeGuideGUI() {
  if (!knowledge.EnsureGuide())
    return Text(
        {282, 175, 742, 260},
        LL("Az útmutató adatai nem tölthetők be. A játékmenet és a meglévő küldetések ettől függetlenek.",
           "The guide can't be loaded. The game and your quests don't depend on it."),
        20, Anchor::UpperLeft);
  FollowLanguage();
  DrawTabs();
  DrawSearch();
  upgrades ? DrawUpgrades() : DrawTopics();
}

void KnowledgeGuide::DrawTabs() {
  if (SystemTab({282, 150, 225, 44}, Say("Játékútmutató", "Player guide"), !upgrades)) {
    if (std::exchange(upgrades, false)) item = 0;
    link = nullptr;
    scroll = {};
    npcs.ReleasePreview();
  }
  if (SystemTab({517, 150, 285, 44}, Say("Fejleszthető felszerelés", "Equipment upgrades"), upgrades))
    ShowUpgrades();
  if (!UiButtonV158({812, 150, 212, 44}, Say("Magyar → English", "English → Magyar"))) return;
  english = !english;
  FilterGuide();
}

void KnowledgeGuide::DrawSearch() {
  constexpr std::string_view field = "guideSearch";
  gui::NameNext(field);
  std::string wanted = gui::TextField(search, query, longestQuery, Theme().input);
  if (wanted != query) {
    query = std::move(wanted);
    FilterGuide();
  }
  if (query.empty() && gui::FocusedName() != field)
    Write({search.x + 14, search.y, search.width - 28, search.height},
          Say("Keresés a témák vagy tárgynevek között…", "Search topics or item names…"), 15);
}

void KnowledgeGuide::Write(const Rect& rect, std::string_view words, int size, Anchor anchor) const {
  gui::Label(rect, words, Caption(size, anchor));
}

// ---- The player guide

void KnowledgeGuide::DrawTopics() {
  DrawTopicList();
  if (topics.empty()) return Write(body, text, 17, Anchor::UpperLeft);
  const QzGuideTopic& shown = *topics[size_t(topic)];
  Write({body.x, 250, body.width, 36}, shown.Title(english), 20);
  DrawTopic(shown);
  if (!shown.npcs.empty()) DrawNpc(shown);
  GuideAction(shown.action);
  Write({282, 640, shown.npcs.empty() ? 742.0f : 516.0f, 44},
        Say("A tárgyikonok csak leírást nyitnak; az útmutató nem ad el, nem használ és nem vásárol tárgyat.",
            "Item icons show descriptions only. The guide never uses, sells or purchases items."),
        12);
}

void KnowledgeGuide::DrawTopicList() {
  const int count = int(topics.size()), pages = QzSystemWindowPolicy::Pages(count, topicsOnPage);
  topicPage = QzSystemWindowPolicy::Page(topicPage, count, topicsOnPage);
  const int first = topicPage * topicsOnPage;
  for (int i = first; i < std::min(count, first + topicsOnPage); ++i)
    if (SystemTab({topicList.x, topicList.y + 59 * float(i - first), topicList.width, 53},
                  topics[size_t(i)]->Title(english), i == topic)) {
      Choose(i);
      break;
    }
  TurnPages(topicPage, pages, topicPager, 64, Phrase("{} / {}", topicPage + 1, pages));
}

void KnowledgeGuide::TurnPages(int& page, int pages, const Rect& row, float width, std::string_view between) {
  const int shown = page;
  if (PagedButton({row.x, row.y, width, row.height}, "‹", shown > 0)) --page;
  Write({row.x + width, row.y, row.width - 2 * width, row.height}, between, 15, Anchor::MiddleCenter);
  if (PagedButton({row.Right() - width, row.y, width, row.height}, "›", shown + 1 < pages)) ++page;
}

// The text has all the room that the topic leaves.
void KnowledgeGuide::DrawTopic(const QzGuideTopic& shown) {
  Rect area = body;
  if (!shown.items.empty() || !shown.npcs.empty())
    area.height = overIcons - area.y;
  else if (!shown.action.empty())
    area.height = overAction - area.y;
  std::string words = text;
  if (item > 0) words += "\n\n" + itemText;
  DrawGuideBody(area, words);
  for (size_t i = 0; i < std::min(shown.items.size(), mostIcons); ++i)
    if (GuideIcon({526 + 49 * float(i), 501, 44, 44}, shown.items[i])) {
      GuideItem(shown.items[i]);
      scroll.y = gui::HeightOf(text + "\n\n", Caption(bodySize, Anchor::UpperLeft), area.width - 30);
    }
  if (item > 0) Write({523, 548, 280, 42}, game.items->ItemName(item), 14);
}

void KnowledgeGuide::DrawNpc(const QzGuideTopic& shown) {
  const int count = int(shown.npcs.size());
  npc = std::min(npc, count - 1);
  const QzGuideNpc& somebody = shown.npcs[size_t(npc)];
  npcs.DrawFigure(somebody, figure, english);
  const std::string name(Say(somebody.nameHu, somebody.nameEn));
  constexpr Rect called{810, 592, 214, 42};
  if (count == 1) {
    Write(called, name, 17, Anchor::MiddleCenter);
  } else if (UiButtonV158(called, name + " ›")) {
    npc = (npc + 1) % count;
    npcs.ReleasePreview();
  }
  npcs.GuideNpcButton267(somebody, {810, 638, 214, 44}, english);
  if (item != 0) return;
  std::string place = somebody.location.value_or("Map1");
  if (!InCapital(game)) {
    place += " · ";
    place += Say("Előbb térj vissza Map1-re.", "Return to Map1 first.");
  }
  Write({523, 548, 280, 42}, place, 13);
}

void KnowledgeGuide::GuideAction(std::string_view action) {
  struct Way {
    std::string_view action, hungarian, english, panel;
  };
  static constexpr Way ways[] = {
      {"teleport", "Teleportpanel", "Teleport panel", "Teleport"},
      {"chains", "Fejlesztési láncok", "Upgrade paths", {}},
      {"pet", "Kispetek", "Pets", "Kispetek"},
      {"quests", "Küldetések", "Quests", "Küldetések"},
      {"uriel", "Uriel próbái", "Uriel trials", "Uriel próbái"},
      {"chronicle", "Kalóz krónika", "Pirate chronicle", "Kalóz krónika"},
  };
  const auto* way = std::ranges::find(ways, action, &Way::action);
  if (way == std::end(ways)) return;
  if (!UiButtonV158({523, 592, 275, 44}, Say(way->hungarian, way->english))) return;
  way->panel.empty() ? ShowUpgrades() : OpenPanel(way->panel);
}

// ---- What a thing is, and where it comes from

void KnowledgeGuide::GuideItem(int64_t wanted) {
  item = wanted;
  if (item > 0) itemText = ItemText();
  scroll = {};
}

std::string KnowledgeGuide::ItemText() const {
  const QzItemState one{.vnum = item, .count = 1};
  return game.items->ItemName(item) + '\n' + game.items->texts->Properties(one) +
         knowledge.GuideSourcesText267(item, english);
}

bool KnowledgeGuide::GuideIcon(const Rect& rect, int64_t shown) const {
  SkinSmallFrame(rect);
  if (game.items->Icon(shown))
    game.items->ItemIcon(shown, {rect.x + 5, rect.y + 5, rect.width - 10, rect.height - 10});
  else
    Write(rect, "?", 18, Anchor::MiddleCenter);
  return UiHitAreaV158(rect, game.items->ItemName(shown));
}

void KnowledgeGuide::DrawGuideBody(const Rect& area, std::string_view words) {
  Description207(area, words, scroll, bodySize);
}
