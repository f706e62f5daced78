/*
 * Lets the hero learn skills with points, books and soul stones, choose a branch and raise stats.
 * Each learning request passes its checks, takes the single place in `working` through Begin, and
 * finishes in a delayed step that calls End. Both raise the revision that the skill requests must
 * carry. Levels, spent points and the branch are kept in the player's belongings, and the Describe
 * methods derive what is shown from them.
 */
#include "companions/practice_growth.h"

#include <algorithm>
#include <ranges>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "development/passive_books.h"
#include "engine/base/find.h"
#include "hud/skill_names.h"
#include "inventory/quick_slots.h"

namespace {

constexpr double learning = 0.3, reading = 0.4, strengthening = 0.1;  // s
// Each of the two aids adds its part: 60, 80 or 100 percent.
constexpr int succeeds = 60, aided = 20;                              // percent of what is read; more of it
constexpr int mostReadings = 50;                                      // for one request
constexpr int firstBook = 20, firstStone = 30;                        // levels
constexpr int firstPoints = 6, choosesAt = 5;
constexpr int supports[] = {121, 122, 124, 129};

// Levels 20 to 29 take books, those from 30 on soul stones.
int BookFor(int level) { return level < firstStone ? practice_items::skillBook : practice_items::soulStone; }

}  // namespace

const PartOfVillage<PracticeGrowth> added;

PracticeGrowth::PracticeGrowth(PracticeSession& session)
    : PracticeAddition(session), inventory(server.Get<PracticeInventory>()) {
  // A request made on an older state is refused, so a double press doesn't spend twice.
  const auto current = [this](Arguments a, size_t count) { return a.size() == count && a[0] == revision; };
  server.OnWorldAction("skill_upgrade", [=, this](Arguments a) { return current(a, 2) && Spend(a[1]); });
  server.OnWorldAction("skill_read", [=, this](Arguments a) { return current(a, 2) && Read(a[1], 1); });
  // The last one: 1 reads once, 0 as long as there is something to read.
  server.OnWorldAction("skill_reader207", [=, this](Arguments a) {
    return current(a, 3) && Read(a[1], a[2] == 1 ? 1 : mostReadings);
  });
  server.OnWorldAction("skill_training", [=, this](Arguments a) { return current(a, 2) && Choose(a[1]); });
  server.OnAction("stat_add", [this](Arguments a) { return a.size() == 2 && AddStrength(a[0], a[1]); });
  inventory.OnRead([this](int cell) { return Open(cell); });
}

void PracticeGrowth::Enter() {
  working = readerKind = readerSerial = 0;
  adding = false;
}

// Each class has 30 ids, 15 to a branch. Race 5 with branch 2 gives 1 + 30 + 15 = 46.
int PracticeGrowth::FirstOf(int branch) const {
  return 1 + 30 * (world.hero.Actor().race % 4) + 15 * (branch - 1);
}

// What is cast; the points that went there come back.
void PracticeGrowth::Unlearn() {
  PracticeBelongings& own = inventory.Own();
  std::erase_if(own.skills, [](const auto& each) { return QzSkillProgress279::Active(each.first); });
  own.spentSkillPoints = 0;
}

// Until the player chooses, men and women of a class have one of its branches each.
int PracticeGrowth::FirstSkill() const {
  // Without a choice, race 6 counts as branch 2 and starts at 76.
  const int chosen = inventory.Own().branch;
  return FirstOf(chosen > 0 ? chosen : world.hero.Actor().race < 4 ? 1 : 2);
}

bool PracticeGrowth::Choose(int branch) {
  // Begin comes last because it already takes the place; a refusal before it leaves nothing to
  // undo.
  if (inventory.Own().branch != 0 || world.hero.Actor().level < choosesAt || branch < 1 || branch > 2 ||
      !Begin(FirstOf(branch)))
    return false;
  world.After(learning, [this, branch] {
    PracticeBelongings& own = inventory.Own();
    // Compared before the branch is stored, since FirstSkill reads it and would agree afterwards.
    // Race 6 that picks branch 1 gets 61 instead of 76 and unlearns; with branch 2 it keeps what
    // it knows.
    if (FirstSkill() != FirstOf(branch)) Unlearn();
    own.branch = branch;
    own.quickSlots.clear();  // they get the skills of the branch
    ++own.quickRevision;
    End();
  });
  return true;
}

// Who is schooled knows those that are cast, some of them well.
int PracticeGrowth::Level(int skill) const {
  constexpr int first[] = {12, 20, 30, 40, 12, 20};
  const PracticeBelongings& own = inventory.Own();
  if (const auto known = own.skills.find(skill); known != own.skills.end()) return known->second;
  // The place within the branch picks the level: skill 48 has index 2 and gets 30. The table has
  // six entries, so Active must hold for no more than the first six of each 15. A stored level
  // goes before this one.
  return own.schooled && QzSkillProgress279::Active(skill) ? first[(skill - 1) % 15] : 0;
}

// Levels below 20 give 0, from 20 on 1, from 30 on 2, and from 40 on 3.
int PracticeGrowth::Grade(int skill) const { return std::clamp(Level(skill) / 10 - 1, 0, 3); }

int PracticeGrowth::Points() const {
  // At level 10 with 4 points spent, 12 are left.
  return firstPoints + world.hero.Actor().level - inventory.Own().spentSkillPoints;
}

const char* PracticeGrowth::Reason(int skill) const {
  const int level = Level(skill);
  // The order matters: work under way or a busy hero hides what the skill itself would need.
  if (working != 0) return "pending";
  if (world.hero.Busy()) return "busy";
  if (level >= QzSkillProgress279::highest) return "maximum";
  if (level >= firstBook) return level < firstStone ? "book" : "stone";
  return Points() > 0 ? "point" : "no_points";
}

// Only one thing is learned at a time. Whoever gets true must see to it that End is called, or all
// further learning stays refused.
bool PracticeGrowth::Begin(int skill) {
  if (working != 0 || !world.hero.Acts()) return false;
  working = skill;
  ++revision;
  return true;
}

void PracticeGrowth::End() {
  working = 0;
  ++revision;
}

bool PracticeGrowth::Spend(int skill) {
  // Compared as text; two plain char pointers would compare addresses.
  if (Reason(skill) != std::string_view("point") || !Begin(skill)) return false;
  world.After(learning, [this, skill] {
    // Must come before the level is raised, since level 0 is the sign of a skill learned for the
    // first time.
    if (Level(skill) == 0) ToQuickSlots(skill);
    // The right side is evaluated first. Otherwise the brackets would insert a 0 that Level finds
    // in place of a schooled level.
    inventory.Own().skills[skill] = Level(skill) + 1;
    ++inventory.Own().spentSkillPoints;
    End();
  });
  return true;
}

void PracticeGrowth::ToQuickSlots(int skill) {
  PracticeBelongings& own = inventory.Own();
  const auto row = own.quickSlots | std::views::take(skillsEach);
  auto* free = FindIn(row, 0, &QzQuickSlot::type);
  // Only the first `skillsEach` slots are used. If they are full, or hold the skill already,
  // nothing changes.
  if (!free || std::ranges::find(row, skill, &QzQuickSlot::skill) != row.end()) return;
  *free = {.index = free->index, .type = QuickSlotType::skill, .skill = skill};
  free->position = QzQuickSlotPolicy::SkillPosition(skill);
  ++own.quickRevision;
}

bool PracticeGrowth::Read(int skill, int times) {
  const int level = Level(skill);
  if (level < firstBook || level >= QzSkillProgress279::highest ||
      inventory.Own().Count(BookFor(level)) == 0 || !Begin(skill))
    return false;
  world.After(reading, [=, this] { ReadOnce(skill, times); });
  return true;
}

void PracticeGrowth::Study(int skill) {
  int chance = succeeds;
  // An aid is used up by the reading whether or not it succeeds.
  for (const int aid : {practice_items::clearMind, practice_items::sageWords})
    if (inventory.Own().TakeAll(aid, 1)) chance += aided;
  if (world.chance.Whole(1, 100) <= chance) inventory.Own().skills[skill] = Level(skill) + 1;
}

void PracticeGrowth::ReadOnce(int skill, int times) {
  const int book = BookFor(Level(skill));
  // The books are counted again at each reading, because they may have left the bags during the
  // wait.
  if (!inventory.Own().TakeAll(book, 1)) return End();
  Study(skill);
  // Stops when the kind of book changes: a skill that goes from 29 to 30 needs soul stones, which
  // the player didn't ask to spend.
  const bool more = times > 1 && BookFor(Level(skill)) == book && Level(skill) < QzSkillProgress279::highest;
  if (!more) return End();
  // Shows the new level between readings, while `working` stays set and keeps other learning out.
  ++revision;
  world.After(reading, [=, this] { ReadOnce(skill, times - 1); });
}

// Books and soul stones open the reader; the book of a skill that isn't cast is read at once.
bool PracticeGrowth::Open(int cell) {
  const PracticeBelongings& own = inventory.Own();
  const int64_t book = own.At(cell)->vnum;
  if (book == practice_items::skillBook || book == practice_items::soulStone) {
    readerKind = book == practice_items::skillBook ? 1 : 2;
    // Rises with each opening, so that the same kind opened twice can still be told apart.
    ++readerSerial;
    return true;
  }
  for (const int skill : supports) {
    const QzItemState* next =
        QzReaderBooks207::Find(skill, Level(skill), world.hero.Actor().level, own.bags.items);
    // The book must be the one that this skill needs at its present level; otherwise the next
    // skill is tried.
    if (!next || next->vnum != book) continue;
    if (!Begin(skill)) return false;
    world.After(reading, [=, this] {
      if (inventory.Own().TakeAll(book, 1)) Study(skill);
      End();
    });
    return true;
  }
  return server.Deny("[LC;Ebből most nem tanulhatsz.;You can't learn from this now.]");
}

// Has a flag of its own, so a stat can be raised while a skill is being learned.
bool PracticeGrowth::AddStrength(int character, int stat) {
  if (adding || !world.hero.CanRaise(character, stat)) return false;
  adding = true;
  world.After(strengthening, [this, stat] {
    adding = false;
    world.hero.Raise(stat);
  });
  return true;
}

// ---- What the player is told

void PracticeGrowth::Describe(QzSkill& skill) const {
  skill.level = Level(skill.id);
  skill.grade = Grade(skill.id);
  skill.upgradeReason = Reason(skill.id);
  skill.canUpgrade = skill.upgradeReason == "point";
  skill.canRead = skill.upgradeReason == "book" || skill.upgradeReason == "stone";
}

void PracticeGrowth::DescribeSkills(QzSkills& skills) const {
  // The number that the player's next request has to send back.
  skills.revision = skills.characterRevision = revision;
  skills.group = inventory.Own().branch;
  skills.training = {.offered = skills.group == 0, .canSelect = working == 0, .pending = working};
  for (int branch = 1; branch <= 2; ++branch) {
    skills.training.branches.push_back({.group = branch});
    for (int i = 0; i < skillsEach; ++i)
      skills.training.branches.back().skills.push_back(FirstOf(branch) + i);
  }
  skills.skillPoints = Points();
  skills.readerKind207 = readerKind;
  skills.readerSerial207 = readerSerial;
  for (const int id : supports)
    skills.readerSupports207.push_back(
        {.id = id, .level = Level(id), .upgradeReason = working != 0 ? "pending" : "book"});
}

// Adds the points and a pending stat to the character, since `adding` doesn't show among the
// skills.
void PracticeGrowth::DescribeState(QzWorldSnapshot& state) const {
  state.character.skillPoints = Points();
  if (adding) state.character.pending = {.kind = "stat"};
}
