/*
 * Keeps the state of the player's character and decides what it may do. Enter fills it from the
 * kept slot, Open lets it act, and Leave writes the lasting part back and empties the actor.
 * CountStrength derives life, mana, attack and defence anew whenever level, strengths or gear
 * change. Three counters tell the client what is out of date: the epoch for entries and travels,
 * the jumps for places that the server set, and the revision for the stats.
 */
#include "companions/practice_hero.h"

#include <cmath>

#include "companions/practice_beings.h"
#include "engine/base/clock.h"

namespace {

constexpr float freeDistance = 400;  // that a player may walk between two moves, cm
constexpr double movePause = 0.05,
                 breath = 1;  // s; between two moves, and between two that give back life
constexpr double calm = 5;    // s after a wound, until life comes back
constexpr int blessed = 25,
              refreshed = 40;  // percent; more harm, and of the whole mana

constexpr Vec2 market{villageX - 150,
                      villageY - 1500};  // where newcomers look, because most is to be seen there

constexpr int64_t respect = 50'000;              // rank points for each level
constexpr int pointsEach = 3, firstPoints = 12;  // to strengthen oneself with: of a level, and to begin with
constexpr int64_t weak = 4, strongest = 90;      // a new character's strength, and the highest

// Pairs each strength in the kept slot with its place in the live stats. The order is also the
// number by which a strength is asked for: 0 is vitality, 3 is dexterity. Reordering it would
// raise the wrong one.
constexpr struct {
  int QzCharacterSlot::*kept;
  int64_t QzCharacterStats::*now;
} strengths[] = {{&QzCharacterSlot::vitality, &QzCharacterStats::vitality},
                 {&QzCharacterSlot::intelligence, &QzCharacterStats::intelligence},
                 {&QzCharacterSlot::strength, &QzCharacterStats::strength},
                 {&QzCharacterSlot::dexterity, &QzCharacterStats::dexterity}};

// What the season brings is told by short numbers.
int Sent(int look) {
  constexpr int first = 985020, last = 985084, shorter = 920590;
  // 985020 becomes 64430 and 985084 becomes 64494. Looks outside that range, such as 0 for
  // nothing, stay as they are.
  return look >= first && look <= last ? look - shorter : look;
}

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
  stats = {};
  for (const auto& [kept, now] : strengths) stats.*now = character.*kept;
  stats.attackSpeed = actor.attackSpeed;
  stats.moveSpeed = actor.moveSpeed;
  Grow();
  busyUntil = 0;
  blessings.clear();
  // Starting both here keeps LetRest from paying for the time before the entry, and gives Leave
  // the beginning of the minutes played.
  rested = entered = clock.Now();
  if (character.playMinutes == 0) Face(market);
}

void PracticeHero::Travel(Vec2 place) {
  open = false;
  ++epoch;
  Put(place, actor.angle);
  StopActing();
}

// To the strength of its level, and in full health.
void PracticeHero::Grow() {
  stats.nextExp = 120 * actor.level;
  actor.alignmentKnown = true;
  actor.alignment = respect * actor.level;
  CountStrength();
  actor.hp = actor.maxHp;
  actor.mp = actor.maxMp;
}

// A strength counts only above what a newcomer has. At level 10 with vitality 14 and plain gear,
// the most life is 700 + 600 + 20 * 10 = 1500. Present life and mana are left alone here; Grow
// fills them afterwards.
void PracticeHero::CountStrength() {
  actor.maxHp = 700 + 60 * actor.level + 20 * (stats.vitality - weak) + gear.life;
  actor.maxMp = 240 + 20 * actor.level + 10 * (stats.intelligence - weak);
  stats.attackMin = 6 + 4 * actor.level + gear.harm + stats.strength - weak;
  stats.attackMax = 16 + 6 * actor.level + gear.harm + stats.strength - weak;
  stats.defense = 2 * actor.level + gear.guard + stats.dexterity - weak;
  ++revision;
}

// Nothing stores the free points; they are what the level has given less what the strengths show.
// At level 5 that is 12 + 15 = 27, and with vitality at 6 and the rest at 4, 25 are left.
int PracticeHero::StatPoints() const {
  int64_t spent = 0;
  for (const auto& strength : strengths) spent += stats.*strength.now - weak;
  return firstPoints + pointsEach * actor.level - static_cast<int>(spent);
}

// The first argument is the revision that the asker knows. Raising changes the revision, so a
// request repeated with the old one is refused. The range of stat is tested before it is used as
// an index, and Raise itself tests nothing.
bool PracticeHero::CanRaise(int character, int stat) const {
  return character == revision && Acts() && stat >= 0 && stat < int(std::size(strengths)) &&
         stats.*strengths[stat].now < strongest && StatPoints() > 0;
}

void PracticeHero::Raise(int stat) {
  ++(stats.*strengths[stat].now);
  CountStrength();
}

void PracticeHero::Wear(const PracticeGear& worn) {
  gear = worn;
  actor.equippedWeapon = gear.weapon;
  actor.parts = {Sent(gear.armour), Sent(gear.weapon), 0, gear.hair, gear.wings, gear.aura};
  actor.shiningKnown = true;
  actor.shining = gear.glows;
  CountStrength();
}

// On a mount, any race means getting down; the race matters only when getting up.
void PracticeHero::Ride(int race) { actor.mountVnum = actor.mountVnum ? 0 : static_cast<uint32_t>(race); }

void PracticeHero::Leave(QzCharacterSlot& character) {
  open = false;
  character.x = static_cast<int>(actor.x);
  character.y = static_cast<int>(actor.y);
  character.level = actor.level;
  // Rounded up, so even a visit of a few seconds counts as a minute, and the character no longer
  // enters as a newcomer who is turned to the market.
  character.playMinutes += static_cast<int64_t>(std::ceil((clock.Now() - entered) / 60));
  for (const auto& [kept, now] : strengths) character.*kept = static_cast<int>(stats.*now);
  actor = {};
}

void PracticeHero::Put(Vec2 place, float angle) {
  actor.x = place.x;
  actor.y = place.y;
  actor.angle = angle;
}

// Angle 0 looks along +y and 90 along +x.
Vec2 PracticeHero::Ahead(float distance) const {
  const float angle = glm::radians(actor.angle);
  return Place() + distance * Vec2(std::sin(angle), std::cos(angle));
}

// The number returned belongs to this action alone. Work that is due later can pass it to Does,
// which is false once the time is over, StopActing was called or a newer action has begun.
int PracticeHero::Begin(double seconds) {
  busyUntil = clock.Now() + seconds;
  return ++action;
}

bool PracticeHero::Does(int some) const { return some == action && clock.Now() < busyUntil; }

void PracticeHero::Jump(Vec2 place, Vec2 facing) {
  Put(place, actor.angle);
  Face(facing);
  ++jumps;
}

void PracticeHero::Face(Vec2 place) { actor.angle = PracticeBeing::Heading(place - Place()); }

// A blessing adds its percent once, however many last. A blow of 40 at 100 percent then makes 40 *
// 125 / 100 = 50. Blessed is asked because those that have run out stay in the map.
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
  // This lies in the future, so LetRest gives nothing for 5 s and the first breath comes 6 s after
  // the last wound.
  rested = clock.Now() + calm;
  actor.hp = std::max<int64_t>(0, actor.hp - harm);
  actor.dead = actor.hp == 0;
  if (actor.dead) died = clock.Now();
}

// With a guard of 25, a harm of 100 becomes 80. At least 1 always gets through.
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
  Put(SquareNear(Place()), actor.angle);
  ++jumps;
  return true;
}

// Gives one share for each whole second since rested and keeps the remainder, so it doesn't matter
// how often it is called. While the hero is dead, rested moves along with the clock, so that time
// is never made up for.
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
  // One gain can bring several levels, since Grow sets the next goal each time. From level 1 with
  // no experience, 400 pays 120 and then 240, and leaves 40 at level 3. At the highest level
  // experience only piles up.
  while (stats.exp >= stats.nextExp && actor.level < highestLevel) {
    stats.exp -= stats.nextExp;
    ++actor.level;
    Grow();
  }
  return actor.level > before;
}

// An empty answer means that the move is allowed. Not being ready covers a world not yet open,
// death, and a blow or cast still going on. The angle is tested because Move would store it.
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
  // A refused move is answered too and takes a serial, and the receipt then holds the place where
  // the hero still stands. It doesn't count for the pause between moves.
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
  state.character = {.revision = revision, .statPoints = StatPoints(), .ready = true, .stats = stats};
  // It passes its own revision, so only the other conditions decide which strengths can be raised.
  for (size_t stat = 0; stat < std::size(strengths); ++stat)
    state.character.canAllocate.push_back(CanRaise(revision, static_cast<int>(stat)));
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
