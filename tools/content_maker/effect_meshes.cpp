/*
 * Draws the small moving things of a land as baked meshes: smoke, insects, birds, leaves and
 * lights. Each method chooses a picture and a look, then hands Bake a function that lays flat
 * pieces into a sheet for a given moment, `round`. One whole `round` is the full loop, so motion
 * has to be the same at 0 and 1; that is why waves run a whole number of times and paths are
 * closed. Scatter comes from Random with fixed numbers, so a thing keeps its own size and way from
 * picture to picture.
 */
#include "effect_meshes.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/gtc/constants.hpp>

#include "assets/fixed_effects.h"
#include "effect_pictures.h"
#include "engine/device/hash.h"
#include "mesh_sheet.h"
#include "noise.h"
#include "tga.h"

namespace {

constexpr float turn = glm::two_pi<float>();
const std::string folder{worldEffectFolder};

float Wave(float turns) { return std::sin(turn * turns); }
float Part(float value) { return value - std::floor(value); }

// Whatever of a land moves.
EffectMeshes::Made Bake(const ContentFolder& assets, const MeshLook& look, float seconds,
                        const std::function<void(Sheet&, float)>& draw) {
  return BakeMesh(assets, worldEffectFolder, look, seconds, draw);
}

// Both wings of something that flies along `forward`, lifted by `angle` radians.
void FlapWings(Sheet& sheet, int picture, Vec3 at, Vec3 forward, float angle, float size) {
  // `forward` must be neither zero nor straight up or down, or the cross product has no length to
  // normalize.
  const Vec3 side = glm::normalize(glm::cross(Vec3(0, 1, 0), forward));
  for (float hand : {-1.f, 1.f}) {
    const Vec3 out = (hand * side * std::cos(angle) + Vec3(0, std::sin(angle), 0)) * size;
    // The middle of the piece lies half a wing outwards, so the picture's left edge, where the
    // body is, stays at `at`.
    sheet.Piece(picture, at + out, out, forward * size);
  }
}

// A closed way in all directions, around a middle; each number gives another one.
Vec3 Wander(float round, uint32_t seed) {
  const auto axis = [&](uint32_t which) {
    float sum = 0;
    for (int wave = 1; wave <= 4; ++wave) {
      const float phase = Random(wave, static_cast<int>(which), seed);
      sum += Wave(static_cast<float>(wave) * round + phase) / static_cast<float>(wave);
    }
    // Waves of 1 to 4 whole turns all close after one round. Their heights add up to at most
    // 2.083, so each axis stays within about 1.3 either way.
    return sum / 1.6f;
  };
  return {axis(1), axis(2), axis(3)};
}

}  // namespace

std::string WriteEffectPicture(const ContentFolder& assets, const Image& picture) {
  // The name is the hash of the bytes, so equal pictures share one path.
  const std::string file = WriteTga(picture), path = folder + "textures/" + Sha256(file) + ".tga";
  assets.Write(path, file);
  return path;
}

EffectMeshes::Made EffectMeshes::ChimneySmoke() const {
  constexpr int count = 22;
  constexpr float height = 5.5f;  // m
  const MeshLook look{.picture = SmokeStages(), .pictures = smokeStages, .frames = 160, .billboard = upright};
  return Bake(assets, look, 12.8f, [&](Sheet& sheet, float round) {
    for (int i = count; i-- > 0;) {
      // The puffs are spread evenly over the way up: number 11 of 22 starts at half its life.
      const float life = Part(round + static_cast<float>(i) / count), number = Random(i, 0, 400);
      // A puff starts 0.15 m below the opening, is about 2.9 m up at half its life, and ends at
      // 5.35 m. It slows down as it rises.
      const float up = height * std::pow(life, 0.85f) - 0.15f;
      // The factor `life` keeps the smoke together at the chimney and lets it stray higher up.
      const float aside = life * (0.55f * Wave(0.7f * life + number) + 0.3f * (number - 0.5f));
      const float size = 0.26f + 0.78f * life, spin = turn * (number + 0.35f * life * (i % 2 ? 1.f : -1.f));
      // Billboards lie on their backs: what is up later is -z here.
      const Vec3 across = size * Vec3(std::cos(spin), 0, std::sin(spin)), along{-across.z, 0, across.x};
      // The picture goes with the puff's age; the limit keeps a rounded product from reaching past
      // the last stage.
      sheet.Piece(std::min(static_cast<int>(life * smokeStages), smokeStages - 1), {aside, 0, -up}, across,
                  along);
    }
  });
}

EffectMeshes::Made EffectMeshes::Butterflies(uint32_t seed) const {
  constexpr int count = 3, flaps = 46;
  return Bake(assets, {.picture = Wings(), .pictures = wings}, 10.24f, [&](Sheet& sheet, float round) {
    for (int i = 0; i < count; ++i) {
      // Three butterflies use up seeds 10 apart, so swarms with different seeds never share a way.
      const uint32_t own = seed * 10 + static_cast<uint32_t>(i);
      const auto place = [&](float at) { return Wander(at, own) * Vec3(2, 0.4f, 2) + Vec3(0, 1.05f, 0); };
      // 46 whole beats in 10.24 s are about 4.5 a second. A broken number would make the wings
      // jump where the loop closes.
      const float beat = flaps * round + Random(i, 1, seed);
      const Vec3 at = place(round) + Vec3(0, 0.035f * Wave(beat + 0.3f), 0);
      // The direction comes from the way just before and after. Its height is then replaced by a
      // quarter of the step's length, so the nose always points a little upwards.
      Vec3 forward = place(round + 0.004f) - place(round - 0.004f);
      forward = glm::normalize(Vec3(forward.x, 0.25f * glm::length(forward), forward.z));
      // The pictures numbered below `dragonfly` are the butterflies: seed 3 gives 3, 4 and 0.
      const auto picture = static_cast<int>((seed + static_cast<uint32_t>(i)) % dragonfly);
      FlapWings(sheet, picture, at, forward, 0.62f + 0.72f * Wave(beat), 0.075f);
    }
  });
}

EffectMeshes::Made EffectMeshes::Dragonflies() const {
  constexpr int count = 2;
  return Bake(assets, {.picture = Wings(), .pictures = wings}, 10.24f, [&](Sheet& sheet, float round) {
    for (int i = 0; i < count; ++i) {
      // They hover, dart on, and hover again.
      constexpr float stops = 6;
      const auto place = [&](float at) {
        // Each of the six stops lasts about 1.7 s. The first 55 percent is hovering, as `way`
        // stays 0, and the rest is the dart. The sixth leads to Wander at 1, which is where the
        // first began.
        const float stop = std::floor(at * stops), way = Smooth(0.55f, 1, Part(at * stops));
        const auto own = static_cast<uint32_t>(450 + i);
        return glm::mix(Wander(stop / stops, own), Wander((stop + 1) / stops, own), way) * Vec3(4, 0.3f, 4) +
               Vec3(0, 0.7f, 0);
      };
      // The heading is that from this stop to the next, so it is defined even while the dragonfly
      // hovers and `place` does not change.
      const Vec3 ahead =
          place(std::floor(round * stops + 1) / stops) - place(std::floor(round * stops) / stops);
      const Vec3 forward = glm::normalize(Vec3(ahead.x, 0, ahead.z));
      FlapWings(sheet, dragonfly, place(round), forward, 0.3f * Wave(95 * round), 0.16f);
    }
  });
}

EffectMeshes::Made EffectMeshes::Gulls() const {
  constexpr int count = 3;
  return Bake(assets, {.picture = Wings(), .pictures = wings}, 12.8f, [&](Sheet& sheet, float round) {
    for (int i = 0; i < count; ++i) {
      const float number = static_cast<float>(i), way = i == 1 ? -1.f : 1.f;  // one flies against the others
      const auto place = [&](float at) {
        // One turn in a round, either way, closes the circle. The gulls keep to rings of 7 to 11,
        // 10 to 14 and 13 to 17 m.
        const float angle = turn * (way * at + number / count),
                    away = 9 + 3 * number + 2 * Wave(at + 0.4f * number);
        return Vec3(away * std::cos(angle), 4.5f + 1.3f * number + 0.8f * Wave(2 * at),
                    away * std::sin(angle));
      };
      // A few strokes, then they glide.
      const float strokes = Smooth(0.1f, 0.5f, Wave(2 * round + 0.37f * number));
      const Vec3 forward = glm::normalize(place(round + 0.002f) - place(round - 0.002f));
      FlapWings(sheet, gull, place(round), forward, 0.14f + 0.45f * strokes * Wave(30 * round), 0.42f);
    }
  });
}

EffectMeshes::Made EffectMeshes::Beacon() const {
  const MeshLook beams{
      .picture = Beam(), .dest = adds, .tint = {1, 0.93f, 0.7f, 0.1f}};  // daylight outshines it
  return Bake(assets, beams, 12.8f, [&](Sheet& sheet, float round) {
    for (float side : {0.f, 0.5f}) {
      const float angle = turn * (round + side), half = 22;  // m
      // The piece's middle is 22 m out, so the beam starts at the lamp and reaches 44 m, where it
      // is 2.4 m lower.
      const Vec3 along{half * std::cos(angle), -1.2f, half * std::sin(angle)};
      const Vec3 across = 2.6f * glm::normalize(Vec3(-along.z, 0, along.x));
      // A flat and an upright piece cross, so the beam does not vanish when one is seen edge-on.
      sheet.Piece(0, along, across, along);
      sheet.Piece(0, along, {0, 2.6f, 0}, along);
    }
  });
}

EffectMeshes::Made EffectMeshes::FallingLeaves(float height) const {
  constexpr int count = 14;
  return Bake(assets, {.picture = Leaves(), .pictures = leaves}, 12.8f, [&](Sheet& sheet, float round) {
    for (int i = 0; i < count; ++i) {
      const float life = Part(round + static_cast<float>(i) / count), number = Random(i, 0, 460);
      constexpr float landing = 0.78f;  // then it lies there, and is gone at last
      // The leaf lands after about 10 of its 12.8 s. Swing and tilt shrink with 1 - fall, so it
      // comes to rest flat.
      const float fall = std::min(life / landing, 1.f), swing = (1 - fall) * Wave(2.5f * fall + number);
      const Vec2 from = 2.4f * Vec2(Random(i, 1, 460) - 0.5f, Random(i, 2, 460) - 0.5f);
      const Vec2 drift = 0.9f * fall * Vec2(Random(i, 3, 460) - 0.2f, Random(i, 4, 460) - 0.5f);
      const Vec2 side{std::cos(turn * number), std::sin(turn * number)};
      const Vec2 at = from + drift + 0.45f * swing * side;
      // It grows at the start and shrinks at the end, which hides the jump from the ground back to
      // the crown.
      const float size = 0.12f * Smooth(0, 0.05f, life) * Smooth(1, 0.94f, life);
      const float tilt = (1 - fall) * 1.1f * Wave(2.5f * fall + number + 0.25f),
                  spin = turn * (number + 1.5f * fall);
      const Vec3 along{std::cos(spin), 0, std::sin(spin)};
      const Vec3 across = Vec3(-along.z, 0, along.x) * std::cos(tilt) + Vec3(0, std::sin(tilt), 0);
      sheet.Piece(i % leaves, {at.x, 0.03f + height * (1 - fall), at.y}, size * across, size * along);
    }
  });
}

EffectMeshes::Made EffectMeshes::WaterGlints() const {
  constexpr int count = 34;
  const MeshLook look{.picture = Spark(), .dest = adds, .tint = {1, 0.97f, 0.86f, 0.8f}};
  return Bake(assets, look, 10.24f, [&](Sheet& sheet, float round) {
    for (int i = 0; i < count; ++i) {
      // The root spreads the glints evenly over the disc: a quarter of them fall within half the
      // radius, 3.25 m.
      const float away = 6.5f * std::sqrt(Random(i, 0, 470)), angle = turn * Random(i, 1, 470);
      const float times = 2 + std::floor(3 * Random(i, 2, 470));
      // The high power leaves short flashes: a wave at 0.5 gives just 1/64 of the light. The
      // negative half must be cut off first, as an even power would turn it into light.
      const float light = std::pow(std::max(0.f, Wave(times * round + Random(i, 3, 470))), 6.f);
      const float size = 0.02f + 0.24f * light;
      const Vec3 at{away * std::cos(angle) + 0.25f * Wave(round + Random(i, 4, 470)), 0.05f,
                    away * std::sin(angle)};
      sheet.Piece(0, at, {size, 0, 0}, {0, 0, size});
    }
  });
}

EffectMeshes::Made EffectMeshes::LampLight(float height) const {
  const MeshLook shine{
      .picture = Glow(), .dest = adds, .billboard = facing, .tint = {1, 0.72f, 0.36f, 0.32f}};
  const auto flame = [](float round) { return 1 + 0.03f * Wave(7 * round) + 0.03f * Wave(19 * round); };
  Made made = Bake(assets, shine, 12.8f, [&](Sheet& sheet, float round) {
    constexpr Vec3 before{0, -0.22f, 0};  // the lantern, as the camera sees it
    // The light is added up, so the repeated small sizes make the middle brighter.
    for (float size : {0.8f, 0.3f, 0.3f, 0.17f, 0.17f, 0.17f})
      sheet.Piece(0, before, {size * flame(round), 0, 0}, {0, 0, size * flame(round)});
  });
  const MeshLook pool{.picture = Glow(), .dest = adds, .tint = {1, 0.68f, 0.32f, 0.2f}};
  const Made ground = Bake(assets, pool, 12.8f, [&](Sheet& sheet, float round) {
    const float size = 3.2f * flame(round);
    // It floats 6 cm above the ground, so as not to lie in the same plane.
    sheet.Piece(0, {0, 0.06f - height, 0}, {size, 0, 0}, {0, 0, size});
  });
  // The ground light has a look of its own and so needs its own mesh; just its first spec is taken
  // over.
  made.specs.push_back(ground.specs[0]);
  made.triangles += ground.triangles;
  return made;
}

EffectMeshes::Made EffectMeshes::WindowLight(const std::vector<Vec3>& windows, Vec3 origin) const {
  const MeshLook look{.picture = Panes(), .dest = adds, .tint = {1, 0.74f, 0.4f, 0.3f}};
  return Bake(assets, look, 12.8f, [&](Sheet& sheet, float round) {
    for (size_t i = 0; i < windows.size(); ++i) {
      // The choice does not depend on `round`, or windows would go on and off during the loop.
      // About 60 percent are lit.
      if (Random(static_cast<int>(i), static_cast<int>(windows.size()), 481) > 0.6f) continue;
      const float flame = 1 + 0.012f * Wave(11 * round + 0.3f * static_cast<float>(i));
      const Vec3 before = windows[i] + Vec3(0, 0, windows[i].z > 0 ? 0.09f : -0.09f);  // the glass
      // Windows are measured from the house's foot, but the mesh from where the effect stands,
      // hence the subtraction.
      sheet.Piece(0, before - origin, {0.5f * flame, 0, 0}, {0, 0.62f * flame, 0});
    }
  });
}
