#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "development/skill_answer.h"
#include "development/skill_rules.h"
#include "game/server_request.h"

class QzMorvGame;
struct QzItemState;
struct QzSkill;

// Raises the player's skills: with points, and by reading. Each request is built on what the server says at
// that moment, and nothing more is asked for until it has answered, or too long was silent. The player is
// told what became of what they read.
class SkillGrowth {
 public:
  explicit SkillGrowth(QzMorvGame& game) : game(game) {}

  bool CanRequest(const QzSkill& skill) const;
  bool CanRead(const QzSkill& skill, ReadFrom source) const;
  bool Waits() const { return request.Waiting(); }
  bool MayRead(const QzSkill& skill) const;             // the server has spoken since the last time
  bool HasJustRead() const;                             // too soon for more
  std::string_view Reason(const QzSkill& skill) const;  // how it can be raised, or why not

  int skillReadConfirm = 0;  // the skill whose reading the player asked for, and has to confirm; 0: none

  // True once the server was asked.
  bool DevelopSkill(int skill, bool read);                    // once, or else with a point
  bool SendReader207(int skill, ReadFrom source, bool once);  // else as long as there is something to read
  bool ReadPassive(const QzSkill& skill, const QzItemState& book);

  void Poll();  // each frame in the world
  void ForgetWorld();

 private:
  bool Idle() const;
  std::string Revision() const;  // of all that tells what came of reading
  void Refresh();
  const QzSkill* Newest(int skill);  // none: the server isn't ready for it
  bool Ask(std::string_view action, const QzSkill& skill, const std::vector<int32_t>& more = {});
  void Await(const QzSkill& skill, bool point = false);
  void ObserveAnswer();

  QzMorvGame& game;
  ServerRequest request;
  SkillAnswer answer;                                               // to it
  bool spendsPoint = false;                                         // it does; else something is read
  double nextSkillDevelopmentPoll = 0, nextSkillJournalAction = 0;  // s
};
