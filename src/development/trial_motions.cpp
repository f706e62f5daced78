/*
 * Works out where the wheel, the die and the cups of the trial are at a given time. The wheel and
 * the die store when a motion began and from what; `Angle` and `At` compute the pose from `now`,
 * so drawing changes nothing and frames may be skipped. A call that starts a new motion first
 * reads the present angle or face from the old fields. The cups keep no state: their places follow
 * from the swaps and the time.
 */
#include "development/trial_motions.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "development/trial_rules.h"
#include "session/systems_document.h"

namespace {

// ---- The wheel

constexpr float push = 620;         // degrees each second
constexpr double runsOutFor = 3.4;  // s, as a rule

float Rest(float angle) { return std::fmod(std::fmod(angle, 360.0f) + 360, 360.0f); }

// ---- The die

constexpr Vec3 hand{-5, 2.2f, 0.6f};
constexpr double taking = 0.3, rolling = 1.3;  // s
constexpr float turnsOnItsWay = 150;           // degrees for each unit

// From the hand to the table, and three times up again, each time less.
float Bounce(float part) {
  struct Leap {
    float from, to, height;
  };
  // The first leap begins at -0.28 so that part 0 falls on its peak: `along` is 0 there and the
  // die leaves the hand at `hand.y`. At part 1 no leap matches and the height is 0.
  constexpr Leap leaps[] = {
      {-0.28f, 0.28f, hand.y}, {0.28f, 0.6f, 0.8f}, {0.6f, 0.83f, 0.28f}, {0.83f, 1, 0.07f}};
  for (const Leap& leap : leaps)
    if (part < leap.to) {
      const float along = (part - leap.from) / (leap.to - leap.from) * 2 - 1;
      return leap.height * (1 - along * along);
    }
  return 0;
}

Quat FaceUp(int face) { return FromTo(TrialDie::Direction(face), {0, 1, 0}); }

}  // namespace

void TrialWheel::Push(double now) {
  from = Rest(Angle(now));
  since = now;
  pushed = true;
}

void TrialWheel::StopAt(int number, double now) { StopAtAngle(-field * static_cast<float>(number - 1), now); }
void TrialWheel::StopBetween(double now) {
  // The numbers lie at multiples of 36 degrees, so half a field more is the border between two:
  // 100 becomes 100 - 28 + 18 = 90.
  StopAtAngle(Rest(Angle(now)) - std::fmod(Rest(Angle(now)), field) + field / 2, now);
}

// It slows down evenly, so it takes the longer the farther it has to go.
void TrialWheel::StopAtAngle(float angle, double now) {
  from = Rest(Angle(now));
  since = now;
  pushed = false;
  const float usual = push * static_cast<float>(runsOutFor) / 2;
  // Slowing evenly from `push` to 0 covers 620 * 3.4 / 2 = 1054 degrees in the usual time. Less
  // than one turn is added so that it ends on `angle`, which makes it last from 3.4 to about 4.6
  // s.
  const float way = usual + Rest(angle - from - usual);
  lasts = 2 * way / push;
}

float TrialWheel::Angle(double now) const {
  const auto time = static_cast<float>(now - since);
  if (pushed) return from + push * time;
  // Not stopped yet: without this, `whole` would be 0 in the division below.
  if (lasts == 0) return from;
  const auto whole = static_cast<float>(lasts), passed = std::clamp(time, 0.0f, whole);
  return from + push * passed * (1 - passed / whole / 2);
}

// ---- The die

Vec3 TrialDie::Direction(int face) {
  // Opposite faces add up to seven.
  constexpr Vec3 directions[] = {{0, 1, 0}, {0, 0, 1}, {1, 0, 0}, {-1, 0, 0}, {0, 0, -1}, {0, -1, 0}};
  return directions[std::clamp(face, 1, 6) - 1];
}

void TrialDie::Take(double now) {
  if (inHand) return;
  taken = now;
  before = face;
  inHand = true;
}

void TrialDie::Throw(int rolled, double now) {
  Take(now);
  face = rolled;
  // A die thrown straight from the table still spends 0.3 s in the hand. Until `thrown`, `At`
  // shows the old face, which `Take` had to store in `before` ahead of the change of `face`.
  thrown = std::max(now, taken + taking);
  inHand = false;
}

void TrialDie::Show(int shown) {
  *this = {};
  face = before = std::clamp(shown, 1, 6);
}

double TrialDie::Rests() const { return thrown + rolling; }

TrialDie::Place TrialDie::At(double now) const {
  if (inHand || now < thrown) {
    const auto time = static_cast<float>(now - taken);
    const float up = SmoothStep(time / static_cast<float>(taking));
    const Vec3 shake(0.35f * std::sin(19 * time), 0.3f * std::sin(27 * time), 0);
    return {up * (hand + shake), Euler(up * 460 * time, 130 * up * time, up * 390 * time) * FaceUp(before)};
  }
  const float part = std::clamp(static_cast<float>((now - thrown) / rolling), 0.0f, 1.0f);
  // Falls from 1 to 0, and the way and the extra turns shrink with it, so the die ends on its
  // place with `face` up.
  const float left = (1 - part) * (1 - part);
  const Vec3 position(hand.x * left, Bounce(part), hand.z * left);
  return {position, AngleAxis(-turnsOnItsWay * position.x, {0, 0, 1}) * AngleAxis(200 * left, {0, 1, 0}) *
                        FaceUp(face)};
}

namespace TrialCupGame {

namespace {

constexpr int inRow = 6;
constexpr float aside = 0.45f;  // that two cups pass each other

void Exchange(std::vector<int>& slots, const QzTrialSwap& swap) {
  std::swap(slots[size_t(swap.a)], slots[size_t(swap.b)]);
}

std::vector<QzTrialSwap> Possible(std::span<const QzTrialSwap> swaps, int count) {
  std::vector<QzTrialSwap> possible;
  // A swap that names a cup outside 0 to count - 1 would index beyond the vectors.
  for (const QzTrialSwap& swap : swaps)
    if (std::min(swap.a, swap.b) >= 0 && std::max(swap.a, swap.b) < count) possible.push_back(swap);
  return possible;
}

}  // namespace

// Above its button.
Vec3 Slot(int slot, int count) {
  const int columns = std::min(inRow, count);
  const float x = 14.1f / static_cast<float>(columns) *
                  (static_cast<float>(slot % columns) - static_cast<float>(columns - 1) / 2);
  return {x, count <= inRow ? -0.5f : slot < inRow ? 0.7f : -1.05f, 0};
}

std::vector<int> Slots(int count, std::span<const QzTrialSwap> swaps) {
  std::vector<int> slots(static_cast<size_t>(count));
  std::iota(slots.begin(), slots.end(), 0);
  for (const QzTrialSwap& swap : Possible(swaps, count)) Exchange(slots, swap);
  return slots;
}

float Lift(double time, double until) {
  constexpr double way = 0.45;  // s
  return SmoothStep(static_cast<float>(time / way)) * SmoothStep(static_cast<float>((until - time) / way));
}

std::vector<Vec3> Places(const QzTrialState& trial, double time) {
  const int count = TrialCups(trial.round);
  const std::vector<QzTrialSwap> swaps = Possible(trial.swaps, count);
  const double passed =
      std::clamp((time - showsChest) / (shuffled - showsChest), 0.0, 1.0) * static_cast<double>(swaps.size());
  // The swaps share the 12.5 s evenly: with 5 of them, `passed` is 2.5 at 9.25 s, so two are done
  // and the third is half way.
  const size_t done = std::min(static_cast<size_t>(passed), swaps.size());
  const std::vector<int> slots = Slots(count, std::span(swaps).first(done));
  std::vector<Vec3> places;
  for (const int slot : slots) places.push_back(Slot(slot, count));
  if (done < swaps.size() && time > showsChest) {
    // They pass each other, one nearer and one farther away.
    const float part = SmoothStep(static_cast<float>(passed - static_cast<double>(done)));
    Vec3 &a = places[size_t(swaps[done].a)], &b = places[size_t(swaps[done].b)];
    // `fromA` is a copy because `a` is overwritten before `b` is worked out. The sine is 0 at both
    // ends, so the cups start and finish exactly in their slots.
    const Vec3 fromA = a, way = b - a, nearer{0, 0, -aside * std::sin(part * glm::pi<float>())};
    a = fromA + way * part + nearer;
    b = fromA + way * (1 - part) - nearer;
  }
  return places;
}

}  // namespace TrialCupGame
