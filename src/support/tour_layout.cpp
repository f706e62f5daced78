/*
 * Finds the lit area around a target and a place for the card next to it. Focus widens the target
 * and Clamp keeps it on the canvas; Card then weighs eight places against that focus by Overlap
 * and distance.
 */
#include "support/tour_layout.h"

#include <algorithm>

namespace {
constexpr float around = 12, edge = 16, same = 0.001f;
}

Rect QzPlayerTourLayoutV165::Clamp(const Rect& r, const Rect& area) {
  const float width = std::clamp(r.width, 1.0f, std::max(1.0f, area.width)),
              height = std::clamp(r.height, 1.0f, std::max(1.0f, area.height));
  // The outer max wins, so a box as large as the area starts at its left and top edge.
  return {std::max(area.x, std::min(r.x, area.Right() - width)),
          std::max(area.y, std::min(r.y, area.Bottom() - height)), width, height};
}

Rect QzPlayerTourLayoutV165::Focus(const Rect& target, const Rect& full) {
  return Clamp({target.x - around, target.y - around, target.width + 2 * around, target.height + 2 * around},
               full);
}

float QzPlayerTourLayoutV165::Overlap(const Rect& a, const Rect& b) {
  const float width = std::min(a.Right(), b.Right()) - std::max(a.x, b.x),
              height = std::min(a.Bottom(), b.Bottom()) - std::max(a.y, b.y);
  return std::max(0.0f, width) * std::max(0.0f, height);
}

float QzPlayerTourLayoutV165::RoundedDistance(Vec2 point, Vec2 half, float radius) {
  // With half {50, 30} and radius 10, the point {50, 0} gives q = {10, -20}, and 0 + 10 - 10 = 0:
  // it lies on the edge.
  const Vec2 q = glm::abs(point) - half + radius;
  return std::min(std::max(q.x, q.y), 0.0f) + glm::length(glm::max(q, Vec2(0))) - radius;
}

Rect QzPlayerTourLayoutV165::Card(const Rect& focus, const Rect& safe, Vec2 largest, float gap) {
  const Rect area{safe.x + edge, safe.y + edge, safe.width - 2 * edge, safe.height - 2 * edge};
  const float w = std::min(largest.x, area.width), h = std::min(largest.y, area.height);
  const Vec2 center = focus.Center();
  const float x = center.x - w / 2, y = center.y - h / 2, right = area.Right() - w, low = area.Bottom() - h;
  const Vec2 corners[] = {
      {focus.Right() + gap, y}, {focus.x - w - gap, y}, {x, focus.y - h - gap}, {x, focus.Bottom() + gap},
      {area.x, area.y},         {right, area.y},        {area.x, low},          {right, low}};
  Rect best;
  float hidden = INFINITY, away = INFINITY;
  for (const Vec2& corner : corners) {
    // Clamping can push a place back over the focus, so what it hides is measured afterwards.
    const Rect card = Clamp({corner.x, corner.y, w, h}, area);
    const float hides = Overlap(card, focus), distance = glm::distance(card.Center(), center);
    // Areas within `same` count as equal, and then only a nearer card wins. The first place always
    // passes, as both bests start at infinity.
    if (hides > hidden + same || (hides > hidden - same && distance >= away)) continue;
    best = card;
    hidden = hides;
    away = distance;
  }
  return best;
}
