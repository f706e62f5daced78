/*
 * Builds the emblems as functions from a point to a signed distance: negative inside, zero on the
 * edge, positive outside. Y grows downwards, so a tip that points up has a negative y. Each emblem
 * joins simple parts with min, intersects them with max and cuts holes through Without. Symmetric
 * ones work on |x|, so that one half describes both. Turned, Resized, Together and Without wrap
 * whole shapes into new ones, and Star makes a shape from its numbers. Nothing is shared or stored
 * between calls.
 */
#include "emblems.h"

#include <cmath>

namespace {

constexpr float pi = 3.14159265f;

// Turns the point against the way the picture is to turn. With 90 degrees, (1, 0) becomes (0, -1):
// the right of the result shows what was at the top, which is a clockwise turn.
Vec2 Rotate(Vec2 p, float degrees) {
  const float a = degrees * pi / 180, s = std::sin(a), c = std::cos(a);
  return {c * p.x + s * p.y, c * p.y - s * p.x};
}

// Between two corners on either side of a middle line, from a width at its start to one at its end.
float Taper(Vec2 p, Vec2 from, Vec2 to, float start, float end) {
  // The point is projected on the middle line and t is held within 0 and 1, so both ends come out
  // round, with radii start and end. The two corners must differ, or the division is by zero.
  const Vec2 along = to - from;
  const float t = std::clamp(glm::dot(p - from, along) / glm::dot(along, along), 0.0f, 1.0f);
  return glm::length(p - from - along * t) - glm::mix(start, end, t);
}

// The half angle is in radians, measured from the right on both sides. Within it the distance is
// that to the ring; beyond it, that to the nearer end, which rounds the ends. Taking |q.y| lets
// one end stand for both.
float Arc(Vec2 p, Vec2 center, float radius, float width, float halfAngle) {  // opens to the left
  const Vec2 q = p - center;
  const float angle = std::abs(std::atan2(q.y, q.x));
  if (angle < halfAngle) return std::abs(glm::length(q) - radius) - width;
  const Vec2 end = radius * Vec2(std::cos(halfAngle), std::sin(halfAngle));
  return glm::length(Vec2(q.x, std::abs(q.y)) - end) - width;
}

}  // namespace

// The lambda captures by value, so the result keeps its own copy of the shape and may outlive the
// argument.
Shape Turned(const Shape& shape, float degrees) {
  return [=](Vec2 p) { return shape(Rotate(p, degrees)); };
}

// The shape's origin lands on center. The point is divided by size and the distance multiplied by
// it again, so that distances stay in the picture's units: a radius of 0.34 at size 0.3 becomes
// 0.102. The size has to be above zero, as a negative one would swap inside and outside.
Shape Resized(const Shape& shape, float size, Vec2 center) {
  return [=](Vec2 p) { return shape((p - center) / size) * size; };
}

Shape Together(std::vector<Shape> shapes) {
  return [shapes = std::move(shapes)](Vec2 p) {
    // Farther than anything in the icon, so an empty list gives a shape with nothing inside.
    float nearest = 9;
    for (const Shape& shape : shapes) nearest = std::min(nearest, shape(p));
    return nearest;
  };
}

// Inside means within the shape and outside the hole; negating the hole's distance swaps its two
// sides.
Shape Without(const Shape& shape, const Shape& hole) {
  return [=](Vec2 p) { return std::max(shape(p), -hole(p)); };
}

float Sword(Vec2 p) {
  // Three limits intersect: the sides, the lower end and the slanted tip at y = -0.8. The factors
  // 0.8 and 0.6 form a unit normal, so the slant is a true distance. It reaches the full half
  // width of 0.11 at about y = -0.65.
  const float blade =
      std::max(std::abs(p.x) - 0.11f, std::max(p.y - 0.32f, std::abs(p.x) * 0.8f - (p.y + 0.8f) * 0.6f));
  const float guard = Line(p, {-0.3f, 0.34f}, {0.3f, 0.34f}, 0.075f);
  return std::min({blade, guard, Line(p, {0, 0.4f}, {0, 0.62f}, 0.07f), Disc(p, {0, 0.72f}, 0.11f)});
}

float Dagger(Vec2 p) {
  // The half width grows by 0.22 for each unit below the tip at y = -0.76, to about 0.21 where the
  // blade ends at 0.18.
  const float blade = std::max(std::abs(p.x) - (p.y + 0.76f) * 0.22f, p.y - 0.18f);
  const float guard = Line(p, {-0.32f, 0.2f}, {0.32f, 0.2f}, 0.075f);
  return std::min({blade, guard, Line(p, {0, 0.3f}, {0, 0.62f}, 0.095f)});
}

float Arrow(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  const float head = std::max(q.x * 0.86f - (p.y + 0.78f) * 0.5f, p.y + 0.32f);
  const float feathers =
      std::min(Line(q, {0, 0.4f}, {0.2f, 0.6f}, 0.055f), Line(q, {0, 0.58f}, {0.2f, 0.78f}, 0.055f));
  return std::min({head, Line(p, {0, -0.4f}, {0, 0.7f}, 0.06f), feathers});
}

float Flame(Vec2 p) {
  const float tongue = Taper(p, {0.02f, 0.22f}, {0.1f, -0.72f}, 0.5f, 0.02f);
  const float side = Taper(p, {-0.24f, 0.25f}, {-0.4f, -0.36f}, 0.3f, 0.02f);
  const float other = Taper(p, {0.28f, 0.25f}, {0.46f, -0.24f}, 0.26f, 0.02f);
  const float inside = Taper(p, {0, 0.4f}, {0.02f, -0.12f}, 0.21f, 0.02f);
  return Without(std::min({tongue, side, other}), inside);
}

float Feather(Vec2 p) {
  // Two discs overlap in a lens, here 0.35 to either side of the middle, with its points at about
  // y = -0.79 and 0.59.
  const float vane = std::max(Disc(p, {-0.5f, -0.1f}, 0.85f), Disc(p, {0.5f, -0.1f}, 0.85f));
  const float cuts = std::min(Line(p, {0.05f, 0.12f}, {0.5f, -0.12f}, 0.03f),
                              Line(p, {-0.05f, -0.1f}, {-0.5f, -0.34f}, 0.03f));
  // The quill is joined after the cutting, so that the slit along the middle can't eat into it.
  return std::min(Without(vane, std::min(cuts, Line(p, {0, -0.5f}, {0, 0.5f}, 0.025f))),
                  Line(p, {0, 0.5f}, {0, 0.8f}, 0.05f));
}

float Bolt(Vec2 p) {
  const float upper = Taper(p, {0.22f, -0.74f}, {-0.2f, 0.02f}, 0.09f, 0.13f);
  const float middle = Line(p, {-0.2f, 0.02f}, {0.22f, -0.04f}, 0.11f);
  return std::min({upper, middle, Taper(p, {0.22f, -0.04f}, {-0.16f, 0.76f}, 0.13f, 0.02f)});
}

float Drop(Vec2 p) { return Taper(p, {0, 0.26f}, {0, -0.72f}, 0.44f, 0.01f); }

float Shield(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  // The disc's center lies left of the middle while q is on the right, so each side is bounded by
  // an arc from across. The two arcs meet in the lower point at about y = 0.79.
  const float lower = Disc(q, {-0.42f, -0.12f}, 1.0f);
  return std::max({lower, q.x - 0.58f, -0.66f - p.y});
}

float Heart(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  // The diagonal limit reaches the middle at y = 0.49 / 0.7071, about 0.69, which is the heart's
  // lower point. The other two limits keep this part below the lobes' centers and within their
  // width.
  const float point = std::max({(q.x + q.y) * 0.7071f - 0.49f, -0.28f - q.y, q.x - 0.62f});
  return std::min(Disc(q, {0.31f, -0.27f}, 0.34f), point);
}

float Skull(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  const float head = std::min(Disc(p, {0, -0.14f}, 0.58f), Box(p, {0, 0.42f}, {0.32f, 0.28f}, 0.08f));
  const float holes = std::min({Disc(q, {0.24f, -0.08f}, 0.17f), Rhombus(p - Vec2(0, 0.2f), {0.08f, 0.13f}),
                                Line(q, {0.11f, 0.5f}, {0.11f, 0.72f}, 0.03f)});
  return Without(head, holes);
}

float Eye(Vec2 p) {
  const float lids = std::max(Disc(p, {0, 0.42f}, 0.86f), Disc(p, {0, -0.42f}, 0.86f));
  // The ring is cut out of the lids, which leaves a dot of radius 0.2 as the pupil.
  return Without(lids, Ring(p, 0.27f, 0.07f));
}

float Cloud(Vec2 p) {
  return std::min({Disc(p, {-0.36f, 0.12f}, 0.32f), Disc(p, {0.02f, -0.14f}, 0.42f),
                   Disc(p, {0.42f, 0.12f}, 0.3f), Box(p, {0.02f, 0.26f}, {0.6f, 0.18f}, 0.16f)});
}

float Moon(Vec2 p) { return Without(Disc(p, {0, 0}, 0.68f), Disc(p, {0.3f, -0.16f}, 0.54f)); }

float Spiral(Vec2 p) {
  // The direction as a fraction of a full turn, from 0 to 1, with its seam at the left.
  const float radius = glm::length(p), turn = std::atan2(p.y, p.x) / (2 * pi) + 0.5f;
  constexpr float step = 0.32f;
  float nearest = 9;
  for (int round = 0; round < 3; ++round) {
    // The line moves outwards by one step in each turn. At the seam, turn 1 of one round and turn
    // 0 of the next give the same radius, so the line goes on unbroken. The limit of 0.72 ends it
    // a quarter into the third round, at the top; below 0.1 the disc in the middle takes over.
    const float at = (turn + static_cast<float>(round)) * step;
    if (at > 0.1f && at < 0.72f) nearest = std::min(nearest, std::abs(radius - at) - 0.04f - 0.06f * at);
  }
  return std::min(nearest, Disc(p, {0, 0}, 0.12f));
}

float Plus(Vec2 p) { return std::min(Box(p, {0, 0}, {0.66f, 0.23f}), Box(p, {0, 0}, {0.23f, 0.66f})); }

float Wings(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  return std::min({Taper(q, {0.12f, 0.3f}, {0.74f, -0.52f}, 0.12f, 0.03f),
                   Taper(q, {0.12f, 0.34f}, {0.76f, -0.08f}, 0.12f, 0.03f),
                   Taper(q, {0.12f, 0.38f}, {0.62f, 0.34f}, 0.12f, 0.03f),
                   Box(p, {0, 0.2f}, {0.1f, 0.42f}, 0.09f)});
}

float Claws(Vec2 p) {
  float nearest = 9;
  for (const float x : {-0.44f, 0.0f, 0.44f})
    nearest = std::min(nearest, std::max(Disc(p, {x - 0.62f, 0}, 0.92f), -Disc(p, {x - 0.86f, 0}, 0.98f)));
  return std::max(nearest, std::abs(p.y) - 0.72f);
}

float Chevrons(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  float nearest = 9;
  for (const float y : {-0.62f, -0.14f, 0.34f})
    nearest = std::min(nearest, Line(q, {0, y}, {0.5f, y + 0.34f}, 0.11f));
  return nearest;
}

float Comet(Vec2 p) {
  return std::min({Disc(p, {0.28f, -0.28f}, 0.32f), Taper(p, {0.2f, -0.36f}, {-0.66f, 0.3f}, 0.2f, 0.02f),
                   Taper(p, {0.34f, -0.2f}, {-0.3f, 0.68f}, 0.2f, 0.02f),
                   Taper(p, {0.28f, -0.28f}, {-0.6f, 0.62f}, 0.22f, 0.02f)});
}

float Waves(Vec2 p) {
  float nearest = Disc(p, {-0.58f, 0}, 0.15f);
  for (const float radius : {0.42f, 0.78f, 1.14f})
    nearest = std::min(nearest, Arc(p, {-0.58f, 0}, radius, 0.085f, 0.72f));
  return nearest;
}

float Talisman(Vec2 p) {
  const float paper = Box(p, {0, 0}, {0.4f, 0.74f}, 0.05f);
  const float signs =
      std::min({Ring(p - Vec2(0, -0.3f), 0.17f, 0.045f), Line(p, {-0.2f, 0.12f}, {0.2f, 0.12f}, 0.045f),
                Line(p, {0, 0.02f}, {0, 0.54f}, 0.045f), Line(p, {-0.18f, 0.36f}, {0.18f, 0.36f}, 0.045f)});
  return Without(paper, signs);
}

Shape Star(int points, float inner) {
  return [=](Vec2 p) {
    const float part = 2 * pi / static_cast<float>(points);
    // Folds all directions into half of one point's sector. With 5 points a sector has 72 degrees,
    // so the angle runs from 0 at a tip to 36 at a dent.
    const float angle = std::abs(std::remainder(std::atan2(p.x, -p.y), part));  // 0 at a point
    const Vec2 q = glm::length(p) * Vec2(std::sin(angle), std::cos(angle));
    const Vec2 tip{0, 0.76f}, dent = inner * Vec2(std::sin(part / 2), std::cos(part / 2));
    const Vec2 edge = glm::normalize(dent - tip), out{-edge.y, edge.x};
    // The distance to the straight line from tip to dent. The perpendicular may face either way,
    // so its sign is chosen by the star's center, which has to come out negative.
    return glm::dot(q - tip, out) * (glm::dot(-tip, out) < 0 ? 1.0f : -1.0f);
  };
}
