/*
 * Keeps the lists of friends and blocked players, plays the other side of requests, and fills in
 * the guild and staff. The two lists belong to the character, while invitations, revisions and the
 * guild belong to this object. Most requests go through Handle, which closes the lists for a
 * moment and raises the revision before the change is made. Greeted strangers arrive from the
 * emotions, and their invitations end by an answer or by time.
 */
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "companions/practice_company.h"
#include "companions/practice_emotions.h"
#include "companions/practice_session.h"
#include "companions/practice_talk.h"
#include "companions/practice_world.h"
#include "companions/windows_1250.h"
#include "engine/base/find.h"
#include "engine/text/unicode.h"
#include "session/systems_document.h"

namespace {

constexpr double handling = 0.4, thinking = 2.5, askingBack = 3;  // s
// Out of each 45 s she is there for the first 25.
constexpr double dayOfDora = 45, doraIsThere = 25;                // s
constexpr double searching = 0.8, listLasts = 20;                 // s; of the staff
constexpr double invitationLasts = 60;                            // s
// In bytes, which fit into the six integers that carry a name.
constexpr size_t longestName = 23;

// Who says what to a request of friendship. Whoever isn't listed has never been in the village.
enum class Manner { Accepts, Declines, Silent };
constexpr struct {
  const char* name;
  Manner manner;
} people[] = {{"Lili", Manner::Accepts},  {"Bence", Manner::Accepts}, {"Anna", Manner::Accepts},
              {"Ákos", Manner::Accepts},  {"Réka", Manner::Accepts},  {"Luca", Manner::Accepts},
              {"Máté", Manner::Declines}, {"Gergő", Manner::Silent}};

constexpr std::string_view dora = "Dóra";

QzFriend224 Known(std::string name, int64_t key, bool online, bool mobile = false) {
  return {.name = std::move(name), .key = key, .online = online, .mobile = mobile};
}

// Keys 1 to 5 are taken by the first entries, so the next one added gets 6. Both lists draw from
// the same counter.
struct PracticeCircle {
  std::vector<QzFriend224> friends{Known("Lili", 1, true), Known(std::string(dora), 2, false),
                                   Known("Zsolt", 3, false, true), Known("Emma", 4, false)};
  std::vector<QzFriend224> blocked{Known("Zajos", 5, false)};
  int64_t lastKey = 5;
};

// Null if nobody has the name. The pointer holds only until the list changes.
QzFriend224* Find(std::vector<QzFriend224>& list, std::string_view name) {
  return FindIf(list, [&](const QzFriend224& each) { return SameIgnoringCase(each.name, name); });
}

}  // namespace

// The player's friends, guild and helpers. Who is greeted asks for friendship, others are asked.
class PracticeFriends : public PracticeAddition {
 public:
  explicit PracticeFriends(PracticeSession& session);
  void Enter() override;
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override;

 private:
  using Arguments = std::span<const int32_t>;

  PracticeCircle& Own() { return server.OfCharacter<PracticeCircle>(); }
  void Handle(std::function<void()> request);  // a moment later
  bool AskByName(Arguments name);
  bool Answer(int serial, int32_t key, bool yes);
  void Forget(int serial);
  bool Remove(int revision, int kind, int32_t key);
  void Befriend(const std::string& name);
  void Block(const std::string& name);
  void Add(std::vector<QzFriend224>& list, const std::string& name);
  void AskBack(const PracticeEmotions::Witnesses& greeted);
  bool Refresh();

  struct Invitation {
    std::string name;
    int64_t key;
    int serial;
    double until;  // s
  };

  QzFriends224 state;
  std::vector<Invitation> invitations;
  QzCommunity226 community;
  // Enter doesn't set it back, so the timer of an invitation from before can't remove a newer one
  // with the same serial.
  int lastInvite = 0;
  double handled = 0;
  std::vector<std::string> hasAsked;  // since the player came
};

const PartOfVillage<PracticeFriends> added;

PracticeFriends::PracticeFriends(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("friend_add", [this](Arguments a) {
    const PracticeBeing* player = Addressee(server, a);
    // The name is copied because the request runs later, when the being may be gone.
    if (player) Handle([this, name = player->actor.name] { Befriend(name); });
    return player != nullptr;
  });
  server.OnWorldAction("social_name224", [this](Arguments a) { return a.size() == 8 && AskByName(a); });
  server.OnWorldAction("social_answer224",
                       [this](Arguments a) { return a.size() == 3 && Answer(a[0], a[1], a[2] == 1); });
  server.OnWorldAction("social_remove224",
                       [this](Arguments a) { return a.size() == 3 && Remove(a[0], a[1], a[2]); });
  server.OnWorldAction("community_refresh226", [this](Arguments a) { return a.empty() && Refresh(); });
  server.Get<PracticeEmotions>().OnSeen([this](const auto& greeted) { AskBack(greeted); });
  server.Get<PracticeTalk>().OnChannel(PracticeTalk::Guild, [] { return true; });
}

void PracticeFriends::Enter() {
  // The revision goes on counting across entries while the rest starts anew. The character's own
  // lists aren't touched here.
  state = {.revision = state.revision + 1, .ready = true, .friendsObserved = true, .blocksObserved = true};
  community = {.revision = community.revision + 1, .guildId = 12, .guildObserved = true, .canRefresh = true};
  community.guild = {Known("Bence", 1, true), Known("Réka", 2, true), Known("Árpád", 3, false),
                     Known("Őrs", 4, false), Known("Emma", 5, false)};
  // Adds before it assigns: the members get levels 23, 32, 41, 50 and 59.
  for (int level = 14; QzFriend224 & member : community.guild) member.level = level += 9;
  invitations.clear();
  hasAsked.clear();
  handled = 0;
}

// Dóra comes and goes.
void PracticeFriends::LetLive() {
  QzFriend224* changing = Find(Own().friends, dora);
  // At 70 s the remainder is 25, so she is away; at 90 s it is 0 and she is back.
  const bool there = std::fmod(world.Now(), dayOfDora) < doraIsThere;
  // If the player has removed her there is nothing to change, and the revision rises only when her
  // state does.
  if (!changing || changing->online == there) return;
  changing->online = there;
  ++state.revision;
}

void PracticeFriends::DescribeSystems(QzSystems& systems) const {
  const PracticeCircle& own = server.OfCharacter<PracticeCircle>();
  systems.social224 = state;
  // The same time that AskByName, Remove and Answer check, so the player is told when they would
  // be refused.
  systems.social224->canSend = world.Now() >= handled;
  systems.social224->friends = own.friends;
  systems.social224->blocked = own.blocked;
  for (const Invitation& each : invitations)
    systems.social224->invites.push_back({.name = each.name,
                                          .key = each.key,
                                          .serial = each.serial,
                                          .remainingMs = int(1000 * (each.until - world.Now()))});
  systems.community226 = community;
}

// Until the 0.4 s are over, further requests by name, removals and answers are refused. The
// request must own what it uses, because it outlives the call.
void PracticeFriends::Handle(std::function<void()> request) {
  handled = world.Now() + handling;
  world.After(handling, [this, request = std::move(request)] {
    ++state.revision;
    request();
  });
}

// ---- Who gets on the lists

bool PracticeFriends::AskByName(Arguments a) {
  // A negative length turns into a huge one here and fails the upper bound below.
  const auto length = static_cast<size_t>(a[1]);
  if (world.Now() < handled || a[0] < 0 || a[0] > 1 || length < 1 || length > longestName) return false;
  std::vector<uint8_t> bytes;
  for (size_t i = 0; i < length; ++i)
    bytes.push_back(static_cast<uint8_t>(static_cast<uint32_t>(a[2 + i / 4]) >> 8 * (i % 4)));
  Handle(
      [this, blocks = a[0] == 1, name = FromWindows1250(bytes)] { blocks ? Block(name) : Befriend(name); });
  return true;
}

void PracticeFriends::Befriend(const std::string& name) {
  const auto* known = FindIf(people, [&](const auto& each) { return SameIgnoringCase(each.name, name); });
  if (!known)
    return world.Notice("[LC;Nincs ilyen nevű játékos: " + name + ";There is no player called " + name + "]");
  // Neither a silent player nor one who is already a friend leads to a message.
  if (known->manner == Manner::Silent || Find(Own().friends, name)) return;
  // Takes the name as listed, so that "lili" typed by the player is added as "Lili".
  world.After(thinking, [this, name = std::string(known->name), accepts = known->manner == Manner::Accepts] {
    if (accepts) return Add(Own().friends, name);
    world.Notice("[LC;" + name + " nem fogadta el a barátfelkérést.;" + name + " declined to be friends.]");
  });
}

// A blocked player can't stay a friend, so the name leaves that list first. It isn't looked up
// among the people: any name can be blocked.
void PracticeFriends::Block(const std::string& name) {
  std::erase_if(Own().friends, [&](const QzFriend224& each) { return SameIgnoringCase(each.name, name); });
  Add(Own().blocked, name);
}

void PracticeFriends::Add(std::vector<QzFriend224>& list, const std::string& name) {
  // Checked again here, since two requests for the same name may both have been on their way. The
  // revision rises even if the name was there already.
  if (!Find(list, name)) list.push_back(Known(name, ++Own().lastKey, true));
  ++state.revision;
}

bool PracticeFriends::Remove(int revision, int kind, int32_t key) {
  // The key must come from the list as it is now. Any change since then, even Dóra leaving, raises
  // the revision and refuses the removal.
  if (world.Now() < handled || revision != state.revision || kind < 0 || kind > 1) return false;
  Handle([this, kind, key] {
    // Kind 1 is the blocked list, 0 the friends. A key that isn't there removes nothing.
    std::erase_if(kind == 1 ? Own().blocked : Own().friends,
                  [&](const QzFriend224& each) { return each.key == key; });
  });
  return true;
}

// ---- Who asks the player

void PracticeFriends::AskBack(const PracticeEmotions::Witnesses& greeted) {
  // Passes over friends, blocked players and those who have asked before, so the nearest of the
  // remaining ones asks.
  const auto* stranger = FindIf(greeted, [this](const PracticeBeing* each) {
    const std::string& name = each->actor.name;
    return !Find(Own().friends, name) && !Find(Own().blocked, name) &&
           std::ranges::find(hasAsked, name) == hasAsked.end();
  });
  if (!stranger) return;
  const QzActorSnapshot& asks = (*stranger)->actor;
  // Noted before the wait, so that a second gesture within the 3 s doesn't make the same player
  // ask twice.
  hasAsked.push_back(asks.name);
  world.After(askingBack, [this, name = asks.name, key = asks.playerId] {
    invitations.push_back({name, key, ++lastInvite, world.Now() + invitationLasts});
    ++state.revision;
    // Keeps the serial of this invitation; by the time it runs out, `lastInvite` may belong to
    // another.
    world.After(invitationLasts, [this, serial = lastInvite] { Forget(serial); });
  });
}

// Reached from both the timer and the answer. Whichever comes second finds nothing to remove.
void PracticeFriends::Forget(int serial) {
  std::erase_if(invitations, [&](const Invitation& each) { return each.serial == serial; });
  ++state.revision;
}

bool PracticeFriends::Answer(int serial, int32_t key, bool yes) {
  const auto* invite = FindIn(invitations, serial, &Invitation::serial);
  // Serial and key must both fit, so an answer to an invitation that has run out is refused.
  if (world.Now() < handled || !invite || invite->key != key) return false;
  // The name is copied, as Forget removes the invitation before Add needs it.
  Handle([this, serial, yes, name = invite->name] {
    Forget(serial);
    if (yes) Add(Own().friends, name);
  });
  return true;
}

// ---- The staff

bool PracticeFriends::Refresh() {
  // Stays closed until the list gets stale, 20 s after the request.
  if (!community.canRefresh) return false;
  community.canRefresh = false;
  community.pending = true;
  ++community.revision;
  world.After(searching, [this] {
    community.staff = {Known("Nóra", 1, true), Known("Tamás", 2, true), Known("Vera", 3, false)};
    community.staff[0].channel = 1;
    community.staff[1].channel = 7;
    community.pending = community.stale = false;
    community.supportObserved = true;
    ++community.revision;
  });
  // Counted from the request and not from the reply, so the staff list is fresh for 19.2 s.
  world.After(listLasts, [this] {
    community.stale = community.canRefresh = true;
    ++community.revision;
  });
  return true;
}
