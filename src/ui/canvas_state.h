#pragma once
#include <functional>
#include <vector>

#include "ui/canvas.h"

// Keeps the canvas steady while the on-screen keyboard takes height away from the screen.
class QzDisplayPolicyV139 {
 public:
  QzCanvasLayout::Frame Observe(Vec2 screen, const Rect& safe, bool keyboard, double now);

 private:
  bool known = false;
  float width = 0, height = 0;
  Rect safe;
  double releaseAfter = 0;  // s; so long it holds after the keyboard was last seen
};

// A finger that was down while the screen changed no longer points at what it pointed at.
class QzCanvasGestureEpoch {
 public:
  bool Observe(const QzCanvasLayout::Frame& frame, bool pointer, bool released, double now);  // it changed
  bool Blocks(double now) const { return waitRelease || now < blockedUntil; }

 private:
  bool initialized = false;
  bool waitRelease = false;  // until the pointer is up
  double blockedUntil = 0;
  QzCanvasLayout::Frame previous;
};

struct CanvasState {
  QzDisplayPolicyV139 displayPolicyV139;
  QzCanvasGestureEpoch gestureEpoch;
  QzCanvasLayout::Frame cachedCanvas;
  int canvasFrameNumber = -1;                        // for which that was measured
  bool canvasClearHotControl = false;                // in the next pass
  std::vector<std::function<void()>> whenItChanges;  // features let go of what they drag
};
