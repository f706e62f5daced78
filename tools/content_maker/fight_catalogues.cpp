/*
 * Derives the fight data from the same clips and skeletons that move the figures, and writes it as
 * three JSON catalogues. Sweep follows edges on moving bones through a swing and notes where they
 * are; Strike uses it for the players' blows and Incoming for the dog's bite. Spheres describes
 * the bodies that can be struck. What goes into the files passes through InFile, so that edges and
 * spheres share one space and unit.
 */
#include "assets/incoming_records.h"
#include "catalogues.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "figure_places.h"
#include "horse.h"
#include "people.h"
#include "people_body.h"
#include "people_kinds.h"
#include "people_riding.h"
#include "people_weapons.h"
#include "wild_dog.h"

// Weapons touch where they are seen, because their ways are those of the figures' own clips.

namespace {

constexpr int comboSteps = 4;
// Blows with a weapon count on from 14, so four steps take 14 to 17; the bare hand has one blow,
// with 13.
constexpr int firstIndex = 14, bareIndex = 13;  // by which the server names motions
constexpr float samplesPerSecond = 120;

constexpr int dog = 101, stone = 8001;

// From metres with y up to centimetres with z up: {0, 0.2, 0} becomes {0, 0, 20}. Subtracting from
// 0 keeps a zero positive, where a minus sign would give -0.
Vec3 InFile(Vec3 metres) { return Vec3(0 - metres.x, 0 - metres.z, metres.y) * 100.0f; }

// What flies through the air: from one place on a bone to another.
struct Edge {
  std::string bone;
  Vec3 from, to;
};

QzSweepGroup Sweep(const FigurePlaces& places, const std::vector<Edge>& edges, Swing swing) {
  QzSweepGroup group{.start = swing.from, .end = swing.until, .hittingType = 1};
  // A swing of 0.25 s gives 30 steps and 31 samples, both ends included. It has to last at least
  // 1/120 s, since the time below is divided by steps.
  const int steps = static_cast<int>((swing.until - swing.from) * samplesPerSecond);
  for (int i = 0; i <= steps; ++i)
    for (const Edge& edge : edges) {
      const float time = glm::mix(swing.from, swing.until, static_cast<float>(i) / static_cast<float>(steps));
      const Mat4 hand = places.At(edge.bone, time);
      const Vec3 a = InFile(TransformPoint(hand, edge.from)), b = InFile(TransformPoint(hand, edge.to));
      // Edges take turns within one moment, so a pair of daggers gives two samples in a row with
      // the same time.
      group.samples.push_back({time, a.x, a.y, a.z, b.x, b.y, b.z, strikeRadius});
    }
  return group;
}

QzSweepClip Strike(int race, const Kind& kind, int step, bool rides) {
  const Skeleton bones = PeopleBones(IsWoman(race));
  const Figure clip =
      rides ? StrikingFromSaddle(bones, kind.weapon, step) : Striking(bones, kind.weapon, step);
  const Blade blade = BladeOf(kind.weapon);
  std::vector<Edge> edges{{"equip_right_hand", {0, blade.from, 0}, {0, blade.to, 0}}};
  // The second dagger has the measures of the first, on the left hand's bone.
  if (kind.weapon == Weapon::Daggers) edges.push_back({"equip_left", edges[0].from, edges[0].to});
  QzSweepClip strike{.race = race, .subtype = kind.subtype, .step = step, .duration = clip.seconds};
  strike.mounted = rides;
  strike.groups.push_back(Sweep({bones, clip}, edges, rides ? saddleSwing : blowSwing));
  // The rider's clip doesn't contain the height of the saddle. It is added to z, which is up in
  // the file, and in centimetres because the samples are already converted.
  if (rides)
    for (QzSweepSample& sample : strike.groups[0].samples)
      sample.az += saddlePlace.y * 100, sample.bz += saddlePlace.y * 100;
  constexpr int keys = 20;
  for (int i = 0; i <= keys; ++i) {
    const float time = clip.seconds * static_cast<float>(i) / keys;
    // How far the blow carries the body forward, which is towards negative y in the file. In the
    // saddle the root stays at 0.
    strike.root.push_back({time, 0, InFile({0, 0, rides ? 0 : CarriedBy(step, time)}).y, 0});
  }
  return strike;
}

std::vector<QzSweepClip> Strikes(int race) {
  std::vector<QzSweepClip> strikes;
  const std::string combos = "appearance/combos-v020/" + std::to_string(race) + '/',
                    others = "appearance/combos-v063/" + std::to_string(race) + '/';
  for (const Kind& kind : KindsOf(race)) {
    // A bow has no edge to sweep, so it gets no strikes; the reactions in Incoming still include
    // it.
    if (kind.weapon == Weapon::Bow) continue;
    const bool bare = kind.weapon == Weapon::None;
    for (int step = 0; step < (bare ? 1 : comboSteps); ++step) {
      strikes.push_back(Strike(race, kind, step, false));
      strikes.back().clip = bare ? others + "general/attack.gr2" : combos + kind.name + '/' + Combo(step);
      strikes.back().index = bare ? bareIndex : firstIndex + step;
    }
    // Nobody strikes from the saddle with bare hands. These blows reuse the indices from 14 on,
    // and the mounted flag tells them from those on foot.
    for (int step = 0; !bare && step < saddleBlows; ++step) {
      QzSweepClip strike = Strike(race, kind, step, true);
      strike.clip = others + "horse_" + kind.name + '/' + Combo(step);
      strike.index = firstIndex + step;
      strikes.push_back(std::move(strike));
    }
  }
  return strikes;
}

// Spheres along a body; places are the bones' own, m.
struct Ball {
  const char* bone;
  Vec3 at;
  float radius;
};
std::vector<QzDefendingSphere> Spheres(std::initializer_list<Ball> balls) {
  std::vector<QzDefendingSphere> spheres;
  for (const Ball& ball : balls) {
    const Vec3 at = InFile(ball.at);
    // Centre and radius are both scaled to centimetres; a radius of 0.17 becomes 17.
    spheres.push_back({true, ball.bone, at.x, at.y, at.z, ball.radius * 100});
  }
  return spheres;
}

std::string Melee() {
  QzSweepData data{.schema = 1};
  for (int race = 0; race < static_cast<int>(classes.size()); ++race)
    for (QzSweepClip& strike : Strikes(race)) data.clips.push_back(std::move(strike));
  data.bodies = {{ActorFolder(dog), Spheres({{"Bip01 Pelvis", {0, 0, -0.04f}, 0.17f},
                                             {"Bip01 Spine", {0, 0, 0}, 0.17f},
                                             {"Bip01 Spine2", {0, 0, 0.06f}, 0.18f},
                                             {"Bip01 Head", {0, 0, 0.06f}, 0.14f}})},
                 {ActorFolder(stone), Spheres({{"Crystal1", {0, 0.2f, 0}, 0.42f}})}};
  return WriteRecord(data);
}

// The dogs of the meadow bite.
std::string Incoming() {
  const DogClips clips = WildDogClips();
  const Skeleton bones = DogBones();
  QzIncomingProfileV154 bite{.id = dog, .hittingType = 2, .motionType = 2, .duration = clips.attack.seconds};
  bite.clip = ActorFolder(dog) + "attack.gr2";
  bite.invisible = 0.3f;
  // The biting edge reaches from the head bone's origin 18 cm along its z axis and slightly down.
  bite.groups.push_back(
      Sweep({bones, clips.attack}, {{"Bip01 Head", {0, 0, 0}, {0, -0.02f, 0.18f}}}, dogBite));
  QzIncomingDataV154 data{incomingSchema, {std::move(bite)}, {}};
  // One reaction for each race, weapon kind and variant, with the path of its clip.
  for (int race = 0; race < static_cast<int>(classes.size()); ++race)
    for (const Kind& kind : KindsOf(race))
      for (int variant = 0; variant < hurtVariants; ++variant)
        data.reactions.push_back({race, variant, kind.name, HurtPath(race, kind, variant)});
  return WriteRecord(data);
}

// All races share the same three spheres and differ only in the folder of their model.
std::string PlayerBodies() {
  QzPlayerBodiesV154 players{incomingSchema, {}};
  for (int race = 0; race < static_cast<int>(classes.size()); ++race)
    players.bodies.push_back({race, std::string("models/") + classes[static_cast<size_t>(race)] + '/',
                              Spheres({{"Bip01 Pelvis", {0, 0, 0}, 0.17f},
                                       {"Bip01 Spine2", {0, 0, 0}, 0.20f},
                                       {"Bip01 Head", {0, 0.08f, 0}, 0.13f}})});
  return WriteRecord(players);
}

}  // namespace

void MakeFightCatalogues(const ContentFolder& assets) {
  assets.Write("combat/v069/melee.json", Melee());
  assets.Write("combat/v154/incoming.json", Incoming());
  assets.Write("combat/v154/player-bodies.json", PlayerBodies());
}
