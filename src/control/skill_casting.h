#pragma once
#include <functional>
#include <optional>

class QzMorvGame;

// Casts the player's skills, with all that the server needs to know before.
class SkillCasting {
 public:
  explicit SkillCasting(QzMorvGame& game) : game(game) {}

  void Cast(int skill, bool fromJournal = false);  // the journal is the panel of skills

  // Tells the server the ground, unless forced only now and then. False: it didn't take that.
  bool PollSkillTerrain(bool force);
  bool TerrainReady(int skill);  // it knows it now, or the skill doesn't need it
  // `request` asks the server in its own way. False: it refused, and the player isn't told yet.
  bool Ask(int skill, const std::function<bool()>& request);
  void PresentLateCast();  // with each document
  void ForgetWorld() { unanswered.reset(); }

 private:
  std::optional<int> ReadSkillCastSerial();  // how many casts it has counted; none: the player reads why
  void PresentAcceptedSkillCast(int skill, int before);
  void Present(int skill, int before) const;
  void CastOffline(int skill) const;
  bool TellTerrain() const;

  QzMorvGame& game;
  double skillTerrainPollAt = 0;  // s

  struct Request {
    int skill, before;
  };
  std::optional<Request> unanswered;  // the newest one, which the server hasn't counted yet
};
