#pragma once
#include <set>
#include <span>

// Two fingers that bring the camera nearer or send it away. Only touches that began on the open world take
// part, and after a pinch the next one waits until all its fingers are up.
class QzPinchZoom {
 public:
  struct Touch {
    int id = -1;
    float x = 0, y = 0;  // pixels
    bool began = false, ended = false;
    bool eligible = false;  // it is on the open world
  };

  float Step(std::span<const Touch> touches, float distance);  // gives the new distance, m
  bool Owns(int id) const { return consumed.contains(id) || owned.contains(id); }
  bool BlocksClick() const { return !consumed.empty() || !owned.empty(); }
  void Reset() { *this = {}; }

 private:
  void Look(std::span<const Touch> touches);
  void Begin();
  float Span(std::span<const Touch> touches) const;

  std::set<int> candidates, owned;
  std::set<int> consumed;  // also those that were lifted in this frame
  std::set<int> seen;
  int first = -1, second = -1;  // -1: no pinch
  float span = 0;               // pixels between the two; 0: not known
};
