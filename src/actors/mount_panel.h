#pragma once
#include <vector>

#include "actors/race_preview.h"
#include "ui/confirmation.h"
#include "ui/list.h"

class QzMorvGame;
struct PanelRow;
struct QzItemState;

// The panel "Hátasok": the player's seals, what they call, and ways up and down.
class MountPanel {
 public:
  explicit MountPanel(QzMorvGame& game);
  PanelRow Row();
  void ForgetWorld() { figure.Release(); }

 private:
  std::vector<const QzItemState*> Seals() const;
  void MountPanelGUI();
  void DrawSeal(const QzItemState& seal, const Rect& row);
  void DrawPreview();

  QzMorvGame& game;
  ScrollList list;
  RacePreview figure;
  Reading reading;  // of what the seals do
};
