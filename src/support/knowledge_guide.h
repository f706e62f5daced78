#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/gui/style.h"
#include "ui/pager.h"
#include "ui/panels.h"

class GuideNpcs;
class Knowledge;
class QuietMoment;
class QzMorvGame;
struct QzGuideLink;
struct QzGuideTopic;
struct QzMobileGuideData;

// The panel "Tudástár": topics to read, with who and what belongs to them, and what equipment can become. It
// only shows, and leads to others.
class KnowledgeGuide {
 public:
  static constexpr std::string_view panel = "Tudástár";

  KnowledgeGuide(QzMorvGame& game, Knowledge& knowledge, GuideNpcs& npcs)
      : game(game), knowledge(knowledge), npcs(npcs) {}

  PanelRow Row();
  void OpenTopic(std::string_view key, std::string_view title = {});  // or by its title, as it is read
  void OpenUpgrades();
  void OpenItem(int64_t item);  // what it is, and where it comes from
  void ForgetPlayer();
  // Each frame. Who has come far enough for it gets to see the guide once, in a quiet moment.
  void KnowledgeGuidePoll(const QuietMoment& moment);

 private:
  void StartAfresh();
  void FollowLanguage();
  void FilterGuide();  // and the first topic is chosen
  void Find();
  std::string_view Say(std::string_view hungarian, std::string_view english) const;  // as the guide is read
  void Write(const Rect& rect, std::string_view text, int size, Anchor anchor = Anchor::MiddleLeft) const;

  void KnowledgeGuideGUI();
  void DrawTabs();
  void DrawSearch();
  static bool DrawChoice(const Rect& rect, std::string_view text, bool chosen);

  // The player guide
  void Choose(int wanted);
  void ReadTopic();
  void DrawTopics();
  void DrawTopicList();
  void DrawTopic(const QzGuideTopic& shown);
  void DrawNpc(const QzGuideTopic& shown);
  void GuideAction(std::string_view action);

  // Equipment upgrades
  void ShowUpgrades();
  void FindUpgrades(const QzMobileGuideData& guide);
  void DrawUpgrades();
  void DrawKinds();
  void GuideRoutesGUI();
  void DrawLink(const QzGuideLink& shown, float top);
  void GuideRouteDetail();
  void GuideItemDetails();

  // An item
  void GuideItem(int64_t wanted);
  void ReadItem();
  std::string GuideName(int64_t shown) const;
  bool GuideIcon(const Rect& rect, int64_t shown) const;  // true: it is pressed
  void DrawGuideBody(std::string_view words);

  QzMorvGame& game;
  Knowledge& knowledge;
  GuideNpcs& npcs;

  double guideReadyAt = 0;  // s; not before; 0: the player has just come

  std::string follows;  // the game's language, which the guide takes over whenever that changes
  bool english = false;
  std::string query;
  std::vector<const QzGuideTopic*> topics;
  std::vector<const QzGuideLink*> links;

  bool upgrades = false;  // they are shown, and no topic
  int topic = 0, npc = 0;
  Pages topicPages{5};
  std::string text;  // of the chosen topic
  int job = -1;      // 0..3; at first the player's own
  int kind = 0;
  Pages linkPages{4};
  const QzGuideLink* link = nullptr;  // whose details are shown
  int64_t item = 0;                   // the same; 0: none
  std::string itemText;
  bool itemTold = false;  // its description isn't on its way any more
  Vec2 scroll{0};
};
