/*
 * Keeps a picture placed in a window while fingers pull and spread it. PictureFingers compares the
 * fingers with their held positions and turns the difference into Move and ZoomAt, which both end
 * in Clamp.
 */
#include "hud/atlas_viewport.h"

#include <algorithm>
#include <cmath>

#include "engine/base/find.h"

namespace {
constexpr float mostZoom = 8, leastChange = 0.00001f;
constexpr float dragStarts = 6, leastSpan = 5;  // units
}  // namespace

// An 800 by 400 picture in a 400 by 300 window is 400 by 200 at zoom 1.
Vec2 QzAtlasViewport::Size() const {
  return picture * std::min(view.width / picture.x, view.height / picture.y) * zoom;
}

// A picture that is larger than the window leaves no gap, and a smaller one stays in the middle.
void QzAtlasViewport::Clamp() {
  const Vec2 most = glm::max((Size() - Vec2(view.width, view.height)) / 2.0f, Vec2(0));
  pan = glm::clamp(pan, -most, most);
}

Rect QzAtlasViewport::Image() const {
  const Vec2 size = Size(), corner = view.Center() + pan - size / 2.0f;
  return {corner.x, corner.y, size.x, size.y};
}

void QzAtlasViewport::ZoomAt(Vec2 anchor, float factor) {
  const float wanted = std::clamp(zoom * factor, 1.0f, mostZoom);
  // Written as a negation so that a NaN factor also leaves here.
  if (!(std::abs(wanted - zoom) >= leastChange)) return;
  const Vec2 toMiddle = view.Center() + pan - anchor;
  // The way from the anchor to the picture's middle grows with the zoom. Clamp may still shift the
  // result at the edges.
  pan = anchor + toMiddle * (wanted / zoom) - view.Center();
  zoom = wanted;
  Clamp();
}

void QzAtlasViewport::Move(Vec2 way) {
  pan += way;
  Clamp();
}

void PictureFingers::Step(std::span<const Finger> present, const Rect& area, QzAtlasViewport& viewport) {
  std::vector<Finger> now;  // those of `held`
  std::erase_if(held, [&](const Finger& finger) {
    const auto* still = FindIn(present, finger.id, &Finger::id);
    if (still) now.push_back(*still);
    return !still;
  });
  // `now` has the order of `held`. A lone finger's start is kept until it is over 6 units away, so
  // slow pulls add up.
  if (held.size() == 1 && glm::distance(now[0].at, held[0].at) > dragStarts) dragged = true;
  if (held.size() == 1 && dragged) viewport.Move(now[0].at - held[0].at);
  if (held.size() == 2) Spread(now[0].at, now[1].at, viewport);
  if (dragged) held = std::move(now);

  for (const Finger& finger : present) {
    if (!finger.began || !area.Contains(finger.at)) continue;
    // A first finger may tap again; a second one makes it a drag at once.
    dragged = !held.empty();
    held.push_back(finger);
  }
}

void PictureFingers::Spread(Vec2 a, Vec2 b, QzAtlasViewport& viewport) const {
  const Vec2 before = (held[0].at + held[1].at) / 2.0f;
  const float span = glm::distance(held[0].at, held[1].at), wanted = glm::distance(a, b);
  // Fingers closer than 5 units would give wild factors or a division by zero.
  if (std::min(span, wanted) >= leastSpan) viewport.ZoomAt(before, wanted / span);
  viewport.Move((a + b) / 2.0f - before);
}
