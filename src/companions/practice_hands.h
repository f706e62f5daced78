#pragma once
#include <functional>
#include <string_view>

#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "game/game.h"

// Plays the client by touch, and knows what the screen shows. Time passes only with the frames that this
// takes.
class PracticeHands {
 public:
  PracticeHands(Engine& engine, QzMorvGame& game) : engine(engine), game(game), screen(engine) {}

  bool Shows(std::string_view text) const { return screen.Shows(text); }
  void Seconds(double seconds);
  bool Until(const std::function<bool()>& done);  // false: it wasn't within half a minute

  // What these are told to find and don't is a failure that says so.
  Rect PlaceOf(std::string_view text);                  // once it shows; on the canvas
  void Press(std::string_view text);                    // once it can be pressed
  void PressBack();                                     // of the phone
  void Write(std::string_view text);                    // once a text is asked for, and ends it
  void TapOn(std::string_view somebody);                // in the world
  void Hold(std::string_view element, double seconds);  // of the HUD

  // In metres from the village's middle; past what is in the way, unless it is wide.
  void WalkTo(Vec2 place);
  static Vec2 FromMiddle(Vec2 serverPlace);

  Engine& engine;
  QzMorvGame& game;
  GuiProbe screen;
};
