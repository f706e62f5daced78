#pragma once
#include <array>

#include "hud/vital_reading.h"
#include "ui/panels.h"

class QzMorvGame;

// The own character's health, mana and stamina: beside the stick, and in a panel with the exact values.
class Vitals {
 public:
  explicit Vitals(QzMorvGame& game) : game(game) {}

  void PaintVitals247();
  void ShopShortcut236() const;
  PanelRow Sheet();

 private:
  Rect VitalBounds247() const;
  void ReadVitals236();
  void DrawMeter(const Rect& card, size_t meter) const;
  void Sheet247();
  void DrawCard(const Rect& card, size_t meter) const;
  void DrawHint(const Rect& frame) const;
  void ToggleValues249() const;
  bool ValuePercent249() const;  // the player reads percents rather than values

  QzMorvGame& game;
  std::array<QzVitals236::Reading, 3> meter236;  // in the order of `Meter`
};
