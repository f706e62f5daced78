#include <benchmark/benchmark.h>

#include <cmath>

#include "actors/actors.h"
#include "engine/base/log.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound.h"
#include "flat_figures.h"
#include "frame_work.h"
#include "session/skills_document.h"
#include "tests/support/content.h"
#include "tests/support/in_the_village.h"
#include "tests/support/logged_in.h"

// A hundred figures around the player, or two hundred, without a graphics device. They fight: each strikes
// and is struck about once a second, with numbers, flashes, staggering bodies and sounds. That may take twice
// as long as when they only walk. The other peer does only what nobody can do without (see flat_figures.h),
// for a hundred figures of 2,000 vertices. `mixer`: which part of the time the mixer works meanwhile, on a
// thread of its own where there is a sound card. It may be a twentieth.

namespace {

constexpr int classes = 8, frames = 300;
constexpr int weapons[] = {19, 1009, 2009, 3009, 5009, 7009};  // items
constexpr int dog = 101, attack = 2;                           // race, and function of a motion
constexpr int64_t repeated = 1000;                             // ms that events are told again
constexpr int64_t ownBlow = 500;                               // ms
constexpr double frameLength = 1000 / 30.0;                    // ms

// Every third is a dog. They stand around the player, in all directions.
QzActorSnapshot Fighter(int number) {
  QzActorSnapshot fighter{.id = 2 + number, .race = number % classes, .type = ActorType::player};
  fighter.parts = {number % 2, weapons[number % std::size(weapons)], 0, 0, 0, 0};
  if (number % 3 == 0) fighter = {.id = fighter.id, .race = dog, .type = ActorType::monster};
  const float angle = 2.4f * static_cast<float>(number),
              away = 130 * std::sqrt(static_cast<float>(number) + 3);
  fighter.x = villageX + away * std::sin(angle);
  fighter.y = villageY + away * std::cos(angle);
  fighter.attackSpeed = fighter.moveSpeed = 100;
  return fighter;
}

void Walk(QzWorldSnapshot& world, int frame) {
  for (QzActorSnapshot& fighter : world.actors) {
    const double time = frame * frameLength / 1000;
    fighter.path = {.known = true, .fromX = fighter.x, .fromY = fighter.y};
    fighter.path->toX = fighter.x + 200 * std::sin(time);
    fighter.path->toY = fighter.y + 200 * std::cos(time);
    fighter.path->durationMs = 1000;
  }
}

void Fight(QzWorldSnapshot& world, QzSkills& skills, int frame) {
  world.damageEvents.clear();
  world.actorMotionEvents.clear();
  skills.contacts.clear();
  const auto now = static_cast<int64_t>(frame * frameLength);
  const auto figures = static_cast<int64_t>(world.actors.size());
  const int64_t gap = 1000 / figures;                        // ms until somebody else strikes
  skills.meleeSerial = static_cast<int>(1 + now / ownBlow);  // the player strikes, too
  skills.meleeAgeMs = static_cast<int>(now % ownBlow);
  skills.meleeClip = "appearance/combos-v020/0/onehand_sword/combo_01.gr2";
  skills.meleeRate = 1;
  for (int64_t serial = std::max<int64_t>(1, (now - repeated) / gap); serial <= now / gap; ++serial) {
    const int64_t age = now - serial * gap;
    const QzActorSnapshot& attacker = world.actors[serial % figures];
    const QzActorSnapshot& victim = world.actors[serial * 7 % figures];
    world.actorMotionEvents.push_back({.serial = serial, .actor = attacker.id, .func = attack, .ageMs = age});
    world.damageEvents.push_back(
        {.serial = serial, .victim = victim.id, .value = 10 * serial % 999, .ageMs = age});
    world.damageEvents.back().positionKnown = true;
    if (age > 300) continue;
    skills.contacts.push_back({.serial = serial, .owner = world.main->id, .worldEpoch = world.worldEpoch});
    QzHitEventV170& contact = skills.contacts.back();
    contact.victim = victim.id;
    contact.attackSerial = static_cast<int>(serial);
    contact.race = victim.race;
    contact.type = victim.type;
    contact.hittingType = 1;
    contact.ageMs = static_cast<int>(age);
    contact.attackerX = attacker.x, contact.attackerY = attacker.y;
    contact.x = victim.x, contact.y = victim.y;
  }
}

// Mixes a little more than is heard, so that what sounds hardly ends sooner.
class MixerWork {
 public:
  void Frame(Engine& engine) {
    const double start = ThreadTime();
    engine.sound.GetMixer()->Render(more);
    worked += ThreadTime() - start;
    heard += static_cast<double>(more.size()) / 2 / Sound::rate;
  }
  double Part() const { return worked / heard; }

 private:
  std::vector<float> more = std::vector<float>(Sound::rate / 300 * 2);  // a tenth of a frame
  double worked = 0, heard = 0;                                         // s
};

void Frames(benchmark::State& state, int figures, bool fights) {
  const LogCapture log;
  FrameWork work;
  MixerWork mixer;
  for (auto _ : state) {
    state.PauseTiming();
    QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
    world.main = QzActorSnapshot{.id = 1, .type = ActorType::player, .x = villageX, .y = villageY};
    for (int number = 0; number < figures; ++number) world.actors.push_back(Fighter(number));
    QzSkills skills{.worldEpoch = 7};
    LoggedIn client(WriteRecord(world), {.resourceFolder = PracticeFolder() + "/../resources"});
    client.Until([&] { return client.game.actors->All().size() > world.actors.size(); });
    client.Seconds(2);
    work.BeginRun();
    for (int frame = 1; frame <= frames; ++frame) {
      fights ? Fight(world, skills, frame) : Walk(world, frame);
      client.session->Says("tick", world);
      client.session->Says("skills", skills);
      state.ResumeTiming();
      work.Frame(client.engine);
      state.PauseTiming();
      mixer.Frame(client.engine);
    }
    state.ResumeTiming();
  }
  work.Tell(state);
  state.counters["mixer"] = mixer.Part();
}

void HundredFight(benchmark::State& state) { Frames(state, 100, true); }
void TwoHundredFight(benchmark::State& state) { Frames(state, 200, true); }
void PeerHundredWalk(benchmark::State& state) { Frames(state, 100, false); }
void PeerFlatArray(benchmark::State& state) {
  FlatFigures flat(100, std::vector<FigureVertex>(2000, {.bones = {1, 2}, .weights = {0.5f, 0.5f}}));
  FrameWork work;
  for (auto _ : state) {
    work.BeginRun();
    for (int frame = 0; frame < frames; ++frame) work.Frame([&] { flat.Move(); });
  }
  work.Tell(state);
}

BENCHMARK(HundredFight)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(TwoHundredFight)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(PeerHundredWalk)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(PeerFlatArray)->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
