#include "companions/practice_quick_slots.h"

#include "companions/practice_session.h"
#include "engine/json/record.h"
#include "session/quick_slots_document.h"
#include "session/skills_document.h"

namespace {
constexpr int slots = 36, revision = 1, skillSlot = 2;
}

PracticeQuickSlots::PracticeQuickSlots(PracticeSession& server, const PracticeWorld& world,
                                       PracticeSkills& skills)
    : world(world), skills(skills) {
  server.On("quickSlots", [this] { return Describe(); });
  server.OnWorldAction("quick_use", [this](auto arguments) { return Use(arguments); });
}

std::string PracticeQuickSlots::Describe() const {
  QzQuickSnapshot snapshot{
      .owner = world.hero.Actor().playerId, .worldEpoch = world.hero.Epoch(), .revision = revision, .ready = true};
  QzSkills known;
  skills.Describe(known);
  for (int i = 0; i < slots; ++i) {
    snapshot.slots.push_back({.index = i});
    if (i < int(known.skills.size()))
      snapshot.slots.back() = {
          .index = i, .type = skillSlot, .skill = known.skills[size_t(i)].id, .position = i + 1};
  }
  return WriteRecord(snapshot);
}

// Of the slots' revision, a slot, the bag's revision and another player.
bool PracticeQuickSlots::Use(std::span<const int32_t> arguments) {
  QzSkills known;
  skills.Describe(known);
  return arguments.size() == 4 && arguments[0] == revision && arguments[1] >= 0 &&
         arguments[1] < int(known.skills.size()) && skills.Use(known.skills[size_t(arguments[1])].id);
}
