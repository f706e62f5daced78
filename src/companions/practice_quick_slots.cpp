/*
 * Keeps the quick slots that belong to a character, describes them to the client and carries out
 * what lies in them. The slots themselves are stored with the belongings and are filled on the
 * first description after the hero is in the world. An item slot remembers the kind of item, and
 * its place in the bags is looked up whenever it is needed. Changes wait briefly, one at a time,
 * and then raise the slots' revision.
 */
#include <span>
#include <string>

#include "companions/item_list.h"
#include "companions/practice_emotions.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_skills.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "inventory/quick_slots.h"
#include "session/quick_slots_document.h"

namespace {
constexpr int slots = 36;
constexpr size_t potions = 6;      // after the skills
constexpr double answering = 0.3;  // s
}  // namespace

// The player's quick slots. At first they hold the skills of the class, and potions.
class PracticeQuickSlots : public PracticeAddition {
 public:
  explicit PracticeQuickSlots(PracticeSession& session);
  // A change still waiting from before must not block the slots of the new character.
  void Enter() override { pending = false; }

 private:
  using Arguments = std::span<const int32_t>;

  std::string Describe();
  void Fill();
  bool Use(Arguments arguments);
  bool Change(int revision, const QzQuickSlot& slot);
  const QzItemState* Thing(const QzQuickSlot& slot) const;

  PracticeSkills& skills = server.Get<PracticeSkills>();
  PracticeInventory& inventory = server.Get<PracticeInventory>();
  PracticeEmotions& emotions = server.Get<PracticeEmotions>();
  bool pending = false;
};

const PartOfVillage<PracticeQuickSlots> added;

PracticeQuickSlots::PracticeQuickSlots(PracticeSession& session) : PracticeAddition(session) {
  server.On("quickSlots", [this] { return Describe(); });
  server.OnWorldAction("quick_use", [this](Arguments a) { return Use(a); });
  // The slots' revision, a slot, what kind of thing it gets, its place, the bags' revision, and the item.
  server.OnWorldAction("quick_bind", [this](Arguments a) {
    return a.size() == 6 && Change(a[0], {.index = a[1], .type = a[2], .position = a[3], .vnum = a[5]});
  });
  server.OnWorldAction("quick_clear",
                       [this](Arguments a) { return a.size() == 2 && Change(a[0], {.index = a[1]}); });
}

void PracticeQuickSlots::Fill() {
  PracticeBelongings& own = inventory.Own();
  for (int i = 0; i < slots; ++i) own.quickSlots.push_back({.index = i});
  // Skills take the slots from 0 on and the potions then go to 6 and 7, so there is room for six
  // skills before the potions overwrite one.
  for (size_t i = 0; const int skill : skills.Learned()) {
    own.quickSlots[i].type = QuickSlotType::skill;
    own.quickSlots[i].skill = skill;
    own.quickSlots[i++].position = QzQuickSlotPolicy::SkillPosition(skill);
  }
  for (size_t i = potions; const int potion : {practice_items::smallPotion, practice_items::manaPotion}) {
    own.quickSlots[i].type = QuickSlotType::item;
    own.quickSlots[i++].vnum = potion;
  }
}

std::string PracticeQuickSlots::Describe() {
  PracticeBelongings& own = inventory.Own();
  const QzActorSnapshot& player = world.hero.Actor();
  // Done here and not on entering, because the learned skills belong to a hero who must be there
  // first. A filled list is left as it is.
  if (player.id > 0 && own.quickSlots.empty()) Fill();
  QzQuickSnapshot snapshot{.owner = player.playerId, .worldEpoch = world.hero.Epoch()};
  snapshot.revision = own.quickRevision;
  snapshot.ready = true;
  snapshot.pending = pending;
  snapshot.slots = own.quickSlots;
  // Changes the copy for the client alone. An item that has run out shows as an empty slot, while
  // the stored one still knows its vnum and shows again once there is a new one.
  for (QzQuickSlot& slot : snapshot.slots) {
    if (slot.type != QuickSlotType::item) continue;
    if (const QzItemState* item = Thing(slot))
      slot.position = item->cell;
    else
      slot = {.index = slot.index};
  }
  return WriteRecord(snapshot);
}

// Wherever it lies now. None: all were used up, and the slot waits for the next.
const QzItemState* PracticeQuickSlots::Thing(const QzQuickSlot& slot) const {
  const PracticeBelongings& own = inventory.Own();
  // The place the slot was bound to comes first, which matters when several stacks of the same
  // item lie in the bags.
  const QzItemState* there = own.At(static_cast<int>(slot.position));
  if (there && there->vnum == slot.vnum) return there;
  return FindIn(own.bags.items, slot.vnum, &QzItemState::vnum);
}

bool PracticeQuickSlots::Change(int revision, const QzQuickSlot& slot) {
  const PracticeBelongings& own = inventory.Own();
  // The index is checked here because it is used without a further check once the wait is over.
  if (pending || revision != own.quickRevision || slot.index < 0 || slot.index >= slots) return false;
  pending = true;
  world.After(answering, [this, slot] {
    pending = false;
    PracticeBelongings& all = inventory.Own();
    // To clear a slot, the client's request holds nothing but the index, so the defaults overwrite
    // what was there.
    all.quickSlots[size_t(slot.index)] = slot;
    ++all.quickRevision;
    if (slot.type != QuickSlotType::skill) return;
    // The client names a skill by its position, whereas Use needs its number. It is found among
    // the learned skills by comparing positions.
    for (const int skill : skills.Learned())
      if (QzQuickSlotPolicy::SkillPosition(skill) == slot.position)
        all.quickSlots[size_t(slot.index)].skill = skill;
  });
  return true;
}

// Of the slots' revision, a slot, the bags' revision and another player.
bool PracticeQuickSlots::Use(Arguments a) {
  const PracticeBelongings& own = inventory.Own();
  // Measured against the stored list, so nothing can be used before Fill has run.
  if (a.size() != 4 || a[0] != own.quickRevision || a[1] < 0 || a[1] >= std::ssize(own.quickSlots))
    return false;
  const QzQuickSlot& slot = own.quickSlots[size_t(a[1])];
  if (slot.type == QuickSlotType::skill) return skills.Use(slot.skill);
  if (slot.type == QuickSlotType::emotion) return emotions.Perform(int(slot.position), a[3]);
  // Empty slots and used-up items both end as null and are refused.
  const QzItemState* item = slot.type == QuickSlotType::item ? Thing(slot) : nullptr;
  return item && inventory.Use(item->cell);
}
