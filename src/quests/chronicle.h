#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "actors/item_try_on.h"
#include "quests/chronicle_layout.h"
#include "session/systems_document.h"

class Journals;
struct PanelRow;

// The panel "Kalóz krónika": a week of tasks, each with a free reward and one for premium.
class PirateChronicle {
 public:
  PirateChronicle(QzMorvGame& game, Journals& journals);
  PanelRow Row();
  void ForgetWorld();
  void ReleasePreview() { figure.Release(); }

  static std::vector<QzJournalReward> Rewards(const QzJournalGift& gift, int day, bool premium);

 private:
  const QzJournalGift& Told() const;
  const QzJournalReward* CurrentChronicleReward223() const;  // none: it was another campaign's
  void SelectChronicleReward223(const QzJournalReward& reward);
  std::string ChronicleRewardName223(const QzJournalReward& reward) const;

  void ChronicleFull223();
  bool DrawHeader(const QzChronicleLayout223& layout);  // false: the panel was left
  void DrawCard(int day, bool premium, const Rect& card);
  void DrawRewards(const std::vector<QzJournalReward>& rewards, const Rect& view, Vec2& scroll);
  void DrawTask(int day, const Rect& card) const;
  void Claim(int day, bool premium, const std::vector<QzJournalReward>& rewards);
  void DrawDetail(const Rect& area);
  std::string Description(const QzJournalReward& reward) const;
  void ChronicleFooter223(const QzChronicleLayout223& layout);

  QzMorvGame& game;
  Journals& journals;
  ItemTryOn figure;
  int chronicleDay = 0;  // the page with it is shown
  std::optional<QzJournalReward> selected;
  int selectedCampaign = -1;
  Vec2 detailScroll{0};
  std::map<std::pair<int, bool>, Vec2> rewardScrolls;  // by day and row
};
