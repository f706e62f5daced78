#include "people_clothes.h"

#include <glm/gtc/constants.hpp>

void AddWrap(Body& body, const std::vector<Hem>& hems, IVec2 cells, const Paint& paint, IVec2 pixels) {
  std::vector<Ring> rings;
  for (const Hem& hem : hems) rings.push_back(body.Around(hem.y, hem.out));
  body.surface.Add(
      {.cells = cells, .shape = Tube(rings), .paint = paint, .bones = body.Trunk(), .pixels = pixels});
}

void AddSkirt(Body& body, float top, float bottom, float flare, const Paint& paint, IVec2 pixels) {
  std::vector<Ring> rings;
  for (int i = 0; i <= 4; ++i) {
    const float t = static_cast<float>(i) / 4, y = glm::mix(top, bottom, t);
    Ring ring = body.Around(std::max(y, 0.90f), 0.016f + flare * t);
    ring.center.y = y;
    ring.square = 2.2f;
    rings.push_back(ring);
  }
  body.surface.Add(
      {.cells = {20, 6}, .shape = Tube(rings), .paint = paint, .bones = body.Skirt(), .pixels = pixels});
}

void AddBelt(Body& body, float y, float width, const Paint& paint) {
  const Ring middle = body.Around(y, 0.020f);
  std::vector<Ring> rings(5, middle);
  const float offsets[] = {0.5f, 0.46f, 0, -0.46f, -0.5f}, out[] = {-0.012f, 0, 0.002f, 0, -0.012f};
  for (size_t i = 0; i < rings.size(); ++i) {
    rings[i] = body.Around(y + offsets[i] * width, 0.020f + out[i]);
    rings[i].square = 2.2f;
  }
  body.surface.Add(
      {.cells = {16, 4}, .shape = Tube(rings), .paint = paint, .bones = body.Trunk(), .pixels = {176, 24}});
}

void AddShoulders(Body& body, float size, int shells, const Paint& paint, bool both) {
  const int collar = body.skeleton.Find("Bip01 R Clavicle"), arm = body.skeleton.Find("Bip01 R UpperArm");
  const Vec3 joint = body.skeleton.At(arm);
  const Binding bones = [=](Vec3 place) {
    const float down = 0.35f + 0.55f * SmoothStep((joint.y + 0.03f - place.y) / 0.12f);
    return std::vector<BoneWeight>{{arm, down}, {collar, 1 - down}};
  };
  for (int shell = 0; shell < shells; ++shell) {
    const float lower = static_cast<float>(shell);
    const Vec3 middle = joint + Vec3(0.012f + 0.022f * lower, 0.008f - 0.052f * lower, 0);
    const float radius = size * (1 - 0.07f * lower);
    // A bowl over the shoulder: from its top outwards and down.
    const auto bowl = [=](Vec2 at) {
      const float around = (0.5f - at.x) * 1.16f * glm::pi<float>(),
                  down = (0.04f + 0.56f * at.y) * glm::pi<float>();
      const float rim = 1 + 0.07f * at.y * at.y;
      const Vec3 out{std::sin(down) * std::cos(around), std::cos(down), -std::sin(down) * std::sin(around)};
      // It leans outwards with the slope of the shoulder.
      return middle + Euler(0, 0, -24) * (out * Vec3(1.02f, 0.86f, 1.08f) * radius * rim);
    };
    body.surface.Add(
        {.cells = {9, 5}, .shape = bowl, .paint = paint, .bones = bones, .pixels = {72, 48}, .both = both});
  }
}

void AddCuffs(Body& body, float from, float to, float out, float flare, const Paint& paint) {
  const Vec3 elbow = body.skeleton.At(body.skeleton.Find("Bip01 R Forearm"));
  const Vec3 wrist = body.skeleton.At(body.skeleton.Find("Bip01 R Hand"));
  const float thick = body.looks.stout * (body.looks.woman ? 0.82f : 1);
  std::vector<Ring> rings;
  for (int i = 0; i <= 3; ++i) {
    const float t = static_cast<float>(i) / 3, along = glm::mix(from, to, t);
    const float radius = glm::mix(0.048f, 0.030f, along) * thick + out + flare * t * t;
    rings.push_back({glm::mix(elbow, wrist, along), radius, radius, radius});
  }
  body.surface.Add({.cells = {9, 3},
                    .shape = Tube(rings),
                    .paint = paint,
                    .bones = body.Arm(),
                    .pixels = {64, 40},
                    .both = true});
}

void AddScarf(Body& body, float thick, const Paint& paint) {
  const float wide = (body.looks.woman ? 0.078f : 0.092f) * body.looks.stout;
  const auto ring = [=](Vec2 at) {
    const float around = at.x * glm::two_pi<float>(), turn = at.y * glm::two_pi<float>();
    const float fold = 1 + 0.16f * std::sin(around * 5 + 2);
    const Vec3 out{std::sin(around), 0, -std::cos(around)};
    const float front = 0.5f - 0.5f * std::cos(around);
    const Vec3 middle =
        Vec3(0, 1.505f - 0.045f * front, -0.008f) + out * wide * Vec3(1.15f, 1, 1 + 0.12f * front);
    return middle + (out * -std::cos(turn) * 0.9f + Vec3(0, std::sin(turn), 0)) * thick * fold;
  };
  body.surface.Add(
      {.cells = {14, 6}, .shape = ring, .paint = paint, .bones = body.Trunk(), .pixels = {128, 48}});
}
