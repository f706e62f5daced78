/*
 * Lets players of the village join the hero's party, follow the hero and fight along. A request
 * has to name the current revision, and Do either refuses it or starts it; accepting, declining
 * and leaving go through Handle, which finishes them a moment later, while an invited player
 * answers after a pause of its own. LetLive then moves the companions in short steps: Go sends
 * each one to a foe through Strike, or back to the hero. Companions are kept by actor id and
 * looked up again for each use, since a being may be gone by then.
 */
#include <algorithm>
#include <cmath>
#include <span>
#include <string>
#include <vector>

#include "companions/practice_emotions.h"
#include "companions/practice_session.h"
#include "companions/practice_talk.h"
#include "companions/practice_world.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "session/party_document.h"

namespace {

constexpr double handling = 0.5, thinking = 2.5, invitesAfter = 12, invitationLasts = 60;  // s
constexpr float sight = 3000, help = 900;                                                  // cm
constexpr float swordReach = 130, farReach = 900, behind = 220, strays = 380;
constexpr double looks = 0.3, blowPause = 1.3, blowMeets = 0.3;  // s
// A blow tires by 4 up to 45, so a companion is never shown below 55 percent. It recovers 1 at
// each look without a foe, which takes at least 13.5 s from the most tired.
constexpr int harm = 14, tiring = 4, mostTired = 45;             // percent of life
constexpr int swordBlows = 3, firstCombo = 14, combos = 4, bowShots = 2, bow = 2009, bell = 5009;
constexpr int leader = 1, attacker = 2;

// Who wants to fight with whom?
enum class Manner { Joins, Declines, Silent };
// Whoever isn't named here joins.
Manner MannerOf(std::string_view name) {
  if (name == "Máté") return Manner::Declines;
  return name == "Gergő" || name == "Luca" ? Manner::Silent : Manner::Joins;
}

// Both texts bring their own leading space, as the name is put right before them.
std::string Told(const std::string& name, const char* hungarian, const char* english) {
  return "[LC;" + name + hungarian + ';' + name + english + ']';
}

}  // namespace

// Players of the village who fight together. They go with the player, and strike what comes near. Who is
// greeted invites the player, too.
class PracticeParty : public PracticeAddition {
 public:
  explicit PracticeParty(PracticeSession& session);
  void Enter() override;
  void LetLive() override;

 private:
  struct Companion {
    int64_t id;  // of the actor
    int tired = 0;
    double strikes = 0;  // when it can again, s
  };

  QzPartySnapshot Tell() const;
  bool Do(std::string_view action, int64_t whom);
  bool Invite(const PracticeBeing& player);
  void Join(int64_t player);
  void Accept();
  void End();
  void InviteBack(const PracticeBeing& greeted);
  void Handle(std::function<void()> request);  // a moment later

  bool With(int64_t id) const;
  void Go(Companion& companion, PracticeBeing& being, size_t place);
  void Strike(Companion& companion, PracticeBeing& being, PracticeBeing& foe);

  int revision = 1;
  // `leads` counts only while there are companions. Invite sets it with the first who joins and
  // Accept clears it, so Enter and End can leave it as it is.
  bool pending = false, leads = false;
  std::vector<Companion> companions;
  QzPartyInvitation invitation;
  // Allows one invitation for each stay in the village; Enter clears it.
  bool wasInvited = false;
  double looked = 0;
};

const PartOfVillage<PracticeParty> added;

PracticeParty::PracticeParty(PracticeSession& session) : PracticeAddition(session) {
  server.On("party", [this] { return WriteRecord(Tell()); });
  // An outdated revision is refused, so that nobody answers a list or an invitation that has
  // changed since it was shown.
  server.On("partyAction", [this](int32_t seen, std::string_view action, int32_t whom) {
    return world.hero.Acts() && !pending && seen == revision && Do(action, whom);
  });
  server.Get<PracticeTalk>().OnChannel(PracticeTalk::Party, [this] { return !companions.empty(); });
  server.Get<PracticeEmotions>().OnSeen([this](const auto& greeted) { InviteBack(*greeted.front()); });
}

// The revision goes on counting instead of starting again, so that requests from before no longer
// match.
void PracticeParty::Enter() {
  ++revision;
  pending = wasInvited = false;
  companions.clear();
  invitation = {};
}

QzPartySnapshot PracticeParty::Tell() const {
  const QzActorSnapshot& own = world.hero.Actor();
  QzPartySnapshot told{.revision = revision, .connected = own.id != 0, .pending = pending};
  told.ownPid = own.playerId;
  told.invitation = invitation;
  told.members.emplace();
  told.nearby.emplace();
  const auto join = [&](const QzActorSnapshot& actor, int role, int64_t life) {
    told.members->push_back({.pid = actor.playerId,
                             .vid = actor.id,
                             .name = actor.name,
                             .role = role,
                             .hp = static_cast<int>(life),
                             .vitalsReceived = true,
                             .online = true});
  };
  // Life is told in percent, rounded down: 350 of 400 is 87. The lower bound of 1 keeps a maximum
  // of zero from dividing.
  if (!companions.empty()) join(own, leads ? leader : 0, 100 * own.hp / std::max<int64_t>(1, own.maxHp));
  // When the hero doesn't lead, the first companion does: Accept joins the one who invited to an
  // empty list. A companion that is no longer among the beings is left out.
  for (const Companion& companion : companions)
    for (const PracticeBeing& being : world.Beings())
      if (being.actor.id == companion.id)
        join(being.actor, !leads && &companion == companions.data() ? leader : attacker,
             100 - companion.tired);
  // The last value tells whether the player can be invited, by the same rule that Do and Invite
  // apply.
  for (const PracticeBeing& being : world.Beings())
    if (being.kind.type == ActorType::player &&
        glm::distance(being.Place(world.Now()), world.hero.Place()) < sight)
      told.nearby->push_back(
          {being.actor.id, being.actor.name, !With(being.actor.id) && (companions.empty() || leads)});
  return told;
}

bool PracticeParty::With(int64_t id) const {
  return std::ranges::find(companions, id, &Companion::id) != companions.end();
}

// While `pending` is set, further requests are refused. The revision rises both when the wait
// begins and when it ends, so that each change is seen. The request runs after the caller has
// returned and must not hold references to its locals.
void PracticeParty::Handle(std::function<void()> request) {
  pending = true;
  ++revision;
  world.After(handling, [this, request = std::move(request)] {
    pending = false;
    ++revision;
    request();
  });
}

// ---- Who belongs to it

bool PracticeParty::Do(std::string_view action, int64_t whom) {
  // `whom` is an actor's id for an invitation and its answers, but the hero's player id for
  // leaving.
  if (action == "invite") {
    const PracticeBeing* player = world.Find(whom);
    return player && player->kind.type == ActorType::player && !With(whom) && Invite(*player);
  }
  const bool answers = invitation.leaderVid != 0 && whom == invitation.leaderVid;
  if (action == "accept" && answers) return Handle([this] { Accept(); }), true;
  if (action == "decline" && answers) return Handle([this] { invitation = {}; }), true;
  if (action == "leave" && !companions.empty() && whom == world.hero.Actor().playerId)
    return Handle([this] { End(); }), true;
  return false;
}

bool PracticeParty::Invite(const PracticeBeing& player) {
  if (!companions.empty() && !leads) return false;
  const std::string& name = player.actor.name;
  const Manner manner = MannerOf(name);
  // The request counts as done, but no answer ever comes.
  if (manner == Manner::Silent) return true;
  // Keeps the id and a copy of the name, as the being may be gone when the answer comes.
  world.After(thinking, [this, name, manner, id = player.actor.id] {
    if (manner == Manner::Declines)
      return world.Notice(Told(name, " nem fogadta el a meghívást.", " declined the invitation."));
    // Decided at the time of the answer: if the hero has joined somebody else's party meanwhile,
    // `leads` is false and the player stays out.
    if (companions.empty()) leads = true;
    if (leads) Join(id);
  });
  return true;
}

// The same player may have been invited twice before the first answer, or have left the village
// since.
void PracticeParty::Join(int64_t player) {
  if (!world.Find(player) || With(player)) return;
  companions.push_back({player});
  ++revision;
}

void PracticeParty::InviteBack(const PracticeBeing& greeted) {
  if (wasInvited || !companions.empty()) return;
  wasInvited = true;
  world.After(invitesAfter, [this, id = greeted.actor.id, name = greeted.actor.name] {
    // Asked again, since the hero may have found companions during the wait.
    if (!companions.empty()) return;
    invitation = {id, name};
    ++revision;
    world.After(invitationLasts, [this, id] {
      // An invitation that was answered has been emptied by now, so its id no longer matches and
      // nothing is taken back twice.
      if (invitation.leaderVid != id) return;
      invitation = {};
      ++revision;
    });
  });
}

void PracticeParty::Accept() {
  leads = false;
  Join(std::exchange(invitation, {}).leaderVid);
}

void PracticeParty::End() {
  for (const Companion& companion : companions)
    if (PracticeBeing* being = world.Find(companion.id)) {
      // WalkTo comes first, as the next line counts the rest from the arrival. Until then the
      // being decides nothing by itself.
      being->WalkTo(being->home, world.Now());
      being->next = being->arrives + being->kind.rests;
    }
  companions.clear();
}

// ---- What they do

void PracticeParty::LetLive() {
  if (companions.empty() || !world.hero.Acts() || world.Now() < looked + looks) return;
  looked = world.Now();
  for (size_t i = 0; i < companions.size(); ++i)
    if (PracticeBeing* being = world.Find(companions[i].id)) Go(companions[i], *being, i);
}

void PracticeParty::Go(Companion& companion, PracticeBeing& being, size_t place) {
  const double now = world.Now();
  // Each look moves this 3 s ahead, and looks come every 0.3 s, so the being's own decisions don't
  // come due while it is in the party.
  being.next = now + 10 * looks;  // it decides nothing by itself
  // Foes are sought around the hero, not the companion, and only one that is targeted or angry is
  // fought. Peaceful ones nearby are left alone.
  const std::vector<int64_t> foes = world.Foes(world.hero.Place(), help);
  const auto fights = [&](int64_t id) { return id == world.Targeted() || world.Find(id)->angry; };
  if (const auto* foe = FindIf(foes, fights)) return Strike(companion, being, *world.Find(*foe));
  if (companion.tired > 0) --companion.tired;
  // Measured from where it is going, not from where it is, so that a companion already on its way
  // isn't sent again at each look.
  if (glm::distance(being.to, world.hero.Place()) < strays) return;
  // Spreads the companions around the hero by 0.9 rad: 2.2, 3.1, 4.0 and so on. The eighth would
  // come to stand almost where the first does.
  const double side = 2.2 + 0.9 * static_cast<double>(place);
  being.WalkTo(world.hero.Place() + behind * Vec2(std::cos(side), std::sin(side)), now);
}

void PracticeParty::Strike(Companion& companion, PracticeBeing& being, PracticeBeing& foe) {
  const double now = world.Now();
  const bool shoots = being.Weapon() == bow || being.Weapon() == bell;
  const Vec2 way = foe.Place(now) - being.Place(now);
  // A sword reaches 169 cm but its bearer walks up to 130, so a foe that moves a little stays
  // within reach. The way is longer than 169 here, so normalize never gets a zero vector.
  if (glm::length(way) > (shoots ? farReach : 1.3f * swordReach))
    return being.WalkTo(foe.Place(now) - glm::normalize(way) * swordReach, now);
  if (now < companion.strikes) return;
  companion.strikes = now + blowPause;
  companion.tired = std::min(mostTired, companion.tired + tiring);
  being.Stop(now);
  being.Turn(foe.Place(now));
  const QzActorSnapshot &actor = being.actor, &victim = foe.actor;
  // Sword blows take turns through the motions 14 to 17; `walks` serves as their counter.
  if (shoots)
    world.Happens(world.happened.motions, {.actor = actor.id, .func = bowShots});
  else
    world.Happens(world.happened.motions,
                  {.actor = actor.id, .func = swordBlows, .arg = firstCombo + ++being.walks % combos});
  // The bell strikes from afar as well, but sends no arrow.
  if (being.Weapon() == bow)
    world.Happens(world.happened.arrows,
                  {.shooter = actor.id, .target = victim.id, .x = foe.to.x, .y = foe.to.y});
  // The harm comes when the blow meets, 0.3 s after the motion starts. The foe is found again by
  // its id, as it may have fallen by then.
  world.After(blowMeets, [this, id = victim.id] {
    if (PracticeBeing* struck = world.Find(id)) world.Hurt(*struck, harm);
  });
}
