#pragma once
#include <string_view>

class QzMorvGame;

// The bar at the lower edge, and the buttons that open panels.
class HudButtons {
 public:
  explicit HudButtons(QzMorvGame& game) : game(game) {}

  void PcBottomBarGUI() const;
  void ShortcutsGUI() const;

  // An element with a picture, a sprite or at least a caption; true when it is pressed.
  bool PcHudButton(std::string_view element, std::string_view icon, std::string_view caption = {},
                   int size = 22) const;

 private:
  void SpecialBagButtonV182() const;

  QzMorvGame& game;
};
