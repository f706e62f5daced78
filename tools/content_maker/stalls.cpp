/*
 * Builds the stalls of players' shops, one function for each type. PlayerStall picks the function
 * by number, lets it fill a fresh StallCraft and returns the finished model. The functions for
 * goods take the place where a thing stands, lies or hangs, and add its parts to the same craft;
 * those for frames set up poles and counters, and Row spreads goods along a board. Heights are
 * plain numbers, so goods and the board beneath them must be moved together.
 */
#include "stalls.h"

#include <functional>

#include "noise.h"
#include "shade.h"
#include "stall_craft.h"

namespace {

constexpr Color oak{0.55f, 0.38f, 0.22f}, dark{0.33f, 0.21f, 0.13f}, pale{0.72f, 0.56f, 0.36f},
    cream{0.93f, 0.88f, 0.74f}, gold{0.88f, 0.66f, 0.28f}, steel{0.66f, 0.70f, 0.76f},
    straw{0.78f, 0.62f, 0.34f}, red{0.68f, 0.13f, 0.12f}, green{0.17f, 0.43f, 0.24f},
    blue{0.15f, 0.28f, 0.52f}, purple{0.40f, 0.16f, 0.45f}, teal{0.10f, 0.42f, 0.44f},
    orange{0.90f, 0.50f, 0.14f};
constexpr float deep = -0.35f;  // m; feet reach into ground that isn't level

// ---- Goods, by the middle of their foot

void Bottle(StallCraft& craft, Vec3 at, const Color& color, float size = 1) {
  // Body up to 0.45, shoulder up to 0.68, then a thin neck that closes at the top. There is no
  // bottom, as the bottle stands on something.
  craft.Round(
      at, {0, 0.26f * size, 0},
      {{0, 0.055f * size}, {0.45f, 0.065f * size}, {0.68f, 0.022f * size}, {0.9f, 0.022f * size}, {1, 0}},
      Polished(color), 7);
}
void Fruit(StallCraft& craft, Vec3 at, const Color& color) {
  craft.Round(at, {0, 0.12f, 0}, {{0, 0.02f}, {0.3f, 0.062f}, {0.7f, 0.060f}, {1, 0.01f}}, Dull(color), 6);
}
void Basket(StallCraft& craft, Vec3 at, float radius, const Color& fruit) {
  // After the brim the profile turns back inside: down to 0.85, then to the middle at 0.8. That
  // makes a floor 16 cm up, on which the fruit seems to be heaped.
  craft.Round(at, {0, 0.20f, 0}, {{0, 0.7f * radius}, {1, radius}, {0.85f, 0.9f * radius}, {0.8f, 0}},
              Timber(straw), 9);
  for (int i = 0; i < 6; ++i) {
    // 1.25664 is a fifth of a turn, so five fruits lie in a ring, and the sixth goes in the
    // middle, 6 cm higher.
    const float turn = static_cast<float>(i) * 1.25664f, away = i == 5 ? 0 : 0.55f * radius;
    Fruit(craft, at + Vec3(away * std::sin(turn), i == 5 ? 0.20f : 0.14f, away * std::cos(turn)),
          Lerp(fruit, gold, 0.3f * Random(i, 3, 131)));
  }
}
void Sack(StallCraft& craft, Vec3 at, const Color& grain) {
  craft.Round(at, {0, 0.46f, 0}, {{0, 0.20f}, {0.35f, 0.25f}, {0.85f, 0.19f}, {1, 0.22f}}, Dull(pale), 9);
  // The sack has no lid. This heap starts 6 cm below its rim and closes 3 cm above it, so that
  // nobody looks into an empty sack.
  craft.Round(at + Vec3(0, 0.40f, 0), {0, 0.09f, 0}, {{0, 0.20f}, {0.7f, 0.12f}, {1, 0}}, Dull(grain), 9);
}
void Barrel(StallCraft& craft, Vec3 at, float height = 0.75f) {
  // The staves start 10 cm below `at`, which hides the foot on uneven ground, and still end at
  // `height`. The last ring sinks the lid a little below the rim.
  craft.Round(at + Vec3(0, -0.1f, 0), {0, height + 0.1f, 0},
              {{0, 0.21f}, {0.5f, 0.28f}, {1, 0.23f}, {0.95f, 0}}, Timber(oak), 10);
  // The hoops must be wider than the staves at their height, or they vanish inside. The lower one
  // lies about 0.3 up the profile, where the staves measure some 25 cm against its 27.5.
  for (const float up : {0.22f, 0.78f})
    craft.Round(at + Vec3(0, up * height, 0), {0, 0.04f, 0}, {{0, 0.275f}, {1, 0.275f}}, Polished(steel), 10);
}
// Blade, guard and grip stand on each other, so the whole is 21 cm longer than `height`.
void Sword(StallCraft& craft, Vec3 at, float height) {  // upright, with its point down
  craft.Board(at - Vec3(0.028f, 0, 0.008f), at + Vec3(0.028f, height, 0.008f), Polished(steel));
  craft.Board(at + Vec3(-0.11f, height, -0.02f), at + Vec3(0.11f, height + 0.04f, 0.02f), Polished(gold));
  craft.Pole(at + Vec3(0, height + 0.04f, 0), 0.17f, 0.018f, Dull(dark));
}
void Shield(StallCraft& craft, Vec3 middle, float radius, const Color& color) {  // looks to the front
  craft.Round(middle, {0, 0, 0.07f}, {{0, radius}, {0.4f, radius * 0.95f}, {0.7f, radius * 0.5f}, {1, 0}},
              Dull(color), 12);
  // The boss starts inside the bulge of the shield, so no gap shows around it, and ends 11.5 cm in
  // front of `middle`.
  craft.Round(middle + Vec3(0, 0, 0.045f), {0, 0, 0.07f},
              {{0, radius * 0.3f}, {0.7f, radius * 0.22f}, {1, 0}}, Polished(gold), 8);
}
void Helmet(StallCraft& craft, Vec3 at, const Color& color) {
  craft.Round(at, {0, 0.27f, 0}, {{0, 0.13f}, {0.45f, 0.135f}, {0.8f, 0.08f}, {1, 0}}, Polished(color), 9);
}
void Book(StallCraft& craft, Vec3 at, const Color& color, float height) {
  craft.Board(at - Vec3(0.028f, 0, 0.09f), at + Vec3(0.028f, height, 0.09f), Dull(color));
}
void Scroll(StallCraft& craft, Vec3 at, float length) {  // lies across
  // Both ends have a ring of no width at the same place, which closes them with flat discs. `at`
  // is on the axis, so a scroll on a board needs 0.035 more than the board's height.
  craft.Round(at - Vec3(length / 2, 0, 0), {length, 0, 0}, {{0, 0}, {0, 0.035f}, {1, 0.035f}, {1, 0}},
              Dull(cream), 7);
}
void Gem(StallCraft& craft, Vec3 at, const Color& color) {
  craft.Round(at, {0, 0.11f, 0}, {{0, 0}, {0.6f, 0.055f}, {0.75f, 0.045f}, {0.8f, 0}}, Polished(color), 6);
}
void Lantern(StallCraft& craft, Vec3 top) {
  craft.Round(
      top - Vec3(0, 0.30f, 0), {0, 0.26f, 0}, {{0, 0.04f}, {0.15f, 0.10f}, {0.8f, 0.10f}, {1, 0.03f}},
      [](const Spot&) {
        return Color{1.0f, 0.78f, 0.36f};
      },
      8);
  // Bridges the 4 cm between the lantern's body and `top`, and goes on 3 cm above it.
  craft.Pole(top - Vec3(0, 0.05f, 0), 0.08f, 0.012f, Dull(dark));
}

// ---- Frames

void Poles(StallCraft& craft, Vec2 half, float back, float front, const Color& color) {
  for (const float x : {-half.x, half.x}) {
    // `back` and `front` are the heights of the pole tops, not lengths: with 2.35 the pole is 2.70
    // m long, as it starts 0.35 below the ground.
    craft.Pole({x, deep, -half.y}, back - deep, 0.045f, Timber(color));
    craft.Pole({x, deep, half.y}, front - deep, 0.045f, Timber(color));
  }
}
void Counter(StallCraft& craft, float half, float near, const Color& color) {  // its front is at `near`
  craft.Board({-half, deep, near - 0.55f}, {half, 0.84f, near}, Timber(color));
  // The top board juts out 6 cm at the sides and 5 cm at the front and back. Its upper face at
  // 0.89 is `onCounter`, so change both together.
  craft.Board({-half - 0.06f, 0.84f, near - 0.60f}, {half + 0.06f, 0.89f, near + 0.05f},
              Timber(Lerp(color, pale, 0.5f)));
}
constexpr float onCounter = 0.89f;

// Things side by side on a board.
void Row(int count, float half, const std::function<void(int i, float x)>& put) {
  // Goes from +half to -half: 4 things with half = 0.30 stand at 0.30, 0.10, -0.10 and -0.30. The
  // max keeps a single thing from a division by zero; it then stands at +half, not in the middle.
  for (int i = 0; i < count; ++i)
    put(i, half - 2 * half * static_cast<float>(i) / static_cast<float>(std::max(count - 1, 1)));
}

// ---- The types

void Blanket(StallCraft& craft) {
  craft.Rug({1.1f, 0.75f}, 0.03f, [](const Spot& s) {
    const float rim = std::min({s.at.x, 1 - s.at.x, s.at.y, 1 - s.at.y});
    // The blanket has 5 by 4 fields. The sum is 0 in the middle of a field and 1 at its corners,
    // so a limit on it cuts out a diamond.
    const float diamond =
        std::abs(std::fmod(s.at.x * 5, 1.f) - 0.5f) + std::abs(std::fmod(s.at.y * 4, 1.f) - 0.5f);
    // The rim is asked first, so that no diamond breaks into the border. Dyed is called on the
    // chosen color at once, which gives all the parts the same folds.
    return Dyed(rim < 0.05f ? gold : rim < 0.12f ? red : diamond < 0.3f ? cream : blue)(s);
  });
  Basket(craft, {0.75f, 0.03f, -0.35f}, 0.21f, red);
  Basket(craft, {0.35f, 0.03f, -0.45f}, 0.17f, orange);
  Row(4, 0.30f, [&](int i, float x) { Bottle(craft, {x - 0.45f, 0.03f, -0.40f}, i % 2 ? red : blue); });
  Row(3, 0.25f, [&](int i, float x) {
    // 0.065 is the blanket's 0.03 and the scroll's radius. Both x and z change with `i`, so the
    // three lie in a slant.
    Scroll(craft, {x - 0.1f, 0.065f, 0.15f + 0.09f * static_cast<float>(i)}, 0.3f);
  });
  Helmet(craft, {-0.70f, 0.03f, 0.30f}, steel);
  craft.Board({0.45f, 0, 0.05f}, {0.95f, 0.32f, 0.40f}, Timber(oak));
  Row(3, 0.15f, [&](int i, float x) {
    Gem(craft, {0.7f + x, 0.32f, 0.22f}, i == 0 ? teal : i == 1 ? purple : red);
  });
}

void Potions(StallCraft& craft) {
  Poles(craft, {1.2f, 0.75f}, 2.35f, 2.05f, oak);
  // The cloth hangs a little above the pole tops: over the back poles it is about 2.39 high, sag
  // included, and they end at 2.35.
  craft.Canvas({2.8f, 2.0f, 2.45f, 2.08f}, Striped(green, cream, 14));
  Counter(craft, 1.1f, 0.60f, oak);
  for (const float up : {1.15f, 1.55f})
    craft.Board({-1.15f, up, -0.78f}, {1.15f, up + 0.03f, -0.52f}, Timber(pale));
  constexpr Color dyes[]{red, blue, green, purple, orange};
  // The upper faces of the two shelves above: 1.15 and 1.55 plus their 3 cm.
  for (const float up : {1.18f, 1.58f})
    Row(9, 1.0f, [&](int i, float x) {
      // The comparison adds 1 on the upper shelf, so no bottle stands above another of its own
      // color.
      Bottle(craft, {x, up, -0.65f}, dyes[static_cast<size_t>(i + (up > 1.3f)) % 5], 0.9f);
    });
  Row(6, 0.9f, [&](int i, float x) {
    Bottle(craft, {x, onCounter, 0.25f}, dyes[static_cast<size_t>(i * 2) % 5], 1.25f);
  });
  Barrel(craft, {-1.45f, 0, 0.35f});
}

void Fruits(StallCraft& craft) {
  Poles(craft, {1.2f, 0.75f}, 2.0f, 2.0f, pale);
  craft.Canvas({2.8f, 2.1f, 2.05f, 2.05f, 0.55f}, Striped(orange, cream, 14));
  // A cart on two wheels, its bed leaning to the front.
  craft.Board({-1.1f, 0.62f, -0.5f}, {1.1f, 0.74f, 0.75f}, Timber(oak));
  // x is the lower side of each board. With 6 cm of thickness they close against the bed at -1.1
  // and 1.1, and the wheels start where they end.
  for (const float x : {-1.16f, 1.10f})
    craft.Board({x, 0.62f, -0.5f}, {x + 0.06f, 0.92f, 0.75f}, Timber(dark));
  for (const float x : {-1.24f, 1.16f}) {
    // The axle is 0.36 high and the radius 0.42, so the wheel sinks 6 cm into the ground and
    // doesn't hover on a slope.
    craft.Round(
        {x, 0.36f, 0.1f}, {0.08f, 0, 0}, {{0, 0}, {0, 0.42f}, {1, 0.42f}, {1, 0}},
        [](const Spot& s) {
          // The place seen from the axle. 0.36 and 0.1 repeat the y and z of the wheel's foot and
          // must follow them.
          const Vec2 out(s.place.y - 0.36f, s.place.z - 0.1f);
          // The sine of four times the angle is 0 eight times in a turn, which gives eight spokes.
          const float away = glm::length(out), spoke = std::abs(std::sin(4 * std::atan2(out.x, out.y)));
          return Timber(away > 0.34f || away < 0.09f || spoke < 0.28f ? dark : Shade(dark, 0.35f))(s);
        },
        16);
  }
  constexpr Color fruits[]{red, orange, green, Color{0.85f, 0.72f, 0.16f}};
  Row(4, 0.80f, [&](int i, float x) { Basket(craft, {x, 0.74f, 0.42f}, 0.24f, fruits[i]); });
  // Counting back through the colors keeps each basket different from the one in front of it. The
  // count of the row must not exceed that of `fruits`.
  Row(4, 0.80f, [&](int i, float x) { Basket(craft, {x, 0.78f, -0.10f}, 0.24f, fruits[3 - i]); });
  Sack(craft, {0.75f, 0, 1.15f}, cream);
  Sack(craft, {-0.70f, 0, 1.10f}, straw);
}

void Armour(StallCraft& craft) {
  Poles(craft, {1.25f, 0.75f}, 2.45f, 2.15f, dark);
  craft.Canvas({2.9f, 1.9f, 2.55f, 2.18f}, Striped(blue, steel, 10));
  craft.Board({-1.25f, 0.35f, -0.80f}, {1.25f, 2.0f, -0.74f}, Timber(dark));
  constexpr Color fields[]{red, blue, green};
  // z is the front of the board behind, so the shields' backs lie on it.
  Row(3, 0.78f, [&](int i, float x) { Shield(craft, {x, 1.52f, -0.74f}, 0.30f, fields[i]); });
  Counter(craft, 1.1f, 0.55f, dark);
  Row(4, 0.85f, [&](int i, float x) { Helmet(craft, {x, onCounter, 0.26f}, i % 2 ? gold : steel); });
  // A breastplate on its stand.
  craft.Pole({-1.5f, deep, 0.5f}, 1.0f - deep, 0.04f, Timber(oak));
  // Waist, chest and neck, open below. The stand ends at 1.0, inside the plate, which reaches from
  // 0.75 to 1.37.
  craft.Round({-1.5f, 0.75f, 0.5f}, {0, 0.62f, 0},
              {{0, 0.16f}, {0.3f, 0.15f}, {0.7f, 0.21f}, {0.95f, 0.10f}, {1, 0}}, Polished(steel), 10);
}

void Weapons(StallCraft& craft) {
  Poles(craft, {1.1f, 0.85f}, 1.95f, 1.95f, dark);
  craft.Tent({{1.35f, 1.1f}, 2.0f, 1.05f}, Striped(red, Shade(red, 0.62f), 16));
  // The tent's point is at 2.0 + 1.05, so the pole starts 5 cm below it and seems to come through
  // the cloth. Feast does the same at 3.35.
  craft.Pole({0, 3.0f, 0}, 0.4f, 0.03f, Polished(gold));
  Counter(craft, 1.0f, 0.65f, oak);
  craft.Board({-1.0f, 1.0f, -0.72f}, {1.0f, 1.08f, -0.64f}, Timber(dark));
  craft.Board({-1.0f, 0.2f, -0.72f}, {1.0f, 0.28f, -0.56f}, Timber(dark));
  // The points rest on the lower board, whose upper face is at 0.28, and the blades pass in front
  // of the upper one.
  Row(7, 0.88f, [&](int i, float x) { Sword(craft, {x, 0.28f, -0.60f}, 0.95f + 0.12f * Random(i, 1, 132)); });
  Row(3, 0.62f, [&](int, float x) {  // lies on the counter
    craft.Board({x - 0.28f, onCounter, 0.30f}, {x + 0.28f, onCounter + 0.015f, 0.35f}, Polished(steel));
    craft.Board({x - 0.40f, onCounter, 0.305f}, {x - 0.28f, onCounter + 0.03f, 0.345f}, Dull(dark));
  });
  Barrel(craft, {1.45f, 0, 0.45f}, 0.6f);
  Row(4, 0.12f, [&](int i, float x) {
    // The shafts start at 0.3, well below the barrel's lid, so their open ends stay hidden. Every
    // other one stands 6 cm further forward.
    craft.Pole({1.45f + x, 0.3f, 0.45f + 0.06f * static_cast<float>(i % 2)}, 1.25f, 0.016f, Timber(pale));
  });
}

void Books(StallCraft& craft) {
  Poles(craft, {1.15f, 0.70f}, 2.1f, 2.1f, oak);
  craft.Canvas({2.7f, 1.9f, 2.15f, 2.15f, 0.42f}, Striped(teal, gold, 9));
  for (const float x : {-1.12f, 1.06f})
    craft.Board({x, deep, -0.78f}, {x + 0.06f, 1.92f, -0.50f}, Timber(dark));
  craft.Board({-1.06f, 0.2f, -0.80f}, {1.06f, 1.92f, -0.76f}, Timber(dark));
  constexpr Color leathers[]{red, blue, green, dark, purple, oak};
  for (const float up : {0.95f, 1.42f}) {
    craft.Board({-1.06f, up - 0.03f, -0.78f}, {1.06f, up, -0.50f}, Timber(oak));
    for (int i = 0; i < 22; ++i) {
      // The shelf's height is part of the choice, so that the two shelves get different books. The
      // tallest, 0.36, fits under the next board, 0.44 above.
      const float tall = 0.24f + 0.12f * Random(i, static_cast<int>(up * 10), 133);
      // Leaves out the books 7 and 15, so that each shelf has two gaps.
      if (i % 8 != 7)
        Book(craft, {0.98f - 0.093f * static_cast<float>(i), up, -0.64f},
             leathers[static_cast<size_t>(i * 5 + (up > 1)) % 6], tall);
    }
  }
  Counter(craft, 1.05f, 0.55f, oak);
  // A pile of three, two and one. Each layer lies about 0.062 higher and 0.037 further back or
  // forth, so neighbouring axes are some 0.072 apart, just over two radii, and the scrolls barely
  // touch.
  for (int i = 0; i < 6; ++i)
    Scroll(craft,
           {0.62f,
            onCounter + (i < 3   ? 0.035f
                         : i < 5 ? 0.097f
                                 : 0.158f),
            0.12f +
                0.075f * static_cast<float>(i < 3   ? i
                                            : i < 5 ? i - 3
                                                    : 0) +
                (i < 3   ? 0
                 : i < 5 ? 0.037f
                         : 0.075f)},
           0.55f);
  craft.Board({-0.62f, onCounter, 0.05f}, {-0.12f, onCounter + 0.05f, 0.42f}, Dull(cream));  // an open book
  Bottle(craft, {-0.85f, onCounter, 0.3f}, blue, 0.6f);
}

void Jewels(StallCraft& craft) {
  Poles(craft, {1.05f, 0.80f}, 2.05f, 2.05f, gold);
  craft.Tent({{1.3f, 1.05f}, 2.1f, 0.75f, 1, 4}, Striped(purple, Shade(purple, 1.5f), 16));
  craft.Round({0, 2.82f, 0}, {0, 0.34f, 0}, {{0, 0.05f}, {0.35f, 0.10f}, {0.6f, 0.03f}, {1, 0}},
              Polished(gold), 8);
  craft.Board({-1.0f, deep, 0.05f}, {1.0f, 0.84f, 0.62f}, Dyed(purple));
  craft.Rug({1.08f, 0.36f}, 0.86f, Dyed(Lerp(purple, red, 0.4f)));
  // Wide at both ends and drawn together in the middle, like a curtain that is tied.
  for (const float x : {-1.05f, 1.05f})  // drapes
    craft.Round({x, 0.1f, -0.78f}, {0, 1.9f, 0}, {{0, 0.15f}, {0.5f, 0.06f}, {1, 0.17f}}, Dyed(purple), 8);
  constexpr Color stones[]{red, teal, green, gold, blue};
  constexpr float on = 0.88f;
  for (int row = 0; row < 2; ++row)
    Row(8, 0.88f, [&](int i, float x) {
      // The second row starts two stones later, so that equal stones don't lie behind each other.
      Gem(craft, {x, on, 0.16f + 0.18f * static_cast<float>(row)},
          Shade(stones[static_cast<size_t>(i + 2 * row) % 5], 1.35f));
    });
  for (const float x : {-0.75f, 0.f, 0.75f})  // rings for the neck, on cones
    craft.Round({x, on, 0.50f}, {0, 0.24f, 0},
                {{0, 0.085f}, {0.5f, 0.05f}, {0.55f, 0.065f}, {0.65f, 0.045f}, {1, 0}}, Polished(gold), 8);
  Lantern(craft, {0, 2.0f, 0.55f});
}

void Feast(StallCraft& craft) {
  Poles(craft, {1.3f, 0.95f}, 2.15f, 2.15f, gold);
  craft.Tent({{1.6f, 1.25f}, 2.2f, 1.15f, 0.55f}, [](const Spot& s) {
    // Twelve fields around the tent. At at.x = 0.3 `fields` is 3.6: an odd field, so cream, and
    // `flower` is 0.1, so the border below it is cream there too.
    const float fields = s.at.x * 12, flower = std::abs(fields - std::floor(fields) - 0.5f);
    if (s.at.y > 0.80f && s.at.y < 0.84f) return Polished(gold)(s);
    if (s.at.y > 0.84f) return Dyed(flower < 0.2f ? cream : green)(s);
    return Dyed(static_cast<int>(fields) % 2 ? cream : red)(s);
  });
  craft.Pole({0, 3.3f, 0}, 0.5f, 0.035f, Polished(gold));
  craft.Rug({1.25f, 0.9f}, 0.03f, Dyed(red));
  Counter(craft, 1.15f, 0.80f, dark);
  // A cloth 3 cm thick that starts right at the counter's front. Its pattern is seven diamonds in
  // a row.
  craft.Board({-1.17f, 0.30f, 0.80f}, {1.17f, 0.84f, 0.83f}, [](const Spot& s) {
    return Dyed(std::abs(std::fmod(s.at.x * 7, 1.f) - 0.5f) + std::abs(s.at.y - 0.5f) < 0.33f ? gold
                                                                                              : red)(s);
  });
  for (const float x : {-1.2f, 0.f, 1.2f}) Lantern(craft, {x, 2.05f, 1.02f});
  // Chests, of which one is open, and things that gleam.
  for (const float x : {-0.75f, 0.75f}) {
    craft.Board({x - 0.24f, onCounter, 0.35f}, {x + 0.24f, onCounter + 0.22f, 0.68f}, Timber(oak));
    craft.Board({x - 0.03f, onCounter + 0.08f, 0.68f}, {x + 0.03f, onCounter + 0.16f, 0.70f}, Polished(gold));
  }
  Row(5, 0.30f, [&](int i, float x) { Gem(craft, {x, onCounter, 0.55f}, i % 2 ? red : gold); });
  Helmet(craft, {0, onCounter, 0.32f}, gold);
  Barrel(craft, {-1.65f, 0, 0.55f});
  Sack(craft, {1.65f, 0, 0.6f}, gold);
}

}  // namespace

Model PlayerStall(int type, const std::string& texture) {
  // `type` is the index here, from 0 to 7, and isn't checked. A new stall belongs at the end, or
  // the later types change their looks.
  constexpr void (*types[])(StallCraft&) = {Blanket, Potions, Fruits, Armour, Weapons, Books, Jewels, Feast};
  StallCraft craft;
  types[type](craft);
  return craft.Finish(texture);
}
