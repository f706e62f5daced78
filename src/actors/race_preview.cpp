#include "actors/race_preview.h"

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "session/world_document.h"

namespace {
constexpr float zoom = 0.8f;  // near, since most of them are longer than they are high
constexpr double calm = 0.1;  // s between two pictures; they hardly move
}  // namespace

RacePreview::RacePreview(QzMorvGame& game, int layer) : figure(game, layer, "Qz modellnézet") {
  figure.angle = 330;
  figure.pause = calm;
}

void RacePreview::Release() {
  figure.Release();
  shownRace = 0;
}

bool RacePreview::Draw(int race, const Rect& area) {
  if (std::exchange(shownRace, race) != race) Show();
  figure.Draw(area, zoom, false);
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
