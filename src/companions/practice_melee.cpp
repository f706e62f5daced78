/*
 * Starts blows, arrows and pushes when the client asks for them, and checks its claims against the
 * clock, distances and what the hero is doing. Strike begins a blow under a new serial, and later
 * requests name that serial to report a contact, move the hero along or break the blow off. Touch
 * does the harm; after the last blow of a combo it may also leave a push request, which stays in
 * the described state until Push gets the answer. Arrows need no contact, as Shoot plans their hit
 * itself.
 */
#include <map>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "engine/base/math.h"
#include "models/weapon_types.h"
#include "session/skills_document.h"
#include "session/world_document.h"

namespace {

constexpr double blowTime = 0.76,
                 nextBlow = 0.5;   // s; of the clip, and until another one may follow
// The next step needs a blow less than 0.76 + 0.4 = 1.16 s after the start of the one before; a
// later blow begins again at step 0.
constexpr double comboEnds = 0.4;  // s after a blow, which the next one doesn't continue
constexpr int comboSteps = 4, saddleSteps = 3, contactGroups = 8;
// With the tolerance a blade strikes and touches up to 430 cm away, and a bow may aim up to 2650
// cm away.
constexpr float bladeReach = 280, arrowReach = 2500,
                tolerance = 150;                                           // cm; the client is a little ahead
constexpr double draws = 0.35;                                             // s until an arrow leaves its bow
constexpr float arrowSpeed = 3000;                                         // cm/s
constexpr int arrows = PracticeBelongings::firstWorn + WornPlace::arrows;  // their cell
constexpr float pushed = 220;                                              // cm, by the last blow of a combo
constexpr int keptBlows = 16;        // for clients that learn of them late
constexpr double lateContact = 0.3;  // s after the blow
constexpr int critical = 32;

}  // namespace

// The player's blows. They follow each other as long as the client asks for more, and the client tells whom
// the blade touches.
class PracticeMelee : public PracticeAddition {
 public:
  explicit PracticeMelee(PracticeSession& session);
  void Enter() override { pushes.clear(); }
  void DescribeState(QzWorldSnapshot& state) const override { state.pushRequests = pushes; }
  void DescribeSkills(QzSkills& skills) const override;

 private:
  using Arguments = std::span<const int32_t>;

  bool Strike(int64_t target);
  bool Touch(int serial, int group, int64_t victim);
  bool MoveAlong(int serial, Vec2 place);
  bool Yield(int serial);
  void AskToPush(const PracticeBeing& being);
  bool Push(int64_t victim, Vec2 place);
  void Shoot(const PracticeBeing& target);
  int Weapon() const;   // its kind, whatever covers it
  float Reach() const;  // cm
  bool Lasts() const;   // the player does nothing else since
  double Age() const;

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  int serial = 0;  // of the newest blow
  int step = 0;    // of the combo that it belongs to
  std::string clip;
  // So far back that the first blow finds no combo to continue.
  double began = -100;
  // What the hero's Begin gave for the newest blow. Lasts compares it with what the hero does now,
  // so any other action ends the blow as well.
  int action = 0;  // of the player
  struct Blow {
    double began = 0;
    // One group harms the same victim once per blow at the most, but another group of that blow
    // may harm it again.
    std::set<std::pair<int, int64_t>> touched;  // groups of its contacts, and whom they met
  };
  std::map<int, Blow> blows;          // the newest ones, by serial
  // At most one per victim: AskToPush replaces an older one, and Push removes the one it answers.
  std::vector<QzPendingPush> pushes;  // the client will tell where they end
};

const PartOfVillage<PracticeMelee> added;

PracticeMelee::PracticeMelee(PracticeSession& session) : PracticeAddition(session) {
  // This request and the next are answered and change nothing.
  server.OnWorldAction("melee_swept", [](Arguments) { return true; });
  server.OnWorldAction("melee_frame", [](Arguments) { return true; });
  // It can prolong a series but not begin one: if no blow lasts, the answer is true and nothing
  // starts.
  server.OnWorldAction("melee_hold_v138", [this](Arguments a) {
    const bool held = a.size() == 2 && a[0] != 0;  // it goes on with what has begun
    return !held || !Lasts() || Strike(a[1]);
  });
  server.OnWorldAction("melee_combo", [this](Arguments a) { return a.size() == 1 && Strike(a[0]); });
  server.OnWorldAction("melee_contact",
                       [this](Arguments a) { return a.size() == 3 && Touch(a[0], a[1], a[2]); });
  server.OnWorldAction("melee_root",
                       [this](Arguments a) { return a.size() == 4 && MoveAlong(a[0], Vec2(a[2], a[3])); });
  server.OnWorldAction("melee_push",
                       [this](Arguments a) { return a.size() == 3 && Push(a[0], Vec2(a[1], a[2])); });
  server.OnWorldAction("melee_move_intent", [this](Arguments a) { return a.size() == 1 && Yield(a[0]); });
}

double PracticeMelee::Age() const { return world.Now() - began; }
bool PracticeMelee::Lasts() const { return world.hero.Does(action); }

int PracticeMelee::Weapon() const {
  const QzItemState* worn = inventory.Own().At(PracticeBelongings::firstWorn + WornPlace::weapon);
  // An empty cell and an unknown item both count as no weapon.
  const PracticeItem* item = worn ? FindPracticeItem(worn->vnum) : nullptr;
  return item ? item->sub : noWeapon;
}

float PracticeMelee::Reach() const { return Weapon() == bow ? arrowReach : bladeReach; }

void PracticeMelee::Shoot(const PracticeBeing& target) {
  const Vec2 place = target.Place(world.Now());
  world.Happens(world.happened.arrows,
                {.shooter = world.hero.Actor().id, .target = target.actor.id, .x = place.x, .y = place.y});
  // The arrow is spent at the shot, whether or not it hits later.
  inventory.Change([](PracticeBelongings& own) { own.Take(arrows); });
  // Over 1500 cm the hit comes after 0.35 + 1500 / 3000 = 0.85 s. The victim is looked up again by
  // its id, since it may be gone by then, and the harm is worked out at the hit.
  world.After(draws + glm::distance(place, world.hero.Place()) / arrowSpeed, [this, id = target.actor.id] {
    if (PracticeBeing* victim = world.Find(id); victim && victim->Mortal())
      world.Hurt(*victim, world.hero.Harm());
  });
}

bool PracticeMelee::Strike(int64_t target) {
  // A request that comes too early isn't refused, it just starts nothing. At 0.3 s nothing
  // happens; at 0.6 s the next blow begins, although this one would last until 0.76 s.
  if (Lasts() && Age() < nextBlow) return true;  // the next one follows when it is asked for again
  // A blow keeps the hero busy too, so only other business stands in the way here.
  if (!world.hero.Acts() || (world.hero.Busy() && !Lasts()))
    return server.Deny("[LC;Most nem támadhatsz.;You can't attack now.]");
  // Without a target the hero strikes the way he already faces.
  float angle = world.hero.Actor().angle;
  const bool shoots = Reach() == arrowReach;
  if (shoots && !inventory.Own().At(arrows))
    return server.Deny("[LC;Elfogytak a nyilaid.;You have no arrows left.]");
  const PracticeBeing* being = world.Find(target);
  if (target != 0) {
    if (!being) return server.Deny("[LC;A célpont már nincs ott.;The target is gone.]");
    const Vec2 way = being->Place(world.Now()) - world.hero.Place();
    if (glm::length(way) > Reach() + tolerance)
      return server.Deny("[LC;Túl messze van.;It is too far away.]");
    angle = PracticeBeing::Heading(way);
  }
  const QzActorSnapshot& player = world.hero.Actor();
  const bool rides = player.mountVnum != 0;
  if (rides && player.equippedWeapon == 0)
    return server.Deny(
        "[LC;Nyeregből csak fegyverrel harcolhatsz.;You need a weapon to fight from the saddle.]");
  // On foot the steps run 0, 1, 2, 3, 0. The remainder also keeps them in range when the player
  // mounts in between: after step 3 on foot comes (3 + 1) % 3 = 1 in the saddle.
  step = Age() < blowTime + comboEnds ? (step + 1) % (rides ? saddleSteps : comboSteps) : 0;
  // The clips count from 1, so step 2 plays combo_03.
  clip = (rides ? "appearance/combos-v063/" : "appearance/combos-v020/") + std::to_string(player.race) +
         (rides ? "/horse_" : "/") + std::string(weaponModes[size_t(Weapon())]) + "/combo_0" +
         std::to_string(step + 1) + ".gr2";
  ++serial;
  began = world.Now();
  blows[serial].began = began;
  // Blow 17 removes blow 1, which leaves the 16 newest. Before that there is nothing to find, and
  // erase does nothing.
  blows.erase(serial - keptBlows);
  world.hero.Put(world.hero.Place(), angle);
  action = world.hero.Begin(blowTime);
  if (shoots && being) Shoot(*being);
  return true;
}

bool PracticeMelee::Touch(int blow, int group, int64_t victim) {
  PracticeBeing* being = world.Find(victim);
  const auto struck = blows.find(blow);
  // A contact may belong to an older blow, so the time counts from that blow's own beginning: 0.76
  // + 0.3 = 1.06 s, plus the session's lateness.
  if (!being || !being->Mortal() || !world.hero.Acts() || struck == blows.end() ||
      world.Now() - struck->second.began > blowTime + lateContact + server.lateness)
    return false;
  if (glm::distance(being->Place(world.Now()), world.hero.Place()) > bladeReach + tolerance) return false;
  // The pair is stored after the other checks, so a contact that was refused for its distance can
  // still be reported again.
  if (group < 0 || group >= contactGroups || !struck->second.touched.emplace(group, victim).second)
    return false;
  const bool hard = world.chance.Whole(1, 8) == 1;
  world.Hurt(*being, world.hero.Harm(hard ? 200 : 100), hard ? critical : 0);
  // In the saddle the steps end at 2, so such combos ask for no push. The harm comes first,
  // because a monster that it kills isn't pushed.
  if (step == comboSteps - 1 && being->kind.type == ActorType::monster && !being->actor.dead)
    AskToPush(*being);
  return true;
}

void PracticeMelee::AskToPush(const PracticeBeing& being) {
  const Vec2 place = being.Place(world.Now()), away = place - world.hero.Place();
  // The lower limit of 1 keeps this from dividing by zero when both stand on the same spot; the
  // direction is then zero.
  const Vec2 way = away / std::max(1.0f, glm::length(away));
  std::erase_if(pushes, [&](const QzPendingPush& push) { return push.victim == being.actor.id; });
  pushes.push_back({.victim = being.actor.id, .x = place.x, .y = place.y, .dx = way.x, .dy = way.y});
  pushes.back().distance = pushed;
}

bool PracticeMelee::Push(int64_t victim, Vec2 place) {
  const auto push = std::ranges::find(pushes, victim, &QzPendingPush::victim);
  if (push == pushes.end()) return false;
  // Measured before the request is erased, since that ends the iterator's life.
  const float distance = glm::distance(Vec2(push->x, push->y), place);
  // The first answer uses the request up, even if it is refused below for lying more than 220 +
  // 150 = 370 cm away.
  pushes.erase(push);
  PracticeBeing* being = world.Find(victim);
  if (!being || distance > pushed + tolerance) return false;
  being->Push(place, world.Now());
  world.Happens(world.happened.pushes, {.victim = victim, .distance = distance});
  return true;
}

// The blow itself takes the player along.
bool PracticeMelee::MoveAlong(int blow, Vec2 place) {
  // The limit counts from where the hero stands now, so it holds for each step and not for the
  // whole blow.
  if (blow != serial || !Lasts() || glm::distance(place, world.hero.Place()) > bladeReach) return false;
  world.hero.Put(place, world.hero.Actor().angle);
  return true;
}

bool PracticeMelee::Yield(int blow) {
  // The serial keeps a late request for an earlier blow from breaking off the newest one.
  if (blow != serial || !Lasts()) return false;
  world.hero.StopActing();
  return true;
}

void PracticeMelee::DescribeSkills(QzSkills& skills) const {
  skills.meleeSerial = serial;
  skills.attackRangeCm = static_cast<int>(Reach());
  skills.meleeSubtype = Weapon();
  // Serial, range and weapon are told at all times, but clip, rate and age only during a blow.
  if (!Lasts()) return;
  skills.meleeClip = clip;
  skills.meleeRate = 1;
  skills.meleeAgeMs = static_cast<int>(Age() * 1000);
}
