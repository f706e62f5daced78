#pragma once
#include <string>

#include "ui/safe_area.h"

class QzMorvGame;

// The phone's screen: full, in landscape, with edges that can't be used and a keyboard that comes and goes.
class DeviceScreen {
 public:
  explicit DeviceScreen(QzMorvGame& game) : game(game) {}

  void ConfigureMobileScreen();
  void PollAndroidInsets();
  void ScreenHasChanged() { nextAndroidInsets = 0; }
  Rect SurfaceTouch249() const;
  bool KeyboardShown() const { return androidInsets.imeVisible; }

 private:
  void Edges249Poll();

  QzMorvGame& game;
  QzAndroidInsets androidInsets;      // the keyboard
  std::string previousAndroidInsets;  // the text that it was read from
  QzAndroidInsets edges249;
  std::string rawEdges249;
  double nextAndroidInsets = 0;  // s
};
