#pragma once
#include <optional>

class QzMorvGame;

// Three fingers that rest on the world open the settings, whatever has become of the button.
class ThreeFingers {
 public:
  explicit ThreeFingers(QzMorvGame& game) : game(game) {}
  void Poll();

 private:
  bool Rest() const;

  QzMorvGame& game;
  std::optional<double> escapeHoldAt;  // s; since when they do
};
