#pragma once

class QzMorvGame;

// A rail with the game's systems, behind a tab at the left edge.
class SystemTray {
 public:
  explicit SystemTray(QzMorvGame& game) : game(game) {}

  void SystemTrayGUI();

  bool systemTrayOpen = false;

 private:
  void DrawRail();
  void DrawSystem(int index);

  QzMorvGame& game;
  int systemTrayPage = 0;
};
