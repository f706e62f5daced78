/*
 * Shapes and paints held weapons out of rings stacked along an upright axis, in metres. A Maker
 * carries the skin, the bones, the placement and one set of colours. Its weapon methods describe
 * everything as if the weapon stood upright at the origin, and Add moves the result into place.
 * AddHeld picks the method for a weapon; Held runs it at the origin on a skeleton of one bone,
 * HoldInHand at the hand of a finished body. The blade lengths are shared with BladeOf, so the
 * reach it reports follows the mesh.
 */
#include "people_weapons.h"

#include "people.h"
#include "people_paint.h"

// What is held begins at the fist and points up; edges look along z.

namespace {

struct Materials {
  Color blade, trim, leather, wood;
};
// The value of Make is the index, so the rows must keep the order of that enum, and a new make
// needs a row here.
constexpr Materials makes[]{
    {{0.74f, 0.78f, 0.84f}, {0.86f, 0.64f, 0.28f}, {0.36f, 0.20f, 0.12f}, {0.46f, 0.28f, 0.15f}},
    {{0.36f, 0.66f, 1.00f}, {0.84f, 0.90f, 0.98f}, {0.12f, 0.16f, 0.34f}, {0.34f, 0.44f, 0.66f}},
    {{1.00f, 0.78f, 0.30f}, {0.78f, 0.10f, 0.14f}, {0.28f, 0.04f, 0.08f}, {0.62f, 0.10f, 0.12f}}};
// The blade starts at guard and its length counts from there: a sword ends at 0.07 + 0.82 = 0.89 m
// above the fist.
constexpr float guard = 0.07f, swordBlade = 0.82f, daggerBlade = 0.36f, greatBlade = 1.14f;  // m

Hoop Round(float y, float width, float depth, float square = 2) {
  return {{0, y, 0}, width, depth, depth, square};
}
Paint OfMetal(const Color& color) {
  return [color](const Spot& spot) { return Metal(color, spot); };
}
Paint OfWood(const Color& wood) {
  return [wood](const Spot& s) {
    return Shade(wood, 0.75f + 0.5f * Noise(s.at.x * 9, s.place.y * 22 + 20, 76));
  };
}
// The ridges repeat every pi / 210, about 15 mm. Going once round adds 6.28 to the phase, two
// periods of the absolute sine, so they climb as a spiral and still meet at the seam.
Paint Wound(const Color& leather) {  // a grip
  return [leather](const Spot& s) {
    return Shade(leather, 0.7f + 0.5f * std::abs(std::sin(s.place.y * 210 + s.at.x * 6.28f)));
  };
}

// Holds the skin by reference, so the skin must outlive it. The colours refer to a row of makes,
// which lasts as long as the program.
class Maker {
 public:
  Maker(FigureSkin& skin, Binding bones, Mat4 place, Make make = Make::Plain)
      : skin(skin), bones(std::move(bones)), place(place), made(makes[static_cast<size_t>(make)]) {}

  // Both functions keep copies of what they need, so they stay valid after this call. The
  // placements used here only shift and turn, which is why the plain inverse also brings the
  // normal back correctly.
  void Add(IVec2 cells, const std::function<Vec3(Vec2)>& shape, Paint paint, IVec2 pixels) {
    skin.Add({.cells = cells,
              .shape = [shape, place = place](Vec2 at) { return TransformPoint(place, shape(at)); },
              // It is painted as if it stood upright.
              .paint =
                  [paint = std::move(paint), back = glm::inverse(place)](const Spot& spot) {
                    return paint(
                        {spot.at, TransformPoint(back, spot.place), TransformDirection(back, spot.normal)});
                  },
              .bones = bones,
              .pixels = pixels});
  }
  // Callers list the rings from the bottom up and Tube gets them from the top down. The list is a
  // copy, so the caller's own stays in order.
  void Upright(IVec2 cells, std::vector<Hoop> rings, const Paint& paint, IVec2 pixels) {  // from below
    std::ranges::reverse(rings);
    Add(cells, Tube(std::move(rings)), paint, pixels);
  }
  // The bar reaches `wide` to either side of the middle. Rings of no size close its ends, which
  // lie 10 mm higher than its middle.
  void Across(float y, float wide, float thick, const Paint& paint) {  // along z
    Add({6, 6},
        Tube({{{0, y + 0.010f, -wide}, 0, 0, 0},
              {{0, y + 0.008f, -wide * 0.94f}, thick * 0.7f, thick * 0.7f, thick * 0.7f},
              {{0, y, 0}, thick, thick, thick},
              {{0, y + 0.008f, wide * 0.94f}, thick * 0.7f, thick * 0.7f, thick * 0.7f},
              {{0, y + 0.010f, wide}, 0, 0, 0}},
             {0, 1, 0}),
        paint, {24, 32});
  }

  // `grip` is how far the handle reaches below the fist, `length` how far the blade reaches beyond
  // the guard. The blade keeps 82% of its width up to 88% of its length and then runs to a point.
  void AddSword(float length, float width, float grip) {
    Upright({7, 3},
            {Round(-grip, 0.012f, 0.014f), Round(-grip / 2, 0.013f, 0.015f), Round(0.065f, 0.012f, 0.014f)},
            Wound(made.leather), {24, 32});
    Upright({4, 6},
            {Round(guard, 0.0060f, width, 1), Round(guard + length * 0.5f, 0.0055f, width * 0.92f, 1),
             Round(guard + length * 0.88f, 0.0045f, width * 0.82f, 1), Round(guard + length, 0, 0, 1)},
            [width, steel = made.blade](const Spot& s) {
              // Measured against the width at the guard: with 0.028 m, the bright edge starts 16.8
              // mm from the middle and the dark groove ends at 4.5 mm. Near the point the blade is
              // narrower than that, so the bright edge runs out.
              const float edge = std::abs(s.place.z) / width;
              return Shade(Metal(steel, s), edge > 0.60f ? 1.30f : edge < 0.16f ? 0.66f : 0.95f);
            },
            {32, 128});
    // Covers the gap between the end of the grip at 0.065 and the start of the blade at 0.07.
    Across(0.068f, width * 2.7f, 0.014f, OfMetal(made.trim));
    // The pommel reaches 4 mm up over the grip, so that no gap shows between them.
    Upright({6, 4},
            {Round(-grip - 0.036f, 0, 0), Round(-grip - 0.028f, 0.014f, 0.014f),
             Round(-grip - 0.012f, 0.017f, 0.017f), Round(-grip + 0.004f, 0.010f, 0.010f)},
            OfMetal(made.trim), {24, 16});
  }

  void AddBow() {
    std::vector<Hoop> rings;
    constexpr float half = 0.66f;
    for (int i = 0; i <= 12; ++i) {
      // t runs from -1 to 1 over 13 rings, and a is the distance from the grip. The limbs sweep
      // back to z = -0.137 at a = 0.78, where the second term starts to bring the tips forward
      // again.
      const float t = static_cast<float>(i) / 6 - 1, a = std::abs(t);
      const float z =
          0.02f - 0.24f * std::pow(a, 1.7f) + 0.10f * SmoothStep((a - 0.78f) * 4);  // the tips bend back
      const float thick = 0.016f - 0.008f * a;
      rings.push_back({{0, t * half, z}, thick * 0.9f, thick, thick});
    }
    Upright({6, 12}, rings,
            [made = made](const Spot& s) {
              const float y = std::abs(s.place.y);
              if (y < 0.07f) return Wound(made.leather)(s);
              return y > 0.58f || std::abs(y - 0.30f) < 0.015f ? Metal(made.trim, s) : OfWood(made.wood)(s);
            },
            {24, 128});
    // The curve depends only on a, so both tips have the same z and one of them is enough to place
    // a straight string.
    const float string = rings.front().center.z;
    Upright({3, 1},
            {{{0, -half, string}, 0.002f, 0.002f, 0.002f}, {{0, half, string}, 0.002f, 0.002f, 0.002f}},
            [](const Spot&) {
              return Color{0.90f, 0.86f, 0.74f};
            },
            {4, 4});
  }

  void AddBell() {
    Upright({7, 3},
            {Round(-0.07f, 0.011f, 0.011f), Round(0.02f, 0.013f, 0.013f), Round(0.10f, 0.011f, 0.011f)},
            OfWood(made.wood), {24, 32});
    // It hangs open downwards from an arch over the fist.
    Upright({12, 7},
            {Round(0.125f, 0.050f, 0.050f), Round(0.130f, 0.076f, 0.076f), Round(0.150f, 0.068f, 0.068f),
             Round(0.205f, 0.054f, 0.054f), Round(0.250f, 0.046f, 0.046f), Round(0.275f, 0.026f, 0.026f),
             Round(0.285f, 0, 0)},
            [gold = made.trim](const Spot& s) {
              // Two dark lines round the bell, each 10 mm high.
              const bool line =
                  std::abs(s.place.y - 0.165f) < 0.005f || std::abs(s.place.y - 0.235f) < 0.005f;
              return Shade(Metal(gold, s), line ? 0.6f : 1.1f);
            },
            {64, 48});
    // Starts 2 mm below the top of the bell, so the knob sits in it without a gap.
    Upright({5, 3}, {Round(0.283f, 0.010f, 0.010f), Round(0.300f, 0.014f, 0.014f), Round(0.315f, 0, 0)},
            OfMetal({0.75f, 0.20f, 0.16f}), {12, 8});
  }

  void AddFan() {
    Upright({6, 2},
            {Round(-0.06f, 0.011f, 0.015f), Round(0.03f, 0.010f, 0.018f), Round(0.09f, 0.008f, 0.014f)},
            OfWood(made.wood), {24, 32});
    for (const float side : {1.f, -1.f})  // two faces, so that both are lit
      Add(
          {12, 3},
          [side](Vec2 at) {
            // The fan opens 1.15 rad to each side. Changing the sign of the angle turns the second
            // face the other way round, so that it looks backwards.
            const float angle = (at.x - 0.5f) * 2.3f * side, radius = glm::mix(0.40f, 0.07f, at.y);
            // The cosine is the same at x and 1 - x, so the mirrored faces fold together and stay
            // 6 mm apart. The folds flatten towards the hub, where at.y is 1.
            const float fold = 0.009f * std::cos(at.x * 12 * 3.1416f) * (1 - at.y);
            return Vec3(side * 0.003f + fold, 0.05f + radius * std::cos(angle), radius * std::sin(angle));
          },
          [gold = made.trim, wood = made.wood](const Spot& s) {
            // 1 at the rim: wood up to 0.14 m from the hub, then paper, a blue band from 0.32 m
            // and gold from 0.372 m.
            const float away = glm::length(Vec2(s.place.y - 0.05f, s.place.z)) / 0.40f;
            const float rib = std::abs(std::sin(s.at.x * 12 * 3.1416f));
            const Color paper = away > 0.93f   ? gold
                                : away > 0.80f ? Color{0.16f, 0.38f, 0.60f}
                                               : Color{0.92f, 0.88f, 0.78f};
            return Shade(away < 0.35f ? wood : paper, 0.72f + 0.32f * rib);
          },
          {96, 48});
  }

  void AddHammer() {
    Upright({7, 3},
            {Round(-0.08f, 0.014f, 0.014f), Round(0.15f, 0.013f, 0.013f), Round(0.42f, 0.015f, 0.015f)},
            OfWood(made.wood), {24, 64});
    // The head lies along z around the top of the handle: it reaches up to 0.427 m, so the
    // handle's end at 0.42 m stays hidden. The last rings are 1 mm apart, which makes the striking
    // faces all but flat.
    const auto head = [](float z, float size) { return Hoop{{0, 0.385f, z}, size, size, size, 4}; };
    Add({8, 6},
        Tube({head(-0.085f, 0), head(-0.084f, 0.038f), head(-0.045f, 0.042f), head(0.045f, 0.042f),
              head(0.084f, 0.038f), head(0.085f, 0)},
             {0, 1, 0}),
        OfMetal({0.42f, 0.43f, 0.46f}), {48, 48});
  }

 private:
  FigureSkin& skin;
  const Binding bones;
  const Mat4 place;
  const Materials& made;
};

void AddHeld(Maker& maker, Weapon weapon) {
  // There is no default, so a compiler can warn about a weapon that has no case.
  switch (weapon) {
    case Weapon::None:
      return;
    case Weapon::Sword:
      return maker.AddSword(swordBlade, 0.028f, 0.060f);
    case Weapon::Daggers:
      return maker.AddSword(daggerBlade, 0.022f, 0.055f);
    case Weapon::TwoHanded:
      return maker.AddSword(greatBlade, 0.038f, 0.240f);
    case Weapon::Bow:
      return maker.AddBow();
    case Weapon::Bell:
      return maker.AddBell();
    case Weapon::Fan:
      return maker.AddFan();
    case Weapon::Hammer:
      return maker.AddHammer();
  }
}

}  // namespace

// The ranges of the bell and the fan are written out by hand and must be changed along with
// AddBell and AddFan; the fan's 0.45 is its hub at 0.05 plus its radius of 0.40.
Blade BladeOf(Weapon weapon) {
  switch (weapon) {
    case Weapon::Sword:
      return {guard, guard + swordBlade};
    case Weapon::Daggers:
      return {guard, guard + daggerBlade};
    case Weapon::TwoHanded:
      return {guard, guard + greatBlade};
    case Weapon::Bell:
      return {0.13f, 0.30f};
    case Weapon::Fan:
      return {0.10f, 0.45f};
    default:
      return {0, 0.05f};  // the fist
  }
}

Model Held(Weapon weapon, const std::string& texture, Make make) {
  Skeleton bones;
  // The only bone has no parent and lies at the origin; Fixed(0) below binds the weapon to it by
  // its index.
  bones.Add("held", -1, {0, 0, 0});
  FigureSkin skin(bones);
  Maker maker(skin, Fixed(0), Mat4(1), make);
  AddHeld(maker, weapon);
  return Finish(bones, skin, texture, 256);
}

// The skeleton must have a bone of this name, as its index is used unchecked. Bound to that bone
// alone, the weapon follows the hand. It gets the colours of Make::Plain.
void HoldInHand(Body& body, Weapon weapon) {
  const int hand = body.skeleton.Find("equip_right_hand");
  const Quat turn = body.skeleton.Bones()[static_cast<size_t>(hand)].rotation;
  Maker maker(body.surface, Fixed(hand), Transform(body.skeleton.At(hand), turn, Vec3(1)));
  AddHeld(maker, weapon);
}
