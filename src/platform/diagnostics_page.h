#pragma once
#include <string>

#include "engine/base/math.h"
#include "ui/panels.h"

class QzMorvGame;

// Tells players what their phone does with the game, so that they can pass it on themselves.
class DiagnosticsPage {
 public:
  explicit DiagnosticsPage(QzMorvGame& game) : game(game) {}
  PanelRow Row();

 private:
  void MobileDiagnosticsGUI();
  std::string CaptureMobileDiagnostic() const;

  QzMorvGame& game;
  std::string mobileDiagnostic;  // the newest report; empty: there was none yet
  Vec2 diagnosticScroll{0};
  bool diagnosticCopied = false;
};
