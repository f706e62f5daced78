#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"

// A tap on an entry of a list: it counts when the finger goes up on the button that it went down on,
// without having moved, and nothing else has come onto the screen meanwhile.
class QzBrowseTap245 {
 public:
  void Reset();
  bool Owns(int finger, int control, std::string_view context) const;
  void Down(int finger, int control, std::string_view context, Vec2 point, bool enabled);
  void Move(Vec2 point);
  bool Up(int finger, int control, std::string_view context, Vec2 point, bool inside, bool enabled,
          bool cancelled);

  // The tap that counted: so that it does so once, and only in its frame.
  struct Release {
    int frame = -1;
    int control = 0;
    std::string context;
  } release;

 private:
  int finger = -1;  // -1: none
  int id = 0;       // of the button
  std::string context;
  Vec2 start{0};  // canvas units
  bool moved = false;
};

void BrowsePoll245();  // each frame
