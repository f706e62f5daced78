#pragma once
#include <optional>
#include <string>

#include "engine/base/math.h"

class QzMorvGame;
struct PanelRow;

// The panel in which players pull the HUD's elements where they want them, and say how large and how faint
// each one is. The HUD stays in view behind it.
class LayoutEditor {
 public:
  explicit LayoutEditor(QzMorvGame& game) : game(game) {}
  PanelRow Row();

 private:
  void LayoutEditorGUI();
  void OutlineElements() const;
  void FollowFinger();
  void Grab(Vec2 point);
  void DrawWindow();
  void Keep() const;
  void AskForReset() const;
  void EditSize() const;
  void EditFade() const;

  QzMorvGame& game;
  std::string layoutSelected = "attack";
  std::optional<Vec2> layoutGrab;  // from the element's corner to the finger that pulls it
};
