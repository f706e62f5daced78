#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/gui/gui_record.h"

class Engine;

// For tests: sees what the last repaint showed, and does what a player does, with real touches and
// keys. Each action lets as many frames pass as it takes. Points are in canvas units.
//
//   GuiProbe screen(engine);
//   engine.Frame();
//   screen.Press("Kilépés");
//   EXPECT_TRUE(screen.Shows("Biztosan?"));
class GuiProbe {
 public:
  explicit GuiProbe(Engine& engine);

  const std::vector<GuiItem>& Items() const;  // in the order of drawing
  std::vector<std::string> Texts() const;     // that can be seen, at least in part
  bool Shows(std::string_view text) const;

  // None: it can't be seen. A control is found by its own text, or by a text that lies on it.
  const GuiItem* FindText(std::string_view text) const;
  const GuiItem* FindControl(std::string_view text) const;

  void Press(std::string_view text);              // taps that control; a failure when there is none
  void Tap(Vec2 point);                           // once what lies there has been seen for long enough
  void Drag(Vec2 from, Vec2 to, int frames = 4);  // and lifts the finger; a quick one lets a list glide on
  void Type(std::string_view text);

  Vec2 ToScreen(Vec2 point) const;  // pixels from the bottom left

 private:
  Engine& engine;
  const GuiRecord& record;
};
