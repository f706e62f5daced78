/*
 * Bakes the moving meshes that skills show, such as blows, rings, flames and things that fly
 * ahead. A builder gives Once a picture and a function that lays strips and pieces on a sheet for
 * a time from 0 to 1; Once bakes this into a spec that plays a single time. The SkillShapes
 * constructor runs the builders and keeps their specs, while Seal bakes on demand for the picture
 * it gets. In the sheets y is up and z is ahead, billboards aside.
 */
#include "skill_shapes.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

#include "assets/fixed_effects.h"
#include "effect_pictures.h"
#include "mesh_sheet.h"
#include "noise.h"

namespace {

constexpr float turn = glm::two_pi<float>();
constexpr float ground = 0.11f;  // m above it, which is uneven
constexpr Vec3 chest{0, 1.05f, 0};

// Angles are counted in turns from straight ahead: 0 gives (0, height, radius), 0.25 gives
// (radius, height, 0).
Vec3 Around(float turns, float radius, float height) {
  return {radius * std::sin(turn * turns), height, radius * std::cos(turn * turns)};
}
float Out(float t) { return 1 - (1 - t) * (1 - t); }  // fast at first

void Shine(QzItemFxMeshSpec& spec) {
  for (QzItemFxElement& element : spec.elements) element.rgbScale = shining;
}

// Takes the first spec of the bake and stops it from looping. A look with a core shines from here;
// LightPool, Dragon and Seal have none and call Shine themselves, while Rocks and PaperCharms keep
// the scale they were baked with.
QzItemFxMeshSpec Once(const ContentFolder& assets, const MeshLook& look, float seconds,
                      const DrawSheet& draw) {
  QzItemFxMeshSpec spec = BakeMesh(assets, castFolder, look, seconds, draw).specs[0];
  spec.loop = false;
  if (look.core) Shine(spec);
  return spec;
}

// The way between two turns around a middle. `at` gives the directions by turn.
void Arc(Sheet& sheet, Vec2 turns, Vec2 radii, const std::function<Vec3(float)>& at) {
  const int pieces = 3 + static_cast<int>(20 * std::abs(turns.y - turns.x));
  std::vector<Vec3> outer, inner;
  for (int i = 0; i <= pieces; ++i) {
    const float part = static_cast<float>(i) / static_cast<float>(pieces);
    const Vec3 way = at(glm::mix(turns.x, turns.y, part));
    // Goes from 0.65 at the first turn to 1 at the second, so the order of `turns` decides which
    // end is the thin tail.
    const float narrow = 1 - 0.35f * (1 - part);
    outer.push_back(chest + way * radii.y * narrow);
    inner.push_back(chest + way * radii.x * narrow);
  }
  sheet.Band(outer, inner);
}

// A blow goes through `ahead`, and from one side to the other along `along`.
QzItemFxMeshSpec Cut(const ContentFolder& assets, Vec3 along) {
  return Once(assets, {.picture = Crescent(), .core = true, .frames = 14}, 0.5f,
              [=](Sheet& sheet, float time) {
                // The head arrives at 1 / 1.9, about 0.53 of the time; the tail waits until 0.75 /
                // 1.9, about 0.39. At that moment the arc spans from -0.31 to 0.26. The tail's
                // range lies 0.01 behind the head's, so the arc keeps some length at both ends of
                // the blow.
                const float head = glm::mix(-0.30f, 0.30f, Out(std::min(time * 1.9f, 1.f)));
                const float tail = glm::mix(-0.31f, 0.29f, Out(std::clamp(time * 1.9f - 0.75f, 0.f, 1.f)));
                sheet.visible = Smooth(1, 0.55f, time);
                Arc(sheet, {tail, head}, {0.95f, 2}, [=](float t) {
                  // Points ahead at 0 and along `along` at a quarter turn, so the blow comes from
                  // the opposite side. `along` must not be zero, as it is normalised.
                  return Vec3(0, 0, std::cos(turn * t)) + glm::normalize(along) * std::sin(turn * t);
                });
              });
}

QzItemFxMeshSpec Whirl(const ContentFolder& assets) {
  return Once(assets, {.picture = Crescent(), .core = true, .frames = 30}, 0.9f,
              [](Sheet& sheet, float time) {
                const float head = 2.4f * time;
                sheet.visible = Smooth(0, 0.08f, time) * Smooth(1, 0.75f, time);
                // The two trails are half a turn apart and at most 0.42 long, so neither reaches
                // the other. They start 0.05 long and grow with the head.
                for (float half : {0.f, 0.5f})
                  Arc(sheet, {head + half - std::min(0.42f, 0.05f + head), head + half}, {0.8f, 2.1f},
                      [=](float t) { return Around(-t, 1, 0.10f * std::sin(turn * (t + half)) - 0.1f); });
              });
}

QzItemFxMeshSpec Ring(const ContentFolder& assets) {
  return Once(assets, {.picture = Shock(), .core = true, .frames = 20}, 0.6f, [](Sheet& sheet, float time) {
    const float radius = glm::mix(0.5f, 3.4f, Out(time)), width = glm::mix(0.5f, 1.3f, time);
    std::vector<Vec3> outer, inner;
    for (int i = 0; i <= 36; ++i) {
      const float at = static_cast<float>(i) / 36;
      outer.push_back(Around(at, radius, ground));
      inner.push_back(Around(at, std::max(0.f, radius - width), ground));
    }
    sheet.visible = Smooth(1, 0.3f, time);
    sheet.Band(outer, inner);
  });
}

QzItemFxMeshSpec LightPool(const ContentFolder& assets) {
  const MeshLook look{.picture = Glow(), .frames = 24, .dest = adds};
  QzItemFxMeshSpec spec = Once(assets, look, 1.6f, [](Sheet& sheet, float time) {
    sheet.visible = Smooth(0, 0.15f, time) * Smooth(1, 0.5f, time);
    // Half as high as the `ground` on which Ring and Seal lie, so the pool does not share their
    // plane.
    sheet.Piece(0, {0, ground / 2, 0}, {3.2f, 0, 0}, {0, 0, 3.2f});
  });
  Shine(spec);
  return spec;
}

QzItemFxMeshSpec LightColumn(const ContentFolder& assets) {
  return Once(assets, {.picture = Column(), .core = true, .frames = 30}, 1.2f, [](Sheet& sheet, float time) {
    const float height = 4.6f * Out(std::min(1.f, 2.2f * time)), width = glm::mix(1.15f, 0.5f, time);
    sheet.visible = Smooth(0, 0.1f, time) * Smooth(1, 0.5f, time);
    for (float angle : {0.f, 1 / 6.f, 1 / 3.f})
      sheet.Piece(0, {0, height / 2, 0}, Around(angle, width, 0), {0, height / 2, 0});
  });
}

QzItemFxMeshSpec Spiral(const ContentFolder& assets) {
  return Once(assets, {.picture = Ribbon(), .core = true, .frames = 36}, 1.3f, [](Sheet& sheet, float time) {
    constexpr int pieces = 22;
    sheet.visible = Smooth(1, 0.75f, time);
    for (float half : {0.f, 0.5f}) {
      std::vector<Vec3> upper, lower;
      for (int i = 0; i <= pieces; ++i) {
        // The ribbon is a window 0.5 long that slides along the path, from -0.5..0 to 1..1.5, and
        // what lies beyond the path is clamped to its ends. So it grows out of the foot, spans
        // 0.25 to 0.75 at half time, and shrinks into the top.
        const float at = 1.5f * time - 0.5f * (1 - static_cast<float>(i) / pieces),
                    up = std::clamp(at, 0.f, 1.f);
        const Vec3 place = Around(half + 1.7f * up, 0.95f - 0.25f * up, 0.1f + 2.2f * up);
        upper.push_back(place + Vec3(0, 0.15f, 0));
        lower.push_back(place - Vec3(0, 0.15f, 0));
      }
      sheet.Band(upper, lower);
    }
  });
}

QzItemFxMeshSpec FlameCircle(const ContentFolder& assets) {
  const MeshLook look{.picture = Flames(), .pictures = flames, .core = true, .frames = 30};
  return Once(assets, look, 1.1f, [](Sheet& sheet, float time) {
    constexpr int count = 14;
    sheet.visible = Smooth(0, 0.15f, time) * Smooth(1, 0.6f, time);
    for (int i = 0; i < count; ++i) {
      const float at = static_cast<float>(i) / count, number = Random(i, 0, 380);
      const float lick = 0.75f + 0.35f * std::sin(turn * (3 * time + number));
      const float height = 0.75f * lick * Smooth(0, 0.25f, time);
      const Vec3 place = Around(at, glm::mix(0.8f, 1.45f, Out(time)), height);
      // The direction a quarter turn on from its place sets the flame along the circle. Adding `i`
      // shifts the picture from one flame to the next.
      sheet.Piece((i + static_cast<int>(time * 12)) % flames, place, Around(at + 0.25f, 0.42f, 0),
                  {0, height, 0});
    }
  });
}

QzItemFxMeshSpec SkyLightning(const ContentFolder& assets) {
  const MeshLook look{
      .picture = Lightnings(), .pictures = lightnings, .core = true, .frames = 14, .billboard = upright};
  return Once(assets, look, 0.5f, [](Sheet& sheet, float time) {
    // Time is turned back into a frame, since the flicker goes by frames: 3, 7 and 11 are dimmed
    // to 0.25, and the picture changes every two.
    const int frame = static_cast<int>(std::lround(time * 14));
    sheet.visible = frame % 4 == 3 ? 0.25f : Smooth(1.1f, 0.5f, time);
    // Billboards lie on their backs: what is up later is -z here.
    sheet.Piece((frame / 2) % lightnings, {0, 0, -3.9f}, {1.15f, 0, 0}, {0, 0, -3.9f});
  });
}

QzItemFxMeshSpec Star(const ContentFolder& assets) {
  const MeshLook look{.picture = Spark(), .core = true, .frames = 12, .billboard = facing};
  return Once(assets, look, 0.36f, [](Sheet& sheet, float time) {
    const float size = glm::mix(0.4f, 1.25f, Out(time)), tilt = 0.6f * time;
    const Vec3 across = size * Vec3(std::cos(tilt), 0, std::sin(tilt));
    sheet.visible = Smooth(1, 0.3f, time);
    sheet.Piece(0, {0, 0, -1}, across, {-across.z, 0, across.x});
  });
}

QzItemFxMeshSpec Rocks(const ContentFolder& assets) {
  return Once(assets, {.picture = Rock(), .frames = 30}, 1.2f, [](Sheet& sheet, float time) {
    for (int i = 0; i < 15; ++i) {
      const float number = Random(i, 0, 390), begins = 0.12f * Random(i, 1, 390);
      // A rock is up within a ninth of the time after `begins` and goes down again from 0.7. Rocks
      // sink instead of fading, so `visible` is left alone.
      const float risen = Out(std::clamp((time - begins) * 9, 0.f, 1.f)) * Smooth(1, 0.7f, time);
      const Vec3 foot =
          Around(static_cast<float>(i) / 15 + 0.05f * number, 0.9f + 1.3f * Random(i, 2, 390), 0);
      const float size = 0.16f + 0.2f * number;
      const Vec3 tip = foot * 1.22f + Vec3(0, (0.55f + 0.9f * number) * risen, 0);
      std::vector<Vec3> base, top;
      for (int corner = 0; corner <= 4; ++corner) {
        base.push_back(foot + Around(static_cast<float>(corner) / 4 + number, size, -0.02f));
        top.push_back(tip);
      }
      sheet.Band(top, base);
    }
  });
}

// Both fly as their `positions` say.
void FlyAhead(QzItemFxMeshSpec& spec, float seconds, float metres) {
  // Positions are in centimetres with ahead as -y, unlike the sheets: 9 metres become -900.
  spec.positions = {{.time = 0, .y = 0}, {.time = seconds, .y = -100 * metres}};
}

QzItemFxMeshSpec BladeWave(const ContentFolder& assets) {
  QzItemFxMeshSpec spec =
      Once(assets, {.picture = Crescent(), .core = true, .frames = 16}, 0.55f, [](Sheet& sheet, float time) {
        sheet.visible = Smooth(1, 0.6f, time);
        // Both halves begin at their tails, 0.27 turns to the side, and meet ahead at 0. `side`
        // also flips the height, so one half rises, the other sinks, and the wave is slanted.
        for (float side : {-1.f, 1.f})
          Arc(sheet, {0.27f, 0}, {0.9f, 2.1f},
              [=](float t) { return Around(side * t, 1, 0.35f * side * std::sin(turn * t)); });
      });
  FlyAhead(spec, 0.55f, 9);
  return spec;
}

QzItemFxMeshSpec Ball(const ContentFolder& assets) {
  const MeshLook look{.picture = Glow(), .core = true, .frames = 16, .billboard = facing};
  QzItemFxMeshSpec spec = Once(assets, look, 0.5f, [](Sheet& sheet, float time) {
    const float beat = 1 + 0.15f * std::sin(turn * 3 * time);
    sheet.visible = Smooth(0, 0.1f, time) * Smooth(1, 0.85f, time);
    for (float size : {0.85f, 0.5f, 0.5f, 0.3f, 0.3f})
      sheet.Piece(0, {0, 0, -1.1f}, {size * beat, 0, 0}, {0, 0, size * beat});
  });
  FlyAhead(spec, 0.5f, 8);
  return spec;
}

QzItemFxMeshSpec Shell(const ContentFolder& assets) {
  const MeshLook look{.picture = Bubble(), .core = true, .frames = 36, .billboard = facing};
  return Once(assets, look, 1.4f, [](Sheet& sheet, float time) {
    const float size =
        1.25f * (0.55f + 0.45f * Out(std::min(1.f, 4 * time))) * (1 + 0.025f * std::sin(turn * 4 * time));
    sheet.visible = Smooth(0, 0.08f, time) * Smooth(1, 0.6f, time);
    sheet.Piece(0, {0, 0, -1}, {size, 0, 0}, {0, 0, size});
  });
}

QzItemFxMeshSpec Dragon(const ContentFolder& assets) {
  QzItemFxMeshSpec spec =
      Once(assets, {.picture = Serpent(), .frames = 36}, 1.2f, [](Sheet& sheet, float time) {
        constexpr int pieces = 24;
        const auto place = [](float way) {  // it climbs in a curve, then shoots ahead
          const float out = std::max(0.f, way);
          return Vec3(0.9f * std::sin(turn * 0.55f * out) * std::exp(-0.1f * out),
                      1.1f + 0.9f * std::sin(turn * 0.22f * out), 0.4f + 1.6f * out);
        };
        std::vector<Vec3> upper, lower;
        for (int i = 0; i <= pieces; ++i) {
          // The body is 2 long, and its head speeds up to reach 5.2. At time 0 it runs from -2 to
          // 0, which `place` holds at the start, so the serpent unrolls from one point.
          const float way = 5.2f * time * (0.5f + 0.5f * time) - 2 * (1 - static_cast<float>(i) / pieces);
          // The bound of 0 is needed here too: for a way of -1, `place` would otherwise give the
          // same point twice, and their difference has no direction. As z grows along the way,
          // `along` is never straight up, so the cross product below keeps a length.
          const Vec3 at = place(way), along = glm::normalize(place(std::max(0.f, way) + 0.05f) - at);
          const Vec3 side = glm::normalize(glm::cross(Vec3(0, 1, 0), along)), up = glm::cross(along, side);
          const Vec3 half = 0.5f * glm::normalize(up + 0.5f * side);  // seen from the side and from above
          upper.push_back(at + half);
          lower.push_back(at - half);
        }
        sheet.visible = Smooth(0, 0.1f, time) * Smooth(1, 0.8f, time);
        sheet.Band(upper, lower);
      });
  Shine(spec);
  return spec;
}

QzItemFxMeshSpec ArrowRain(const ContentFolder& assets) {
  return Once(assets, {.picture = Ribbon(), .core = true, .frames = 30}, 1, [](Sheet& sheet, float time) {
    for (int i = 0; i < 26; ++i) {
      // An arrow falls from 0 to 1, sticks in the ground until 1.4 and is then gone, as its length
      // becomes 0. One that sets off at 0.65 lands at about 0.82 and is gone by about 0.88.
      const float falls = std::clamp((time - 0.65f * Random(i, 0, 400)) * 6, 0.f, 1.4f);
      // The root spreads the arrows evenly over the circle; without it they would crowd in the
      // middle.
      const Vec3 foot = Around(Random(i, 1, 400), 1.9f * std::sqrt(Random(i, 2, 400)), 0);
      const Vec3 tip = foot + Vec3(0.25f, 1, 0) * std::max(0.f, 6 * (1 - falls));
      const float length = falls > 0 && falls < 1.4f ? 1.3f : 0;
      const Vec3 end = tip + glm::normalize(Vec3(0.25f, 1, 0)) * length;
      for (Vec3 side : {Vec3(0.05f, 0, 0), Vec3(0, 0, 0.05f)})
        sheet.Band(std::array{end + side, tip + side}, std::array{end - side, tip - side});
    }
  });
}

QzItemFxMeshSpec PaperCharms(const ContentFolder& assets) {
  return Once(assets, {.picture = Charm(), .frames = 30}, 0.9f, [](Sheet& sheet, float time) {
    for (int i = -2; i <= 2; ++i) {
      const float number = static_cast<float>(i), spin = turn * (1.2f * time + 0.13f * number);
      const float way = 0.5f + 7 * time * time;
      const Vec3 at = Around(0.045f * number * (1 - 0.5f * time), way, 1.2f + 0.12f * std::sin(spin));
      const Vec3 across{0.17f * std::cos(spin), 0.10f * std::sin(spin), 0.17f * std::sin(spin)};
      sheet.Piece(0, at, across, {0, 0.30f, -0.12f});
    }
    sheet.visible = Smooth(0, 0.1f, time) * Smooth(1, 0.85f, time);
  });
}

QzItemFxMeshSpec Orbits(const ContentFolder& assets) {
  return Once(assets, {.picture = Ribbon(), .core = true, .frames = 40}, 1.5f, [](Sheet& sheet, float time) {
    constexpr int pieces = 12;
    sheet.visible = Smooth(0, 0.1f, time) * Smooth(1, 0.8f, time);
    for (int light = 0; light < 3; ++light) {
      std::vector<Vec3> upper, lower;
      for (int i = 0; i <= pieces; ++i) {
        // The lights are a third of a turn apart and make 1.8 turns. The last point is the head,
        // and the first trails it by 0.22 turns.
        const float at =
            static_cast<float>(light) / 3 + 1.8f * time - 0.22f * (1 - static_cast<float>(i) / pieces);
        const Vec3 place =
            Around(at, 1.05f, 0.75f + 0.45f * static_cast<float>(light) + 0.12f * std::sin(turn * at));
        const float half = 0.16f;
        upper.push_back(place + Vec3(0, half, 0));
        lower.push_back(place - Vec3(0, half, 0));
      }
      sheet.Band(upper, lower);
    }
  });
}

}  // namespace

// The builders read the parameter `assets`, which hides the field of that name here, so they don't
// depend on that field being set first. Seal uses the field later.
SkillShapes::SkillShapes(const ContentFolder& assets)
    : cuts{Cut(assets, {1, -0.75f, 0}), Cut(assets, {-1, 0.1f, 0}), Cut(assets, {0.1f, -1, 0})},
      whirl(Whirl(assets)),
      ring(Ring(assets)),
      pool(LightPool(assets)),
      column(LightColumn(assets)),
      spiral(Spiral(assets)),
      flames(FlameCircle(assets)),
      lightning(SkyLightning(assets)),
      star(Star(assets)),
      rocks(Rocks(assets)),
      wave(BladeWave(assets)),
      ball(Ball(assets)),
      bubble(Shell(assets)),
      serpent(Dragon(assets)),
      rain(ArrowRain(assets)),
      charms(PaperCharms(assets)),
      orbits(Orbits(assets)),
      assets(assets) {}

QzItemFxMeshSpec SkillShapes::Seal(const Image& picture) const {
  QzItemFxMeshSpec spec =
      Once(assets, {.picture = picture, .frames = 40}, 1.6f, [](Sheet& sheet, float time) {
        const float size = 1.7f * (0.6f + 0.4f * Out(std::min(1.f, 4 * time))), angle = 0.16f * time;
        sheet.visible = Smooth(0, 0.1f, time) * Smooth(1, 0.65f, time);
        // Directions a quarter turn apart and equally long keep the picture square while it turns
        // by 0.16 turns, about 58 degrees.
        sheet.Piece(0, {0, ground, 0}, Around(angle + 0.25f, size, 0), Around(angle, size, 0));
      });
  Shine(spec);
  return spec;
}
