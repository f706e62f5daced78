/*
 * Answers two actions of the client: a greeting, after which the guide is ready, and a route,
 * which puts the player beside the person it belongs to. Both are accepted at once and take effect
 * later through world.After. Enter takes the readiness back, so after each entry a greeting must
 * have finished before a route is accepted.
 */
#include <algorithm>

#include "companions/guide_people.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "engine/base/find.h"

namespace {

constexpr double thinking = 0.4, leading = 0.6;  // s
constexpr float beside = 220;                    // cm from whom the player is taken to
constexpr float villageSize = 10'000;            // cm

}  // namespace

// Takes players to the people of the village whom their guide tells of.
class PracticeGuide : public PracticeAddition {
 public:
  explicit PracticeGuide(PracticeSession& session) : PracticeAddition(session) {
    server.OnWorldAction("guide_hello267", [this](auto a) { return a.empty() && Greet(); });
    server.OnWorldAction("guide_npc267", [this](auto a) { return a.size() == 1 && Lead(a[0]); });
  }
  void Enter() override { told.ready = false; }
  void DescribeSystems(QzSystems& systems) const override { systems.guide267 = told; }

 private:
  bool Greet() {
    world.After(thinking, [this] {
      told.ready = true;
      ++told.revision;
    });
    return true;
  }

  bool Lead(int route) {
    const auto* person = std::ranges::find(guide_people::all, route, &GuidePerson::route);
    const Vec2 square(villageX, villageY);
    if (!told.ready || person == std::end(guide_people::all) || !world.hero.Acts() ||
        glm::distance(world.hero.Place(), square) > villageSize)
      return false;
    world.After(leading, [this, race = person->race, square] {
      const auto* somebody = FindIf(world.Beings(), [&](const PracticeBeing& being) {
        return being.kind.race == race && glm::distance(being.home, square) < villageSize;
      });
      // The person is looked for only after the delay, and the hero is asked again, because it may
      // have died meanwhile. Then nothing moves, though the action was already accepted.
      if (!somebody || !world.hero.Acts()) return;
      const Vec2 there = somebody->Place(world.Now());
      // The player lands 220 cm from the person, on the side towards the square, and faces them.
      world.hero.Jump(there + beside * glm::normalize(square - there), there);
    });
    return true;
  }

  QzGuideState267 told;
};

const PartOfVillage<PracticeGuide> added;
