#include "people_hair.h"

#include <glm/gtc/constants.hpp>

#include "people_paint.h"

namespace {

Vec3 OnHead(Vec3 from) { return headMiddle + from * headSize; }

Paint Strands(Color color) {
  return [color](const Spot& spot) {
    const float strand = Noise(spot.at.x * 46 + 7, spot.at.y * 2.5f, 81),
                fine = Noise(spot.at.x * 130, spot.at.y * 4, 82);
    // A band of light lies around the head.
    const float up = (spot.place.y - headMiddle.y) / headSize;
    const float shine = std::exp(-900 * (up - 0.072f - 0.014f * strand) * (up - 0.072f - 0.014f * strand));
    const Color lit = Shade(color, 0.66f + 0.42f * strand + 0.18f * fine);
    return Lerp(lit, Lerp(Shade(color, 1.9f), {1, 0.95f, 0.85f}, 0.12f), 0.55f * shine);
  };
}

// The hair that covers the skull, down to its line: high over the forehead, low at the neck.
void AddCap(Body& head, float thick, float forehead, float neck, const Paint& paint) {
  const auto skull = HeadShape(head.looks);
  const auto cap = [=](Vec2 at) {
    const float front = 0.5f - 0.5f * std::cos(at.x * glm::two_pi<float>());  // 1: there
    const float side = std::abs(std::sin(at.x * glm::two_pi<float>()));
    const float line = glm::mix(neck, forehead, SmoothStep((front - 0.50f) / 0.42f)) + 0.015f * side;
    const Vec3 place = skull({at.x, at.y * line});
    const Vec3 out = Normalized(place - OnHead({0, -0.01f, -0.01f}));
    const float ridge = 1 + 0.14f * std::sin(at.x * 62);
    const float rim = SmoothStep((1 - at.y) / 0.16f);
    return place + out * (0.001f + thick * rim * ridge) * headSize;
  };
  head.surface.Add(
      {.cells = {22, 9}, .shape = cap, .paint = paint, .bones = head.Head(), .pixels = {160, 96}});
}

// Hair that lies together and ends in a point. Places are from the middle of the head.
void AddLock(Body& head, Vec3 root, Vec3 bend, Vec3 tip, float width, float thick, const Paint& paint,
             bool both) {
  const auto ring = [&](Vec3 place, float part) {
    return Ring{OnHead(place), width * part, thick * part, thick * part, 1.6f};
  };
  head.surface.Add({.cells = {5, 4},
                    .shape = Tube({ring(root, 0.6f), ring(glm::mix(root, bend, 0.6f), 1),
                                   ring(glm::mix(bend, tip, 0.35f), 0.8f), ring(tip, 0)},
                                  Normalized(root + Vec3(0, 0.001f, 0))),
                    .paint = paint,
                    .bones = head.Head(),
                    .pixels = {24, 24},
                    .both = both});
}

// What hangs from the back of the head, and swings.
void AddTail(Body& head, float width, float length, const Paint& paint) {
  const int first = head.skeleton.Find("Bip01 Ponytail1"), second = first + 1;
  const Vec3 root = head.skeleton.At(first), way = head.skeleton.At(second) - root;
  std::vector<Ring> rings{{root - way * 0.25f, width * 0.35f, width * 0.35f, width * 0.35f}};
  for (const auto& [t, part] :
       {std::pair{0.1f, 0.55f}, {0.45f, 1.f}, {0.8f, 0.95f}, {1.15f, 0.62f}, {1.5f, 0.f}})
    rings.push_back({root + way * t * length + Vec3(0, 0, -0.03f * t), width * part, width * 0.6f * part,
                     width * 0.7f * part});
  head.surface.Add({.cells = {8, 9},
                    .shape = Tube(rings),
                    .paint = paint,
                    .bones = Along(head.skeleton, {head.skeleton.Find("Bip01 Head"), first, second}, 0.04f),
                    .pixels = {64, 96}});
}

void AddKnot(Body& head, Vec3 place, float size, const Paint& paint) {
  const auto ring = [&](float y, float part) {
    return Ring{OnHead(place) + Normalized(place) * y * size, size * part, size * part, size * part};
  };
  head.surface.Add({.cells = {9, 6},
                    .shape = Tube({ring(1.5f, 0), ring(1.35f, 0.62f), ring(0.8f, 1), ring(0.25f, 0.8f),
                                   ring(-0.1f, 0.45f)},
                                  {0, 0.01f, 1}),
                    .paint = paint,
                    .bones = head.Head(),
                    .pixels = {64, 40}});
}

// A ribbon around what is tied.
void AddBand(Body& head, Vec3 place, float size, const Color& color) {
  const Vec3 way = Normalized(place);
  const auto ring = [&](float y, float part) {
    return Ring{OnHead(place) + way * y, size * part, size * part, size * part};
  };
  head.surface.Add(
      {.cells = {8, 3},
       .shape =
           Tube({ring(0.016f, 0.8f), ring(0.012f, 1), ring(-0.012f, 1), ring(-0.016f, 0.8f)}, {0, 0.01f, 1}),
       .paint =
           [color](const Spot& s) { return Shade(color, 0.8f + 0.35f * Noise(s.at.x * 9, s.at.y * 2, 83)); },
       .bones = head.Head(),
       .pixels = {48, 12}});
}

}  // namespace

void AddHair(Body& head, HairStyle style, const Color& band) {
  const Paint paint = Strands(head.looks.hair);
  const auto fringe = [&](float length, float spread) {
    for (const float x : {0.014f, 0.040f, 0.062f})
      AddLock(head, {x * 0.8f, 0.118f, 0.050f}, {x * 1.1f + 0.004f, 0.098f, 0.100f - x * 0.4f},
              {x * spread + 0.010f, 0.060f - length, 0.104f - x * 0.5f}, 0.019f, 0.009f, paint, true);
  };
  const auto temples = [&](float length) {
    AddLock(head, {0.070f, 0.085f, 0.040f}, {0.090f, 0.040f, 0.046f}, {0.084f, -length, 0.050f}, 0.017f,
            0.008f, paint, true);
  };
  switch (style) {
    case HairStyle::Topknot:
      AddCap(head, 0.011f, 0.225f, 0.74f, paint);
      AddKnot(head, {0, 0.125f, -0.062f}, 0.036f, paint);
      AddBand(head, {0, 0.132f, -0.066f}, 0.026f, band);
      AddTail(head, 0.034f, 1.0f, paint);
      temples(0.020f);
      break;
    case HairStyle::Short:
      AddCap(head, 0.017f, 0.235f, 0.72f, paint);
      fringe(0.000f, 1.25f);
      temples(-0.005f);
      for (const float x : {0.022f, 0.060f})
        AddLock(head, {x, 0.130f, 0}, {x * 1.3f, 0.155f, -0.050f}, {x * 1.5f, 0.135f, -0.100f}, 0.024f,
                0.012f, paint, true);
      break;
    case HairStyle::Ponytail:
      AddCap(head, 0.013f, 0.225f, 0.72f, paint);
      AddBand(head, {0, 0.062f, -0.112f}, 0.026f, band);
      AddTail(head, 0.046f, 1.5f, paint);
      fringe(0.010f, 1.35f);
      temples(0.060f);
      break;
    case HairStyle::Spikes:
      AddCap(head, 0.014f, 0.235f, 0.74f, paint);
      fringe(0.004f, 1.3f);
      for (const auto& [root, tip] : {std::pair{Vec3(0.020f, 0.130f, 0.030f), Vec3(0.030f, 0.200f, -0.030f)},
                                      {Vec3(0.055f, 0.115f, 0.005f), Vec3(0.100f, 0.165f, -0.050f)},
                                      {Vec3(0.030f, 0.125f, -0.050f), Vec3(0.040f, 0.180f, -0.135f)},
                                      {Vec3(0.070f, 0.070f, -0.040f), Vec3(0.125f, 0.090f, -0.120f)},
                                      {Vec3(0.035f, 0.060f, -0.090f), Vec3(0.050f, 0.060f, -0.190f)},
                                      {Vec3(0.055f, 0.000f, -0.080f), Vec3(0.085f, -0.040f, -0.150f)}})
        AddLock(head, root, glm::mix(root, tip, 0.55f) + Normalized(root) * 0.012f, tip, 0.030f, 0.016f,
                paint, true);
      temples(0.010f);
      break;
    case HairStyle::Long:
      AddCap(head, 0.015f, 0.225f, 0.76f, paint);
      AddTail(head, 0.085f, 1.7f, paint);
      fringe(0.012f, 1.3f);
      temples(0.110f);
      break;
    case HairStyle::Bun:
      AddCap(head, 0.013f, 0.225f, 0.72f, paint);
      AddKnot(head, {0, 0.100f, -0.092f}, 0.050f, paint);
      AddBand(head, {0, 0.096f, -0.088f}, 0.038f, band);
      fringe(0.008f, 1.4f);
      temples(0.090f);
      break;
  }
}
