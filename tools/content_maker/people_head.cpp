/*
 * Makes the head: a skull with the relief of a face, its paint, the ears and the neck. HeadShape
 * returns a function from the lattice to places in space; AddHead gives it to the surface, and
 * hair and beards can be laid on the same form. Face works out the colour of a single spot by
 * laying thin layers over the skin, where the later ones cover the earlier. Relief and paint both
 * go by `eyePlace`, so the sockets and the painted eyes move together.
 */
#include <glm/gtc/constants.hpp>

#include "people_body.h"
#include "people_paint.h"

// Heads and faces. Places are from the middle of the head, m.

namespace {

constexpr float size = headSize;
constexpr Vec2 eyePlace{0.0335f, -0.002f};

// 1 at the middle, about 0.37 at `width` from it, and soon next to nothing. The width must not be
// 0.
float Bump(float from, float width) { return std::exp(-from * from / (width * width)); }

// What of a face is painted, one layer over the other.
class Face {
 public:
  // The work is done here, and Get just hands over the result. The order counts: the eye has to
  // cover the shade of its socket. `aside` is the distance from the middle line, so one spot in
  // the code paints both halves of the face.
  Face(const Looks& looks, Vec3 from)
      : looks(looks), x(from.x), y(from.y), aside(std::abs(from.x)), color(looks.skin) {
    TakeBlood();
    TakeEye();
    TakeBrow();
    TakeMouth();
  }
  Color Get() const { return color; }

 private:
  // Clamping lets callers multiply strengths freely without overshooting the colour.
  void Lay(const Color& over, float much) { color = Lerp(color, over, std::clamp(much, 0.f, 1.f)); }

  void TakeBlood() {
    const Color blood{0.88f, 0.46f, 0.38f};
    Lay(blood, (looks.woman ? 0.30f : 0.18f) * Spotted({aside - 0.044f, y + 0.030f}, {0.022f, 0.014f}, 1.9f));
    Lay(blood, 0.12f * Spotted({x, y + 0.036f}, {0.014f, 0.012f}, 1.4f));
    Lay(shadow, 0.55f * Spotted({aside - 0.0065f, y + 0.0475f}, {0.0070f, 0.0040f}, 1));  // nostrils
    Lay(shadow, 0.18f * Spotted({aside - 0.013f, y + 0.022f}, {0.005f, 0.026f}, 1.6f));   // beside the nose
    Lay(shadow, 0.25f * Spotted({x, y + 0.084f}, {0.014f, 0.004f}, 1.6f));                // under the lip
    // The socket's shade, which the white of the eye then partly covers.
    Lay(shadow, 0.42f * Spotted({aside - eyePlace.x, y - 0.012f}, {0.023f, 0.012f}, 1.2f));
  }

  // White, an iris with a light from above, and lashes.
  void TakeEye() {
    // Measured from the middle of the eye, and tilted: 20 mm further out, the eye lies 1.4 mm
    // higher.
    const Vec2 eye{aside - eyePlace.x, y - eyePlace.y - 0.07f * (aside - eyePlace.x)};
    const float round = looks.woman ? 0.0150f : 0.0112f, half = looks.woman ? 0.0198f : 0.0185f;
    // The lids are curves that meet at `half`. In the middle a woman's upper lid is 15 mm up and
    // the lower one 9.9 mm down. Beyond the corners `upper` turns negative and the two cross, so
    // `open` is negative there and nothing is painted.
    const float upper = round * (1 - std::pow(std::abs(eye.x) / half, 2.4f)), lower = -0.66f * upper;
    // How far the spot is from the nearer lid; positive between them.
    const float open = std::min(upper - eye.y, eye.y - lower);
    const float inside = SmoothStep(open / 0.0022f + 0.5f) * Between(eye.x, -half, half, 0.002f);
    Lay({0.95f, 0.94f, 0.92f}, inside);
    // The upper lid throws a shadow on the white, which fades over 6 mm.
    Lay({0.60f, 0.56f, 0.58f}, inside * 0.65f * SmoothStep(1 - (upper - eye.y) / 0.006f));
    const Vec2 iris{eye.x, eye.y - 0.0012f};
    // Hides the file's `size` within this method. From here on the layers go from the iris's dark
    // rim to its lighter middle and the pupil, each times `inside`, so that the lids cut them off.
    const float size = looks.woman ? 1.18f : 1;
    Lay(Shade(looks.eyes, 0.42f), inside * Spotted(iris, Vec2(0.0092f, 0.0102f) * size, 0.20f));
    Lay(Shade(looks.eyes, 1.30f),
        inside * Spotted(iris + Vec2(0, 0.0026f), Vec2(0.0070f, 0.0066f) * size, 0.55f));
    Lay({0.05f, 0.04f, 0.05f}, inside * Spotted(iris, Vec2(0.0042f) * size, 0.35f));
    // The light uses `x` and not `aside`: it sits 3.4 mm towards the same side in both eyes, as
    // from one lamp. Mirrored, it would make them squint.
    const float left = x > 0 ? 1.f : -1.f;
    Lay({1, 1, 1},
        inside * Spotted({x - left * eyePlace.x - 0.0034f, iris.y - 0.0040f}, Vec2(0.0028f) * size, 0.5f));
    const float lash = looks.woman ? 0.0030f : 0.0020f, wing = looks.woman ? 0.006f : 0.003f;
    // Past the corner `upper` is negative; holding it at 0 lets the lash run straight on as a
    // small wing.
    Lay(dark, Between(eye.y - std::max(upper, 0.f), -lash * 0.6f, lash, 0.0016f) *
                  Between(eye.x, -half, half + wing, 0.004f));
    Lay(Lerp(dark, shadow, 0.5f), 0.55f * Between(eye.y - lower, -0.0012f, 0.0006f, 0.0014f) *
                                      Between(eye.x, -half * 0.7f, half, 0.006f));
  }

  void TakeBrow() {  // rises towards the temples
    const float bend = std::max(0.f, aside - 0.034f);
    // The brow climbs 0.17 mm for each mm outwards, and from 34 mm on the square bends it down
    // again. A woman's is at 31.2 mm there and at 31.0 mm when 20 mm further out.
    const float arch = (looks.woman ? 0.0285f : 0.0250f) + 0.17f * (aside - 0.018f) - 9.0f * bend * bend;
    const float thick = (looks.woman ? 0.0020f : 0.0040f) * (1.25f - 12 * std::max(0.f, aside - 0.022f));
    Lay(Shade(looks.hair, 0.72f),
        0.90f * Between(y - arch, -thick, thick, 0.0022f) * Between(aside, 0.0140f, 0.056f, 0.005f));
  }

  void TakeMouth() {  // a little smile
    // The square of x lifts the corners: for a woman by about 3.6 mm at 17.5 mm from the middle.
    const float half = looks.woman ? 0.0175f : 0.0215f,
                line = -0.0675f + 9.0f * x * x * (looks.woman ? 1.3f : 1);
    // `full` thins the lips to nothing at the corners. It is negative beyond them, where `fade` is
    // already 0.
    const float fade = SmoothStep((half - aside) / 0.006f), full = 1 - aside * aside / (half * half);
    const Color lips = Lerp(looks.skin, looks.woman ? Color{0.80f, 0.30f, 0.30f} : Color{0.66f, 0.33f, 0.28f},
                            looks.woman ? 0.72f : 0.50f);
    Lay(lips, fade * Between(y - line, -0.0072f * full, 0.0048f * full, 0.003f));
    Lay({1, 0.85f, 0.80f}, 0.25f * fade * Spotted({x, y - line + 0.0042f}, {0.006f, 0.0018f}, 1));
    Lay({0.36f, 0.14f, 0.12f}, 0.80f * fade * Between(y - line, -0.0008f, 0.0008f, 0.0016f));
  }

  // `looks` has to stay before `shadow`, which is worked out from it, since members are set in the
  // order they are declared. It is a reference, so a Face must not outlive the looks it was given.
  const Looks& looks;
  const float x, y, aside;
  const Color dark{0.16f, 0.09f, 0.07f}, shadow = looks.skin * Color{0.74f, 0.60f, 0.55f};
  Color color;
};

}  // namespace

std::function<Vec3(Vec2)> HeadShape(const Looks& looks) {
  // Half of the stoutness goes to the jaw: 1.2 widens it by 1.1.
  const float jaw = looks.woman ? 0.91f : 1.0f + 0.5f * (looks.stout - 1);
  const float chin = looks.woman ? 0.90f : 1;  // how far down it is
  const auto ring = [=](float y, float width, float front, float back, float square = 2.1f) {
    // Just the part below -0.06 is shortened, so eyes and nose stay in place. With 0.90, a ring at
    // -0.113 moves to about -0.108.
    if (y < -0.06f) y = -0.06f + (y + 0.06f) * chin;
    return Hoop{headMiddle + Vec3(0, y, 0) * size, width * size, front * size, back * size, square};
  };
  // From the crown down to the underside of the chin; the rings of size 0 at both ends close the
  // skull.
  const auto skull =
      Tube({ring(0.146f, 0, 0, 0, 2), ring(0.136f, 0.046f, 0.048f, 0.056f, 2),
            ring(0.108f, 0.071f, 0.078f, 0.090f), ring(0.072f, 0.082f, 0.093f, 0.107f),
            ring(0.036f, 0.0845f, 0.0965f, 0.110f), ring(0.014f, 0.0835f, 0.0955f, 0.108f),
            ring(-0.004f, 0.0825f, 0.0940f, 0.104f), ring(-0.022f, 0.0815f, 0.0945f, 0.098f),
            ring(-0.040f, 0.078f * jaw, 0.094f, 0.090f), ring(-0.058f, 0.072f * jaw, 0.0925f, 0.080f),
            ring(-0.075f, 0.064f * jaw, 0.0905f, 0.072f, 2.2f),
            ring(-0.094f, 0.052f * jaw, 0.0875f, 0.064f, 2.2f), ring(-0.113f, 0.036f * jaw, 0.0785f, 0.056f),
            ring(-0.122f, 0.022f, 0.058f, 0.048f), ring(-0.120f, 0, 0, 0)});
  const float nose = looks.woman ? 0.62f : 1;
  // The function keeps copies and no reference to `looks`, so it can be stored.
  return [skull, nose](Vec2 at) {
    // More of the lattice, and of the picture, for the face.
    const float turn = at.x + 0.5f * std::sin(at.x * glm::two_pi<float>()) / glm::two_pi<float>();
    // The lattice from 0.25 to 0.75 lands on about 0.33 to 0.67: half of its columns serve the
    // front third of the turn.
    Vec3 place = skull({turn, at.y});
    const Vec3 from = (place - headMiddle) / size;
    // Sides and back stay plain, so the relief below can't reach the ears or the nape.
    if (from.z < 0.03f) return place;
    const float x = from.x, y = from.y, aside = std::abs(x);
    // The ridge of the nose grows from nothing at 0.028 to its full height at -0.034, and breaks
    // off between -0.038 and -0.050, under the tip.
    const float bridge = SmoothStep((0.028f - y) / 0.062f) * SmoothStep((y + 0.050f) / 0.012f);
    float out = nose * (0.004f + 0.020f * bridge) * Bump(x, 0.0085f + 0.005f * bridge) *
                SmoothStep((y + 0.052f) / 0.012f) * SmoothStep((0.04f - y) / 0.02f);
    // Presses in the sockets, a little nearer to the nose than the middle of the painted eye; the
    // next line raises the brow above them.
    out -= 0.0065f * Bump(aside - eyePlace.x + 0.004f, 0.017f) * Bump(y - 0.002f, 0.014f);
    out += 0.0035f * Bump(y - 0.026f, 0.010f) * Bump(x, 0.05f);
    out += 0.0050f * Bump(y + 0.068f, 0.009f) * Bump(x, 0.020f);  // lips
    out += 0.0050f * Bump(y + 0.103f, 0.012f) * Bump(x, 0.018f);  // chin
    // Places move forwards only. The paint goes by x and y, so it stays where it was on the
    // relief.
    place.z += out * size;
    return place;
  };
}

void Body::AddHead() {
  const Looks& l = looks;
  // Captures a copy of the looks, since the paint is kept with the surface. The Face made inside
  // refers to that copy for the length of one call.
  const auto face = [l](const Spot& spot) {
    const Vec3 from = (spot.place - headMiddle) / size;
    Color color = from.z > 0.02f ? Face(l, from).Get() : l.skin;
    // Where hair grows, the skin has its colour: above the forehead, and down to the neck at the back.
    const float line = glm::mix(-0.062f, 0.082f - 5 * from.x * from.x, SmoothStep((from.z + 0.045f) / 0.04f));
    // A stoutness above 1 leaves the skull bare.
    color = Lerp(color, Shade(l.hair, 0.9f), l.stout > 1 ? 0 : SmoothStep((from.y - line) / 0.012f + 0.5f));
    return color;
  };
  surface.Add(
      {.cells = {22, 19}, .shape = HeadShape(looks), .paint = face, .bones = Head(), .pixels = {256, 190}});

  const auto skin = [l](const Spot& spot) {
    return Lerp(l.skin, {0.80f, 0.42f, 0.34f}, 0.18f * SmoothStep((spot.place.z - headMiddle.z) * 30));
  };
  const auto ear = [](float t, float wide) {
    wide *= size;
    // `t` leads from the root of the ear outwards, up and back. A width of 0 at t = 1 closes the
    // rim.
    return Hoop{headMiddle + Vec3(0.079f + 0.018f * t, -0.010f + 0.004f * t, -0.014f - 0.010f * t) * size,
                0.026f * wide, 0.013f * wide, 0.015f * wide};
  };
  surface.Add({.cells = {6, 3},
               .shape = Tube({ear(0, 1), ear(0.55f, 1.1f), ear(0.9f, 0.9f), ear(1, 0)}),
               .paint = skin,
               .bones = Head(),
               .pixels = {24, 16},
               .both = true});
  // The neck has its heights in the body's own measure, not from the middle of the head. It is
  // bound to the trunk, so it stays put when the head turns.
  const float thick = (looks.woman ? 0.046f : 0.060f) * looks.stout;
  surface.Add({.cells = {9, 3},
               .shape = Tube({{{0, 1.600f, 0.000f}, thick * 0.95f, thick * 0.9f, thick},
                              {{0, 1.555f, -0.004f}, thick, thick * 0.95f, thick},
                              {{0, 1.505f, -0.012f}, thick, thick * 0.95f, thick},
                              {{0, 1.450f, -0.014f}, thick * 0.9f, thick * 0.8f, thick * 0.9f}}),
               .paint = skin,
               .bones = Trunk(),
               .pixels = {64, 32},
               .shadow = 0.3f});
}
