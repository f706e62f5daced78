/*
 * Answers the player's requests for a duel with a villager, which end in a polite refusal.
 * Addressee turns the number and name hash of a request into a being within earshot, and
 * AskForDuel marks that being as asked, then clears the mark and posts the refusal three seconds
 * later.
 */
#include "companions/practice_company.h"

#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "companions/windows_1250.h"
#include "engine/device/hash.h"

namespace {

constexpr float earshot = 1000;  // cm
constexpr double thinking = 3;   // s
enum Duel { None, Asked, Sent };

// Hashes the Windows-1250 bytes, in which é is one byte and not two as in UTF-8. The result is
// signed to compare with the int32_t arguments of a request.
int32_t HashOf(const std::string& name) {
  const std::vector<uint8_t> bytes = ToWindows1250(name);
  return static_cast<int32_t>(Fnv1a32({reinterpret_cast<const char*>(bytes.data()), bytes.size()}));
}

}  // namespace

// What villagers say to requests of the player. Duels aren't for them.
class PracticeCompany : public PracticeAddition {
 public:
  explicit PracticeCompany(PracticeSession& session);

 private:
  bool AskForDuel(PracticeBeing& player);
};

const PartOfVillage<PracticeCompany> added;

PracticeBeing* Addressee(PracticeSession& server, std::span<const int32_t> a) {
  PracticeWorld& world = server.world;
  PracticeBeing* being = a.size() == 2 && world.hero.Acts() ? world.Find(a[0]) : nullptr;
  // Number and name must both fit, so a number that now belongs to someone else finds nobody.
  if (!being || being->kind.type != ActorType::player || HashOf(being->actor.name) != a[1]) return nullptr;
  if (glm::distance(being->Place(world.Now()), world.hero.Place()) <= earshot) return being;
  // Distance is the one refusal that the player is told about here; the others just give null.
  server.Deny("[LC;A játékos túl messze van.;The player is too far away.]");
  return nullptr;
}

PracticeCompany::PracticeCompany(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("duel", [this](auto a) {
    PracticeBeing* player = Addressee(server, a);
    return player && AskForDuel(*player);
  });
}

bool PracticeCompany::AskForDuel(PracticeBeing& player) {
  // One request at a time: until the refusal clears the mark, another is turned down.
  if (player.actor.pvpRelation257 != None) return false;
  player.actor.pvpRelation257 = Sent;
  // Keeps the id and not the reference, as the being may be gone by then.
  world.After(thinking, [this, id = player.actor.id] {
    PracticeBeing* asked = world.Find(id);
    if (!asked) return;
    asked->actor.pvpRelation257 = None;
    const std::string& name = asked->actor.name;
    world.Notice("[LC;" + name + " most nem párbajozik.;" + name + " doesn't feel like a duel now.]");
  });
  return true;
}
