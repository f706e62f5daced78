#pragma once
#include <optional>

class QzMorvGame;

// Casts the player's skills, with all that the server needs to know before.
class SkillCasting {
 public:
  explicit SkillCasting(QzMorvGame& game) : game(game) {}

  void Cast(int skill, bool fromJournal = false);  // the journal is the panel of skills

  // Around any cast: what the server has to know of the ground, and how many casts it has counted.
  // False: it doesn't know. Unless forced, it is told only now and then.
  bool PollSkillTerrain(bool force);
  std::optional<int> ReadSkillCastSerial();  // none: the player reads why
  void PresentAcceptedSkillCast(int skill, int before);

 private:
  void CastOffline(int skill) const;
  bool TellTerrain() const;

  QzMorvGame& game;
  double skillTerrainPollAt = 0;  // s
  bool terrainTold = false;       // the last time
};
