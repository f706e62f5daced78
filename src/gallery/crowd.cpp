/*
 * Surrounds the own player with made-up ones by adding snapshots to the world state and letting
 * the actors catch up with it. Each is a copy of the own player, and what sets it apart is worked
 * out from its number alone, so a crowd looks the same in every run. Ids count from 1000 in every
 * call.
 */
#include "gallery/crowd.h"

#include <cmath>

#include "actors/actors.h"
#include "game/game.h"
#include "session/world_document.h"

namespace {

constexpr int64_t firstId = 1000;
constexpr float nearest = 250, apart = 210;  // cm
constexpr float turn = 2.39996f;             // radians; leaves no gaps
constexpr int64_t ranks[] = {0, 60'000, 150'000, 2'600'000, -900'000, 48'000'000, 230'000'000};

constexpr const char *firstHalves[] = {"Hold", "Vas", "Szél", "Vihar", "Ezüst",
                                       "Éj",   "Nap", "Kis",  "Jég",   "Tűz"},
                     *secondHalves[] = {"farkas", "sólyom", "virág",   "kard",  "medve",
                                        "lány",   "harcos", "szarvas", "mókus", "vándor"};

QzActorSnapshot Somebody(const QzActorSnapshot& own, int number) {
  constexpr int weapons[] = {19, 1009, 19, 5009};  // by class
  const auto i = static_cast<size_t>(number);
  QzActorSnapshot somebody = own;
  somebody.id = firstId + number;
  somebody.playerId = somebody.id;
  somebody.race = number % 8;
  somebody.parts = {0, weapons[number % 4]};
  // The shift by i / 10 keeps the pairs different for a hundred people: 0 is Holdfarkas, 10 is
  // Holdsólyom, and 100 is Holdfarkas again.
  somebody.name = std::string(firstHalves[i % 10]) + secondHalves[(i / 10 + i) % 10];
  somebody.level = 1 + number * 7 % 99;
  // One in five gets 2: the integer division gives 1 just for a remainder of 4.
  somebody.language = 1 + number % 5 / 4;
  somebody.alignmentKnown = true;
  somebody.alignment = ranks[i % std::size(ranks)];
  const float angle = turn * static_cast<float>(number);
  // The square root keeps the crowd evenly dense: number 0 stands 250 cm away, 1 at 460 and 4 at
  // 670.
  const float away = nearest + apart * std::sqrt(static_cast<float>(number));
  somebody.x += away * std::sin(angle);
  somebody.y += away * std::cos(angle);
  somebody.angle = glm::degrees(angle) + 180;
  return somebody;
}

}  // namespace

void GatherCrowd(QzMorvGame& game, int people) {
  QzWorldSnapshot& state = *game.state;
  for (int i = 0; i < people; ++i) state.actors.push_back(Somebody(*state.main, i));
  for (int i = 0; i < people; ++i) game.actors->SynchronizeActors();  // at least one comes each time
}
