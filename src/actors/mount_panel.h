#pragma once
#include <vector>

#include "actors/race_preview.h"
#include "ui/list.h"

class QzMorvGame;
struct PanelRow;
struct QzItemState;

// The panel "Hátasok": the player's seals, what they call, and ways up and down.
class MountPanel {
 public:
  explicit MountPanel(QzMorvGame& game);
  PanelRow Row();
  void ForgetWorld();

 private:
  std::vector<const QzItemState*> Seals() const;
  void MountPanelGUI();
  void DrawSeal(const QzItemState& seal, const Rect& row);
  void DrawPreview();

  QzMorvGame& game;
  ScrollList list;
  RacePreview figure;
  int mountPreviewRace = 0;  // 0: that which the player rides
};
