/*
 * Draws one race as an npc figure, as large as the area allows at a fixed ratio of 384 to 240.
 * Draw builds the figure only when the race changes, and hands it Aim to place the camera in
 * front. A race that fails to build is logged, and Draw then goes by what the figure says of being
 * ready.
 */
#include "actors/race_preview.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "session/world_document.h"

namespace {
constexpr double calm = 0.1;  // s between two pictures; they hardly move
constexpr Vec2 picture{384, 240};
constexpr PreviewStudio studio{
    {{30, -25, 0}, {1, 0.88f, 0.66f}, 1.2f}, {{15, 145, 0}, {0.6f, 0.8f, 1}, 0.65f}, {0.055f, 0.07f, 0.085f}};

void Aim(Camera& camera, const Bounds& figure) {
  const Vec3& half = figure.extents;
  const float height = std::max(1.0f, 2 * half.y);
  // A width counts as the height it needs at this ratio: 4 m across need 4 * 240 / 384 = 2.5 m.
  const float size = std::max(height, 2 * half.x * picture.y / picture.x);
  camera.nearest = 0.05f;
  camera.farthest = std::max(40.0f, 2 * half.z + 7 * size);
  camera.GetNode().SetPosition(figure.center + Vec3(0, 0.08f * height, 1.2f * half.z + 2.2f * size));
  camera.GetNode().LookAt(figure.center);
}
}  // namespace

RacePreview::RacePreview(QzMorvGame& game, int layer) : figure(game, layer, "Qz modellnézet", studio) {
  figure.angle = 330;
  figure.pause = calm;
}

void RacePreview::Release() {
  figure.Release();
  shownRace = 0;
}

bool RacePreview::Draw(int race, const Rect& area) {
  // The race is stored before Show runs, so one that fails isn't tried again in each pass; after
  // Release it is.
  if (std::exchange(shownRace, race) != race) Show();
  const Vec2 size = picture * std::min(area.width / picture.x, area.height / picture.y);
  const Vec2 corner = area.Center() - size / 2.0f;
  figure.Draw({corner.x, corner.y, size.x, size.y}, Aim);
  return figure.Ready();
}

void RacePreview::Show() {
  try {
    figure.Show({.id = -2, .race = shownRace, .type = ActorType::npc, .name = "Modellnézet"}, false);
  } catch (const std::exception& failure) {
    LogWarning("QZ_V061_DRAGON_PREVIEW_PENDING race=" + std::to_string(shownRace) +
               " type=" + KindOf(failure));
  }
}
