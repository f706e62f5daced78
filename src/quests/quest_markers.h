#pragma once

class QzMorvGame;

// Arrows over those whom a task leads to.
class QuestMarkers {
 public:
  explicit QuestMarkers(QzMorvGame& game) : game(game) {}

  void ReadPreferences();
  void QuestMarkers235() const;

 private:
  void Mark(int64_t npc, float bob) const;

  QzMorvGame& game;
  bool still = false;
};
