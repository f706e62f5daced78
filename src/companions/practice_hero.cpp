#include "companions/practice_hero.h"

#include <cmath>

#include "companions/practice_beings.h"
#include "engine/base/clock.h"

namespace {

constexpr float freeDistance = 400;  // that a player may walk between two moves, cm
constexpr double movePause = 0.05,
                 breath = 1;  // s; between two moves, and between two that give back life
constexpr double calm = 5;    // s after a wound, until life comes back
constexpr int highestLevel = 99;
constexpr int blessed = 25,
              refreshed = 40;  // percent; more harm, and of the whole mana

constexpr int64_t respect = 50'000;  // rank points for each level

}  // namespace

void PracticeHero::Enter(const QzCharacterSlot& character) {
  open = false;
  ++epoch;
  actor = {.id = 1, .playerId = character.id, .race = character.race};
  actor.type = ActorType::player;
  actor.x = static_cast<float>(character.x);
  actor.y = static_cast<float>(character.y);
  actor.name = character.name;
  actor.level = character.level;
  actor.moveSpeed = 150;
  actor.attackSpeed = 100;
  stats = {.vitality = character.vitality, .intelligence = character.intelligence};
  stats.strength = character.strength;
  stats.dexterity = character.dexterity;
  stats.attackSpeed = actor.attackSpeed;
  stats.moveSpeed = actor.moveSpeed;
  Grow();
  busyUntil = 0;
  blessings.clear();
  rested = clock.Now();
}

// To the strength of its level, and in full health.
void PracticeHero::Grow() {
  actor.hp = actor.maxHp = 700 + 60 * actor.level;
  actor.mp = actor.maxMp = 240 + 20 * actor.level;
  stats.nextExp = 120 * actor.level;
  actor.alignmentKnown = true;
  actor.alignment = respect * actor.level;
  CountStrength();
}

void PracticeHero::CountStrength() {
  stats.attackMin = 6 + 4 * actor.level + gear.harm;
  stats.attackMax = 16 + 6 * actor.level + gear.harm;
  stats.defense = 2 * actor.level + gear.guard;
  ++revision;
}

void PracticeHero::Wear(const PracticeGear& worn) {
  gear = worn;
  actor.equippedWeapon = gear.weapon;
  actor.parts = {gear.armour, gear.weapon, 0, gear.hair, gear.wings, gear.aura};
  actor.shiningKnown = true;
  actor.shining = gear.glows;
  CountStrength();
}

void PracticeHero::Ride(int race) { actor.mountVnum = actor.mountVnum ? 0 : static_cast<uint32_t>(race); }

void PracticeHero::Leave(QzCharacterSlot& character) {
  open = false;
  character.x = static_cast<int>(actor.x);
  character.y = static_cast<int>(actor.y);
  character.level = actor.level;
  actor = {};
}

void PracticeHero::Put(Vec2 place, float angle) {
  actor.x = place.x;
  actor.y = place.y;
  actor.angle = angle;
}

Vec2 PracticeHero::Ahead(float distance) const {
  const float angle = glm::radians(actor.angle);
  return Place() + distance * Vec2(std::sin(angle), std::cos(angle));
}

int PracticeHero::Begin(double seconds) {
  busyUntil = clock.Now() + seconds;
  return ++action;
}

bool PracticeHero::Does(int some) const { return some == action && clock.Now() < busyUntil; }

void PracticeHero::Face(Vec2 place) { actor.angle = PracticeBeing::Heading(place - Place()); }

int PracticeHero::Harm(int percent) {
  if (std::ranges::any_of(blessings, [&](const auto& each) { return Blessed(each.first) > 0; }))
    percent += blessed;
  return chance.Whole(static_cast<int>(stats.attackMin), static_cast<int>(stats.attackMax)) * percent / 100;
}

bool PracticeHero::Spend(int mana) {
  if (actor.mp < mana) return false;
  actor.mp -= mana;
  return true;
}

void PracticeHero::TakeLife(int harm) {
  rested = clock.Now() + calm;
  actor.hp = std::max<int64_t>(0, actor.hp - harm);
  actor.dead = actor.hp == 0;
  if (actor.dead) died = clock.Now();
}

int PracticeHero::Parry(int harm) const { return std::max(1, harm * 100 / (100 + gear.guard)); }

void PracticeHero::Heal(int percent) {
  actor.hp = std::min(actor.maxHp, actor.hp + actor.maxHp * percent / 100);
}

void PracticeHero::Refresh() { actor.mp = std::min(actor.maxMp, actor.mp + actor.maxMp * refreshed / 100); }

void PracticeHero::Bless(int skill, double seconds) { blessings[skill] = clock.Now() + seconds; }

double PracticeHero::Blessed(int skill) const {
  const auto found = blessings.find(skill);
  return found == blessings.end() ? 0 : std::max(0.0, found->second - clock.Now());
}

bool PracticeHero::Restart() {
  if (!open || !actor.dead) return false;
  actor.dead = false;
  actor.hp = actor.maxHp / 2;
  Put({villageX, villageY}, actor.angle);
  ++jumps;
  return true;
}

void PracticeHero::LetRest() {
  if (actor.dead) rested = clock.Now();
  for (; rested + breath <= clock.Now(); rested += breath) {
    actor.hp = std::min(actor.maxHp, actor.hp + actor.maxHp / 100);
    actor.mp = std::min(actor.maxMp, actor.mp + actor.maxMp / 40);
  }
}

bool PracticeHero::Gain(int64_t experience) {
  const int before = actor.level;
  stats.exp += experience;
  ++revision;
  while (stats.exp >= stats.nextExp && actor.level < highestLevel) {
    stats.exp -= stats.nextExp;
    ++actor.level;
    Grow();
  }
  return actor.level > before;
}

std::string_view PracticeHero::Refusal(int x, int y, float angle) const {
  if (!Window().ready) return "not_ready";
  if (!std::isfinite(angle)) return "invalid";
  if (clock.Now() < lastMove + movePause) return "rate";
  if (glm::distance(Vec2(x, y), Place()) > freeDistance) return "step";
  return "";
}

QzMoveReceipt PracticeHero::Move(int x, int y, float angle) {
  const std::string_view refusal = Refusal(x, y, angle);
  if (refusal.empty()) {
    Put({x, y}, angle);
    lastMove = clock.Now();
  }
  QzMoveReceipt receipt{.known = actor.id > 0, .accepted = refusal.empty(), .serial = ++moves};
  receipt.reason = refusal.empty() ? "accepted" : refusal;
  receipt.worldEpoch = epoch;
  receipt.id = actor.id;
  receipt.positionRevision = jumps;
  receipt.x = static_cast<int>(actor.x);
  receipt.y = static_cast<int>(actor.y);
  return receipt;
}

QzMovementWindow PracticeHero::Window() const {
  QzMovementWindow window{.known = actor.id > 0, .ready = Acts() && clock.Now() >= busyUntil};
  window.worldEpoch = epoch;
  window.id = actor.id;
  window.positionRevision = jumps;
  window.x = static_cast<int>(actor.x);
  window.y = static_cast<int>(actor.y);
  window.limitCm = freeDistance;
  return window;
}

void PracticeHero::Describe(QzWorldSnapshot& state) const {
  state.worldEpoch = epoch;
  state.positionRevision = jumps;
  state.level = actor.level;
  state.main = actor;
  if (actor.dead) state.main->deathAgeMs = static_cast<int>((clock.Now() - died) * 1000);
  state.character = {.revision = revision, .ready = true, .stats = stats};
  state.character.canAllocate.resize(4);
  state.ownSkillBuffsKnown = true;
  for (const auto& [skill, until] : blessings) {
    const double left = Blessed(skill);
    if (left == 0) continue;
    state.activeSkillBuffs.push_back(skill);
    state.affects.push_back(
        {.type = skill, .value = blessed, .remainingMs = static_cast<int64_t>(left * 1000)});
  }
  state.vitals = {.known = true, .stamina = 800, .maxStamina = 800};
}
