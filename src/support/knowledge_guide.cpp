/*
 * Draws the guide panel and keeps what is chosen in it: language, search, topic, person and item.
 * A new search or language goes through Find, which rebuilds the lists, and then through Choose or
 * ReadTopic, which turn the choice into the text that is drawn. The topic is an index into a list
 * that can shrink, so ReadTopic has to follow each rebuilding. Buttons act while they are drawn,
 * so a press changes this state in the middle of a frame, and the order of the drawing calls
 * matters.
 */
#include "support/knowledge_guide.h"

#include <algorithm>
#include <utility>

#include "assets/catalogues.h"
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
#include "ui/ui.h"

namespace {

constexpr int longestQuery = 70;
constexpr size_t mostIcons = 6;
constexpr int firstOffered = 32, lastOffered = 33;  // levels
constexpr double settling = 3;                      // s
constexpr Rect GuideBodyViewport{523, 281, 489, 207};

}  // namespace

PanelRow KnowledgeGuide::Row() {
  return {.names = {panel},
          .draw = [this] { KnowledgeGuideGUI(); },
          .left =
              [this] {
                // Leaving and closing both release the preview, so it doesn't outlast the panel
                // whichever way the player goes.
                npcs.ReleasePreview();
                return true;
              },
          .closed =
              [this] {
                npcs.ReleasePreview();
                return true;
              }};
}

// ---- Who leads here

void KnowledgeGuide::OpenTopic(std::string_view key, std::string_view title) {
  if (!knowledge.EnsureGuide()) return OpenPanel(panel);  // which tells why
  StartAfresh();
  // Titles are compared in the language that StartAfresh has just set, so it must run first. If
  // nothing matches, the first topic stays chosen.
  const auto found = std::ranges::find_if(
      topics, [&](const auto* each) { return each->key == key || each->Title(english) == title; });
  if (found != topics.end()) Choose(int(found - topics.begin()));
  // The list turns to the page with the chosen topic: with five on a page, topic 7 is on page 1,
  // counted from 0.
  topicPages.page = topic / topicPages.onPage;
}

void KnowledgeGuide::OpenUpgrades() {
  // StartAfresh clears the upgrades flag and goes back to the first topic, so it has to come
  // before ShowUpgrades.
  StartAfresh();
  ShowUpgrades();
}

void KnowledgeGuide::OpenItem(int64_t wanted) {
  // Opening resets the item to 0 by way of Choose; the wanted one can only be set afterwards.
  OpenUpgrades();
  GuideItem(wanted);
}

// Taking over the game's language here keeps FollowLanguage quiet at the next drawing. With
// follows still empty it would filter again and throw away the topic or item that the caller
// chooses after this. The query is cleared before FilterGuide, because Find searches with it.
void KnowledgeGuide::StartAfresh() {
  OpenPanel(panel);
  follows = game.language;
  english = InEnglish();
  query.clear();
  upgrades = false;
  FilterGuide();
}

// The next one begins with the first topic, and with the upgrades of their own class.
void KnowledgeGuide::ForgetPlayer() {
  // Zero makes the poll start its wait anew, and an empty follows makes the next drawing filter
  // from the beginning, which also drops the old topic and item.
  guideReadyAt = 0;
  follows.clear();
  query.clear();
  upgrades = false;
  job = -1;
}

void KnowledgeGuide::KnowledgeGuidePoll(const QuietMoment& moment) {
  if (!moment.PlayerTourOwnReadyV165()) return;
  const double now = game.GetEngine().clock.Now();
  // The wait starts at the first poll that finds the character ready: first seen at 100 s, the
  // guide may open from 103 s on.
  if (guideReadyAt == 0) guideReadyAt = now + settling;
  // Both limits belong to the range: levels 32 and 33 get the offer, 31 and 34 don't.
  const int level = game.state->level;
  if (now < guideReadyAt || level < firstOffered || level > lastOffered || !moment.PlayerTourIdleV165())
    return;
  Preferences& preferences = game.GetEngine().preferences;
  const std::string key = "QzGuideSeenV065_" + std::to_string(moment.Owner());
  // The stored mark is asked first, so that the guide isn't loaded for a character who has had it.
  // If the guide can't be read, no mark is set.
  if (preferences.GetInt(key) != 0 || !knowledge.EnsureGuide()) return;
  OpenPanel(panel);
  // The mark is saved as soon as the panel opens, under the character's own key. Closing it unread
  // doesn't bring it back by itself.
  preferences.SetInt(key, 1);
  preferences.Save();
}

// ---- What there is

std::string_view KnowledgeGuide::Say(std::string_view hungarian, std::string_view englishText) const {
  return LL(hungarian, englishText, english);
}

// Starts the view over after a new search or language. The link is dropped because it was chosen
// from the former list, and both lists return to their first page.
void KnowledgeGuide::FilterGuide() {
  Find();
  link = nullptr;
  linkPages.page = topicPages.page = 0;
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
  // An unchanged language costs nothing here. The button in DrawTabs changes only english, not
  // follows, so the reader's own choice lasts until the game's language changes.
  if (follows == game.language) return;
  const bool first = follows.empty();
  follows = game.language;
  english = InEnglish();
  // An empty follows means there is nothing to keep, so everything is filtered afresh. On a later
  // change the topic's place and the item are kept, and only their texts are read again.
  if (first) return FilterGuide();
  Find();
  ReadTopic();
  if (item > 0) ReadItem();
}

// The person, item and scroll position belong to the former topic and are reset with it. ReadTopic
// comes last, as it brings the index into range and fetches the text.
void KnowledgeGuide::Choose(int wanted) {
  topic = wanted;
  npc = 0;
  item = 0;
  scroll = {};
  npcs.ReleasePreview();
  ReadTopic();
}

void KnowledgeGuide::ReadTopic() {
  // With 3 topics an index of 7 becomes 2. The inner max keeps the upper limit at 0 for an empty
  // list, since clamp needs limits in order.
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
        18, Anchor::UpperLeft);
  FollowLanguage();
  // A description may arrive later than the item is chosen. It is read again at each drawing until
  // ReadItem finds it complete.
  if (item > 0 && !itemTold) ReadItem();
  DrawTabs();
  DrawSearch();
  upgrades ? DrawUpgrades() : DrawTopics();
}

bool KnowledgeGuide::DrawChoice(const Rect& rect, std::string_view text, bool chosen) {
  Style style = Theme().button;
  style.size = 16;
  return UiButtonV158(rect, (chosen ? "● " : "") + std::string(text), style);
}

void KnowledgeGuide::DrawTabs() {
  // The topic and its text are left alone, so the reader comes back to the one they had open.
  if (DrawChoice({282, 150, 225, 37}, Say("Játékútmutató", "Player guide"), !upgrades)) {
    upgrades = false;
    link = nullptr;
    scroll = {};
    npcs.ReleasePreview();
  }
  if (DrawChoice({517, 150, 285, 37}, Say("Fejleszthető felszerelés", "Equipment upgrades"), upgrades))
    ShowUpgrades();
  if (!UiButtonV158({812, 150, 212, 37}, Say("Magyar → English", "English → Magyar"))) return;
  // Topics are searched by language, so the list has to be built again; this leads back to the
  // first topic.
  english = !english;
  FilterGuide();
}

void KnowledgeGuide::DrawSearch() {
  constexpr std::string_view field = "guideSearch";
  gui::NameNext(field);
  std::string wanted = gui::TextField({282, 198, 742, 37}, query, longestQuery, Theme().input);
  // Any edit filters at once and returns to the first topic, so the lists always belong to the
  // words in the field.
  if (wanted != query) {
    query = std::move(wanted);
    FilterGuide();
  }
  // The hint lies over the field, so it shows only while that is empty and not being typed in.
  if (query.empty() && gui::FocusedName() != field)
    Write({296, 204, 700, 25}, Say("Keresés a témák vagy tárgynevek között…", "Search topics or item names…"),
          14);
}

void KnowledgeGuide::Write(const Rect& rect, std::string_view words, int size, Anchor anchor) const {
  gui::Label(rect, words, Caption(size, anchor));
}

// ---- The player guide

void KnowledgeGuide::DrawTopics() {
  // The list must come first: a press there changes topic and text, and the lines below then
  // already use the new ones. An empty list has to return before it is indexed.
  DrawTopicList();
  if (topics.empty()) return Write(GuideBodyViewport, text, 18, Anchor::UpperLeft);
  const QzGuideTopic& shown = *topics[size_t(topic)];
  Style heading = Theme().title;
  heading.size = 21;
  heading.wrap = heading.clip = true;
  gui::Label({523, 241, 489, 36}, shown.Title(english), heading);
  DrawTopic(shown);
  if (!shown.npcs.empty()) DrawNpc(shown);
  GuideAction(shown.action);
  // With people in the topic the line ends at 282 + 516 = 798, short of their buttons at 810;
  // otherwise it runs on to 1024.
  Write({282, 640, shown.npcs.empty() ? 742.0f : 516.0f, 44},
        Say("A tárgyikonok csak leírást nyitnak; az útmutató nem ad el, nem használ és nem vásárol tárgyat.",
            "Item icons show descriptions only. The guide never uses, sells or purchases items."),
        12);
}

void KnowledgeGuide::DrawTopicList() {
  // The range leaves out its end. Rows are placed by their position on the page, 59 apart, so the
  // third starts at 249 + 118 = 367.
  const auto [first, end] = topicPages.Of(topics.size());
  for (size_t i = first; i < end; ++i)
    if (DrawChoice({282, 249 + 59 * float(i - first), 224, 53}, topics[i]->Title(english), int(i) == topic)) {
      Choose(int(i));
      break;
    }
  Pager{{282, 561, 64, 36}, {353, 568, 76, 27}, {442, 561, 64, 36}}.Draw(topicPages.page,
                                                                         topicPages.Count(topics.size()));
}

void KnowledgeGuide::DrawTopic(const QzGuideTopic& shown) {
  // The item's words are joined on only for drawing, so that text stays the topic's own and
  // another item can take their place.
  std::string words = text;
  if (item > 0) words += "\n\n" + GuideName(item) + '\n' + itemText;
  DrawGuideBody(words);
  // Six icons are the limit: the sixth starts at 526 + 245 = 771 and ends at 814, left of the
  // figure at 848.
  for (size_t i = 0; i < std::min(shown.items.size(), mostIcons); ++i)
    if (GuideIcon({526 + 49 * float(i), 501, 43, 43}, shown.items[i])) GuideItem(shown.items[i]);
  if (item > 0) Write({523, 548, 280, 45}, GuideName(item), 14);
}

void KnowledgeGuide::DrawNpc(const QzGuideTopic& shown) {
  const int count = int(shown.npcs.size());
  // Needs at least one person, which DrawTopics checks before it calls.
  npc = std::min(npc, count - 1);
  const QzGuideNpc& somebody = shown.npcs[size_t(npc)];
  if (!npcs.DrawFigure(somebody, {848, 492, 164, 102}))
    Write({848, 495, 164, 68},
          Say("Az NPC modellnézete még nem érhető el.", "NPC model preview unavailable."), 14,
          Anchor::UpperLeft);
  const std::string_view name = Say(somebody.nameHu, somebody.nameEn);
  if (UiButtonV158({810, 592, 214, 42}, std::string(name) + (count > 1 ? " ›" : ""))) {
    // Goes round: of three people, the last is followed by the first. The preview belonged to the
    // one before, so it is released.
    npc = (npc + 1) % count;
    npcs.ReleasePreview();
  }
  npcs.GuideNpcButton267(somebody, {810, 638, 214, 44}, english);
  // The place is written where DrawTopic puts the name of a chosen item, so only one of them may
  // show.
  if (item != 0) return;
  std::string place = somebody.location.value_or("Map1");
  if (!InCapital(game)) {
    place += " · ";
    place += Say("Előbb térj vissza Map1-re.", "Return to Map1 first.");
  }
  Write({523, 552, 276, 36}, place, 14);
}

void KnowledgeGuide::GuideAction(std::string_view action) {
  struct Way {
    std::string_view action, hungarian, english, panel;
  };
  // Links a topic's action to a button and the panel it opens. An empty panel name means the
  // upgrades within this panel; an action that isn't in the table gets no button.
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
  if (!UiButtonV158({523, 595, 275, 35}, Say(way->hungarian, way->english))) return;
  way->panel.empty() ? ShowUpgrades() : OpenPanel(way->panel);
}

// ---- What a thing is, and where it comes from

void KnowledgeGuide::GuideItem(int64_t wanted) {
  // Zero takes the item away. The scroll goes back to the top because the text below it changes.
  item = wanted;
  if (item > 0) ReadItem();
  scroll = {};
}

void KnowledgeGuide::ReadItem() {
  const std::string description = game.items->ItemDescription({.vnum = item, .count = 1});
  itemTold = ReviewTextReady193(description);
  // The sources are added even while the description is incomplete. Their text begins with an
  // empty line, so it needs no separator here.
  itemText = description + knowledge.GuideSourcesText267(item, english);
}

std::string KnowledgeGuide::GuideName(int64_t shown) const {
  return game.catalogues->items.contains(shown)
             ? game.items->ItemName(shown)
             : std::string(Say("Tárgyadat még nem érhető el", "Item data unavailable"));
}

bool KnowledgeGuide::GuideIcon(const Rect& rect, int64_t shown) const {
  SkinSmallFrame(rect);
  if (game.items->Icon(shown))
    game.items->ItemIcon(shown, {rect.x + 5, rect.y + 5, rect.width - 10, rect.height - 10});
  else
    Write(rect, "?", 18, Anchor::MiddleCenter);
  // The hit area covers the whole frame, not just the picture, which is set in by 5 on each side:
  // 33 wide in a frame of 43.
  return UiHitAreaV158(rect, game.items->ItemName(shown));
}

void KnowledgeGuide::DrawGuideBody(std::string_view words) {
  Description207(GuideBodyViewport, words, scroll, 18);
}
