#pragma once
#include <string>
#include <string_view>

class QzMorvGame;

struct QzProgressionShortcuts {
  static std::string Count(int points);  // "999+" is the highest
};

// Buttons on the HUD that show how many points there are to spend, and lead to where that is done.
class PointShortcuts {
 public:
  explicit PointShortcuts(QzMorvGame& game) : game(game) {}
  void ProgressionShortcutsGUI() const;

 private:
  bool ProgressionShortcut(std::string_view element, std::string_view caption, std::string_view symbol,
                           int points) const;

  QzMorvGame& game;
};
