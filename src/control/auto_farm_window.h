#pragma once
#include <string>

#include "ui/overlays.h"

class QzMorvGame;

// The small window of automatic farming under the minimap.
class AutoFarmWindow {
 public:
  explicit AutoFarmWindow(QzMorvGame& game) : game(game) {}

  Rect AutoFarmBounds() const;
  PanelRow Row();  // opens the window instead
  OverlayRow Window();
  void ForgetPlayer();

 private:
  void PcAutoFarmHUD();
  void DrawOpen(const Rect& bounds);
  bool FlatButton(const Rect& rect, std::string_view text, bool enabled = true) const;

  QzMorvGame& game;
  static constexpr std::string_view usualGoal = "100";
  std::string farmGoal{usualGoal};  // as it is typed
  bool farmCollapsed = true;
};
