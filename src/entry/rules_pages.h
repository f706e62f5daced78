#pragma once
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "entry/game_rules.h"

class QzMorvGame;

// The game's rules, a page for each section. They stand in place of the sign-in until the player has accepted
// them on this device, or puts that off.
class RulesPages {
 public:
  explicit RulesPages(QzMorvGame& game) : game(game) {}

  bool showing237();
  void DrawRules237();
  void ShowRules237();           // again, because the player asks for them
  void Leave();                  // and has read enough
  bool ReadyToLogin237();        // false: they are to be accepted first, and show again
  const QzRules237* Document();  // none: they can't be read

 private:
  void Load237();
  std::string Saved237(std::string_view accepted = "");
  bool Accepted() const { return rules237 && receipt237 == digest237; }
  void Accept();
  void TurnTo(int section);

  void DrawMissing(const Rect& frame);
  void DrawPage(const Rect& frame);
  void DrawAnswers(const Rect& frame);

  QzMorvGame& game;
  bool loaded237 = false;  // or at least tried
  std::optional<QzRules237> rules237;
  std::string digest237, receipt237;
  bool review237 = false, defer237 = false;
  bool rulesWriteError237 = false;  // the phone didn't store the acceptance
  int section237 = 0;
  Vec2 scroll237{0};
};
