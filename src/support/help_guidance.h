#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "support/help_dialogue.h"

class QzMorvGame;
struct QzGuideNpc;

// Ties the helper's answers to the game: what it knows of the player, who an answer is about, and where it
// leads.
class HelpGuidance {
 public:
  explicit HelpGuidance(QzMorvGame& game) : game(game) {}

  void Prepare();  // reads what answers need, so that the panel needn't
  QzHelpContext272 HelpContext272() const;

  const QzGuideNpc* HelpNpc272(const QzHelpRecord272& record);  // none: nobody whom the guide knows
  std::string HelpNpcLocation272(const QzGuideNpc& npc) const;
  void NextNpc() { ++helpNpc272; }
  void Another();                                           // answer is shown
  void HelpSourceAction272(const QzHelpRecord272& record);  // shows in the game what the answer is about

 private:
  HelpRecord HelpItemSource272(std::string_view question) const;

  QzMorvGame& game;
  std::map<std::string, int64_t> items;  // the first grades, by their normalised names
  std::string itemsLanguage;
  size_t helpNpc272 = 0;  // which of the answer's people is shown
};
