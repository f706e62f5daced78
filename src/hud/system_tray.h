#pragma once
#include "engine/base/math.h"
#include "ui/pager.h"

class QzMorvGame;
struct OverlayRow;

// A rail with the game's systems, behind a tab at the left edge.
class SystemTray {
 public:
  explicit SystemTray(QzMorvGame& game) : game(game) {}

  OverlayRow Row();
  Rect Rail() const;  // where it lies while it is open

  bool systemTrayOpen = false;

 private:
  Rect Aside(Rect usual) const;  // of what it holds, with the rail
  void SystemTrayGUI();
  void DrawRail();
  void DrawSystem(int index);

  QzMorvGame& game;
  Pages systemTrayPage{3};
};
