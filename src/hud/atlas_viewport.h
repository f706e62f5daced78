#pragma once
#include <span>
#include <vector>

#include "engine/base/math.h"

// A picture that the player moves and enlarges in a window.
class QzAtlasViewport {
 public:
  explicit QzAtlasViewport(const Rect& view) : view(view) {}

  void SetPicture(Vec2 pixels) { picture = pixels; }
  float Zoom() const { return zoom; }  // 1: all of it has room
  Rect Image() const;                  // where the picture lies; part of it may be outside

  void ZoomAt(Vec2 anchor, float factor);  // what lies there stays there
  void Move(Vec2 way);
  void Reset() { zoom = 1, pan = {0, 0}; }

 private:
  void Clamp();
  Vec2 Size() const;

  const Rect view;
  Vec2 picture{1, 1};
  float zoom = 1;
  Vec2 pan{0};  // from the window's middle to the picture's
};

// One finger pulls a picture, two spread it, too. Only those that went down on it take part.
class PictureFingers {
 public:
  struct Finger {
    int id;
    Vec2 at;
    bool began;
  };

  void Step(std::span<const Finger> present, const Rect& area, QzAtlasViewport& viewport);
  bool Dragged() const { return dragged; }  // those that are down, or were last, so they don't tap
  void LetGo() { held.clear(); }

 private:
  void Spread(Vec2 a, Vec2 b, QzAtlasViewport& viewport) const;

  std::vector<Finger> held;  // where they were, or while they may still tap, where they went down
  bool dragged = false;
};
