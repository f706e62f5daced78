/*
 * Makes the people, animals and stones around the squares and works out where each is and how it
 * looks at a given moment. Villagers gives them their ids and turns places relative to a square
 * into places in the world. After that nothing moves step by step: WalkTo and Push write down a
 * way with its start and end time, and Place and Look work out the rest from `now`. All times have
 * to come from one clock, and acting when `next` comes is left to the caller.
 */
#include "companions/practice_beings.h"

#include <algorithm>
#include <cmath>

#include "companions/item_list.h"
#include "engine/base/find.h"

namespace {

constexpr double greeting = 3, greetsAgain = 25;   // s
constexpr float greetsFrom = 450;                  // cm
// 2.4 radians are about 137.5 degrees, close to the golden angle, so that one place after the
// other spreads around the circle and hardly repeats.
constexpr double turn = 2.4;                       // between two of their places around home, radians
constexpr float walkingSpeed = 450, riding = 650;  // cm/s at a speed of 100
constexpr double shortestWalk = 0.001;             // s
constexpr double flight = 0.4, gettingUp = 1.6;    // s; of who is pushed

constexpr int sword = 19, dagger = 1009, bow = 2009, bell = 5009;  // items
using practice_items::bigPotion, practice_items::smallPotion;
using namespace ActorType;

constexpr PracticeKind Person(int type, int race, float roams = 0) {
  return {.type = type, .race = race, .roams = roams, .greets = true};
}
// At 33 percent of 450 cm/s, the roughly 560 cm between two of its places take it 3.8 s. It stands
// for the rest of the 18 s, which count from the start of a walk.
constexpr PracticeKind Stroller(int race) {  // at a walk, with time to look around
  return {.type = npc, .race = race, .speed = 33, .roams = 300, .rests = 18, .greets = true};
}
constexpr PracticeKind Fighter(int race) { return {.type = player, .race = race, .practises = true}; }
constexpr PracticeKind Rider(int race, uint32_t mount, float roams) {
  return {.type = player, .race = race, .roams = roams, .rides = mount};
}
constexpr uint32_t greyHorse = 20204, festiveHorse = 18937;
constexpr PracticeKind fox{.type = npc, .race = 34001, .roams = 250};
constexpr PracticeKind wildDog{.type = monster,
                               .race = 101,
                               .life = 130,
                               .speed = 130,
                               .roams = 400,
                               .sight = 500,
                               .harm = 24,
                               .bitePause = 1.6,
                               .experience = 30,
                               .returns = 15,
                               .leaves = {smallPotion}};
// Changes its own copy, so the plain kind stays. A wildDog's 130 life become 390, its harm 48 and
// its experience 120; kelvorStone's harm stays 0, so it still doesn't fight.
constexpr PracticeKind Fierce(PracticeKind kind, int level) {  // stronger, and worth it
  kind.level = level;
  kind.life *= 3;
  kind.harm *= 2;
  kind.experience *= 4;
  return kind;
}
constexpr PracticeKind kelvorStone{.type = stone,
                                   .race = 8001,
                                   .level = 5,
                                   .life = 900,
                                   .experience = 200,
                                   .returns = 40,
                                   .leaves = {bigPotion, smallPotion, smallPotion}};

// `x` and `y` from the middle of their square.
PracticeBeing Someone(const PracticeKind& kind, const char* name, float x, float y, int weapon = 0) {
  PracticeBeing someone{.kind = kind, .home = Vec2(x, y)};
  QzActorSnapshot& actor = someone.actor;
  actor.type = kind.type;
  actor.race = kind.race;
  actor.name = name;
  actor.level = kind.level;
  actor.hp = actor.maxHp = kind.life;
  actor.moveSpeed = kind.speed;
  actor.attackSpeed = 100;
  actor.mountVnum = kind.rides;
  actor.affectsKnown = true;
  actor.affectFlags = {0, 0};
  // Only players get parts, so Wearing and InWinterClothes, which write to them by index, can take
  // only players.
  if (kind.type == player) actor.parts = {0, weapon, 0, 0, 0, 0};
  return someone;
}
PracticeBeing Wearing(size_t part, int item, PracticeBeing someone) {
  someone.actor.parts[part] = item;
  return someone;
}
constexpr size_t clothes = 0, hair = 3, wings = 4, aura = 5;  // parts

// `suit` is 0 to 2. It picks the coat and is also added to winterCap, so the caps' vnums have to
// follow one another in the order of the coats.
PracticeBeing InWinterClothes(int suit, PracticeBeing someone) {
  constexpr int coats[] = {practice_items::santasCoat, practice_items::snowKingsCoat,
                           practice_items::elfsSuit};
  someone.actor.parts[clothes] = coats[suit];
  return Wearing(hair, practice_items::winterCap + suit, std::move(someone));
}

// What others see over the heads of players.
struct Standing {
  const char* name;
  int64_t rankPoints;
  int language;
  int arenaTop = 0;
  std::array<uint32_t, 2> flags{};
};
constexpr uint32_t master = 1, vip = 1u << 30;  // the latter in the second word
constexpr Standing standings[] = {
    {"Lili", 700'000, 1},  {"Bence", 2'600'000, 1, 1},  {"Anna", 0, 2, 0, {0, vip}},
    {"Ákos", -900'000, 1}, {"Réka", 230'000'000, 2, 2}, {"Máté", 120'000, 1, 0, {master, 0}},
};

// Goes by the name alone; who isn't in the table is left as Someone made them.
void Distinguish(QzActorSnapshot& actor) {
  const auto* known = FindIn(standings, actor.name, &Standing::name);
  if (!known) return;
  actor.alignmentKnown = actor.arenaKnown = true;
  actor.alignment = known->rankPoints;
  actor.language = known->language;
  actor.arenaTop = known->arenaTop;
  actor.affectFlags.assign(known->flags.begin(), known->flags.end());
}

constexpr Vec2 squares[] = {{villageX, villageY}, {coveX, coveY}, {huntX, huntY}};

// The order counts: ids are given along it, and they decide the first pause and the directions of
// walks. A newcomer in the middle shifts these for everybody after them.
std::vector<PracticeBeing> InTheVillage() {
  return {
      Someone(Person(npc, 20016), "Kovács", -900, -500),
      Someone(Person(player, 1, 400), "Lili", 500, -400, dagger),
      Someone(Person(player, 2, 400), "Bence", 0, 750, sword),
      Someone(wildDog, "Vadkutya", 1500, 3500),
      Someone(wildDog, "Vadkutya", -1500, 3600),
      Someone(wildDog, "Vadkutya", -600, 4100),
      Someone(kelvorStone, "Kelvorkő", 400, 3900),
      Wearing(aura, practice_items::sunAura, Someone(Person(player, 3), "Anna", 900, 300, bell)),
      Someone(Fighter(5), "Ákos", 1100, 3000, bow),
      Wearing(wings, practice_items::falconWings, Someone(Fighter(4), "Réka", 540, 4030, sword)),
      Someone(Fighter(7), "Máté", 100, 3300, bell),
      Someone(Person(npc, 9004), "Bori", 1150, -650),
      Someone(Person(npc, 9010), "Kalmár", -440, 220),
      Someone(fox, "Parázs", 650, -250),
      Someone(Person(npc, 20005), "Yonah", -430, -120),
      Someone(Rider(0, greyHorse, 900), "Gergő", 300, 1500, sword),
      Wearing(clothes, practice_items::galaBody, Someone(Rider(3, festiveHorse, 0), "Luca", 700, 900, bell)),
      Someone(Stroller(20128), "Juli néni", -150, -650),
      Someone(Stroller(20040), "Pista bácsi", 250, 1150),
      Someone(Person(npc, 20011), "Uriel", 420, 260),
      Someone(Person(npc, 20091), "Sel-Vorong", -190, 430),
      Someone(Person(npc, 31300), "Mikulás", -640, 900),
      InWinterClothes(0, Someone(Person(player, 0), "Marci", -800, 1250)),
      InWinterClothes(2, Someone(Person(player, 5), "Zsófi", -480, 1200)),
      Someone(Person(npc, 9003), "Vegyeskereskedő", -550, -1130),
      Someone(Person(npc, 9001), "Fegyverkereskedő", -1290, -60),
      Someone(Person(npc, 9002), "Fegyverzetkereskedő", -1240, 520),
      Someone(Person(npc, 20024), "Harang", 1250, 620),
      Someone(Person(npc, 20022), "Speciális Itemfejlesztő", -720, -860),
      Someone(Person(npc, 20094), "Kloé", 1330, 90),
      Someone(Person(npc, 20019), "Ősi váltómester", 830, -1010),
  };
}

std::vector<PracticeBeing> InTheMeadow() { return {Someone(Person(npc, 20009), "Matyi", -650, 3000)}; }

std::vector<PracticeBeing> AtTheCove() {
  return {
      Someone(Stroller(20040), "Gáspár", -900, 300),
      Someone(Person(npc, 9004), "Ilka", 650, 450),
      Someone(Person(npc, 20009), "Barnabás", 300, -700),
      Someone(Person(player, 6, 300), "Dorka", -200, 800, bow),
      Someone(Rider(4, greyHorse, 700), "Zente", 700, -1500, sword),
      Someone(Fierce(wildDog, 6), "Vadkutya", 2600, -4300),
      Someone(Fierce(wildDog, 6), "Vadkutya", 3300, -5000),
      Someone(Fierce(wildDog, 7), "Vadkutya", 3900, -4200),
      Someone(Fierce(kelvorStone, 10), "Kelvorkő", 3300, -5600),
  };
}

std::vector<PracticeBeing> OnTheHunt() {
  return {
      Someone(Fierce(wildDog, 8), "Vadkutya", 900, 900),
      Someone(Fierce(wildDog, 8), "Vadkutya", -800, 1000),
      Someone(Fierce(wildDog, 9), "Vadkutya", 100, -1000),
      Someone(Fierce(kelvorStone, 12), "Kelvorkő", 300, 1500),
  };
}

}  // namespace

Vec2 SquareNear(Vec2 place) {
  return std::ranges::min(squares, {}, [place](Vec2 square) { return glm::distance(square, place); });
}

std::vector<PracticeBeing> Villagers(int64_t firstId, double now) {
  std::vector<PracticeBeing> all;
  for (const auto& [square, folk] : {std::pair{squares[0], InTheVillage()},
                                     {squares[1], AtTheCove()},
                                     {squares[2], OnTheHunt()},
                                     {squares[0], InTheMeadow()}})
    for (PracticeBeing being : folk) {
      being.actor.id = firstId++;
      if (being.kind.type == player) being.actor.playerId = 100 + being.actor.id;
      Distinguish(being.actor);
      being.home += square;
      being.from = being.to = being.home;
      // Turn looks from `to`, so that has to be set first.
      being.Turn(square);
      // With id 4 and 6 s of rest this is 6.8 modulo 6, so 0.8 s from now. `rests` must not be 0,
      // for which fmod gives no number.
      being.next =
          now + std::fmod(1.7 * static_cast<double>(being.actor.id), being.kind.rests);  // not all at once
      all.push_back(std::move(being));
    }
  return all;
}

Vec2 PracticeBeing::Place(double now) const {
  if (now >= arrives) return to;
  // Started at 10 s and due at 12, it has gone a quarter of the way at 10.5.
  return glm::mix(from, to, static_cast<float>((now - left) / (arrives - left)));
}

void PracticeBeing::WalkTo(Vec2 place, double now) {
  // Taken from the old way, so it has to come before the new one is written. That lets a walk be
  // broken off halfway.
  from = Place(now);
  to = place;
  left = now;
  const float speed = (kind.rides ? riding : walkingSpeed) * static_cast<float>(kind.speed) / 100;
  arrives = now + std::max<double>(shortestWalk, glm::distance(from, to) / speed);
  // Stop walks to where it is already; it keeps its angle then, since a way of no length has no
  // direction.
  if (from != to) actor.angle = Heading(to - from);
  pushed = false;
}

void PracticeBeing::Anger(double now) {
  angry = true;
  next = now;
}

// It flies there, and needs a while to get up.
void PracticeBeing::Push(Vec2 place, double now) {
  // WalkTo turns it towards where it flies, so the angle is kept here and put back after.
  const float angle = actor.angle;
  WalkTo(place, now);
  actor.angle = angle;
  // Replaces the time that walking would take: 0.4 s however far it flies. Getting up counts from
  // the push as well, which leaves 1.2 s on the ground.
  arrives = now + flight;
  next = now + gettingUp;
  // WalkTo clears this, so it is set after that.
  pushed = true;
}

// To another place around home. Everybody has one for each walk, so that they go alike in every run.
void PracticeBeing::Roam(double now) {
  next = now + kind.rests;
  if (kind.roams <= 0) return;
  // With id 2 the first walk goes to 2.4 + 2 = 4.4 radians, which at 400 cm is about 123 cm below
  // home in x and 381 in y.
  const double angle = ++walks * turn + static_cast<double>(actor.id);
  WalkTo(home + kind.roams * Vec2(std::cos(angle), std::sin(angle)), now);
}

bool PracticeBeing::Greets(Vec2 player, double now) {
  // Not on the way, not twice within 25 s, and only within 450 cm of where it stands, which is
  // `to` once it has arrived.
  if (!kind.greets || now < arrives || now < greeted + greetsAgain || glm::distance(player, to) > greetsFrom)
    return false;
  Turn(player);
  greeted = now;
  // Puts off its next decision to at least 3 s from now, but doesn't bring a later one nearer.
  next = std::max(next, now + greeting);
  return true;
}

void PracticeBeing::Return(int64_t id) {
  actor.id = id;
  actor.dead = angry = false;
  actor.hp = kind.life;
  actor.affectFlags = {0, 0};
  // With both ends at home Place gives home, whatever is left of the old times.
  from = to = home;
}

QzActorSnapshot PracticeBeing::Look(double now) const {
  QzActorSnapshot look = actor;
  const Vec2 here = Place(now);
  look.x = here.x;
  look.y = here.y;
  if (actor.dead) {
    look.deathAgeMs = static_cast<int>((now - died) * 1000);
  } else if (now < arrives) {
    look.pushed = pushed;
    look.path = {
        .known = true, .easeOut = pushed, .fromX = from.x, .fromY = from.y, .toX = to.x, .toY = to.y};
    look.path->ageMs = (now - left) * 1000;
    look.path->durationMs = static_cast<int>(std::ceil((arrives - left) * 1000));
  }
  return look;
}
