#pragma once
#include "ui/pager.h"
#include "ui/panels.h"

class QzMorvGame;
struct QzActorSnapshot;

// The panel "Közeli NPC-k": the villagers around, the nearest first. Who is in earshot can be talked to.
class NearbyNpcs {
 public:
  explicit NearbyNpcs(QzMorvGame& game) : game(game) {}

  PanelRow Row();
  void ForgetPlayer() { pages.page = 0; }

 private:
  struct Neighbour {
    float away;  // cm
    const QzActorSnapshot* npc;
  };
  std::vector<Neighbour> Neighbours() const;
  void NearbyGUI();
  void DrawRow(const Neighbour& neighbour, float y);

  QzMorvGame& game;
  Pages pages{6};
};
