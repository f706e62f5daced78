#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "ui/panels.h"

// What lies over other things, the topmost first. A finger belongs to the first that it goes down on.
enum class Overlay {
  Dialog,  // under these two no other button can be seen
  Invitation,
  Tour,
  Notice,
  Quest,
  PanelList,  // that the open panel shows over itself
  Panel,      // the open one; what stands below belongs to the HUD
  Envelopes,
  Tray,
  Farming,
  None  // the HUD itself, and the world
};

// Its room tells of it in `Room::Overlays`, and does nothing else to keep fingers from what lies below.
struct OverlayRow {
  Overlay place;
  std::function<bool()> there;               // it shows now
  std::function<bool(Vec2 point)> covers{};  // on the canvas; none: all of the screen
  std::function<void()> draw{};
  bool holdsPlayer = false;                // who neither walks nor opens anything meanwhile
  std::function<std::string()> context{};  // its page: a swipe from one doesn't go on in another
  std::function<std::optional<SwipeSurface>(Vec2 point)> swipe{};
  std::function<void()> back{};  // the phone's Back button, which then does nothing else
};

class Overlays {
 public:
  void Add(OverlayRow row);
  void Poll(double now);  // each frame
  void BeginPass();       // of the interface

  // Something lies there over what is being drawn, or else over the HUD. What has just gone still counts: a
  // finger that comes now was meant for it.
  bool Covered(Vec2 point) const { return Covered(point, drawn); }
  bool Covered(Vec2 point, Overlay what) const { return TopAt(point) < what; }
  bool AllCovered() const;          // by something that is there now
  bool TappedOn(Vec2 point) const;  // something has just gone there, and the player still taps where it was
  // What each button asks for, as it was when this pass began:
  bool PointerCovered() const { return overPointer < drawn; }
  bool Held() const { return overAll < drawn; }  // all is covered
  bool Hides() const { return Held() && overAll <= Overlay::Invitation; }
  bool HoldPlayer() const;
  const OverlayRow* At(Vec2 point) const;  // the topmost; none: nothing lies there
  std::string Context() const;             // of the topmost that has one
  bool Back() const;                       // false: none of them takes it
  void Draw(bool overPanels) const;

  bool off = false;  // they take no finger: outside the world, and from the dead, who only rise

 private:
  friend class DrawnOverlay;
  struct Row : OverlayRow {
    bool wasThere = false;
    double gone = -1;  // s; when it went, last. It takes fingers for a moment more
  };
  bool There(const Row& row) const { return !off && row.there(); }
  Overlay TopAt(Vec2 point) const;  // or what was there just now
  Overlay TopOverAll() const;

  std::vector<Row> rows;  // the topmost first
  Overlay drawn = Overlay::None, overPointer = Overlay::None, overAll = Overlay::None;
  double now = 0;
};

// While it lives, that overlay is drawn: its own buttons can be pressed.
class DrawnOverlay {
 public:
  explicit DrawnOverlay(Overlay place);
  ~DrawnOverlay();
  DrawnOverlay(const DrawnOverlay&) = delete;
  DrawnOverlay& operator=(const DrawnOverlay&) = delete;

 private:
  Overlay before;
};
