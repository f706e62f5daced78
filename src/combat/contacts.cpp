/*
 * Turns reported hits into a flash and a body reaction, and remembers them so that one contact
 * isn't presented twice. Hits from the skills document are checked here, then go through
 * PresentAcceptedContact, which shows and records them. Suppress asks the same record when a
 * damage event comes, so Reset has to clear it together with the list of events seen.
 */
#include "combat/contacts.h"

#include "actors/actors.h"
#include "assets/id_range.h"
#include "combat/combat.h"
#include "combat/hit_frame.h"
#include "combat/hurt_reactions.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "session/skills_document.h"
#include "world/map.h"

namespace {

constexpr int oldest = 350;  // ms
constexpr int groups = 8;
constexpr float farthestPlace = 100'000'000;  // cm

// Nobody hits himself, groups run from 0 to 7, and both places must lie between 0 and 1000 km on
// each axis. A hit older than 350 ms is dropped instead of being shown late.
bool IsSound(const QzHitEventV170& hit, int64_t owner) {
  using namespace ActorType;
  const auto isPlace = [](float x, float y) {
    return x >= 0 && x <= farthestPlace && y >= 0 && y <= farthestPlace;
  };
  return hit.owner == owner && hit.victim > 0 && hit.victim != owner && hit.attackSerial > 0 &&
         hit.group >= 0 && hit.group < groups && hit.hittingType > 0 &&
         (hit.type == monster || hit.type == stone || hit.type == player) && hit.ageMs >= 0 &&
         hit.ageMs <= oldest && isPlace(hit.x, hit.y) && isPlace(hit.attackerX, hit.attackerY);
}

}  // namespace

double Contacts::Now() const { return game.GetEngine().clock.Now(); }

void Contacts::Reset() {
  unseen = {};
  contactPresentation = {};
}

void Contacts::ObserveHitsV170(const QzSkills& skills) {
  if (skills.worldEpoch != game.state->worldEpoch) return;
  unseen.Each(skills.contacts, [&](const QzHitEventV170& hit) {
    const Actor* victim = game.actors->Find(hit.victim);
    // Race and type must match as well as the id, so a hit doesn't show on another kind of actor
    // that now has that id.
    if (hit.worldEpoch != skills.worldEpoch || !IsSound(hit, game.state->main->id) || !victim ||
        victim->state.race != hit.race || victim->state.type != hit.type)
      return;
    Vec3 place = game.map->Position(hit.x, hit.y);
    // The hit has only two coordinates, so its height is that of the victim's node.
    place.y = victim->node->Position().y;
    const Mat4 frame = QzPcHitEffect::Frame(game.map->Position(hit.attackerX, hit.attackerY), place);
    PresentAcceptedContact(
        *victim, {hit.attackSerial, hit.group, frame, static_cast<float>(hit.ageMs) / 1000}, hit.hittingType);
  });
}

// A strike is known by victim, serial and group, so one attack can show on several victims, and on
// one victim once for each group. Contains must be asked before Record adds the strike.
void Contacts::PresentAcceptedContact(const Actor& victim, const HitFlashes::Hit& hit, int hittingType) {
  const QzContactPresentation::Strike strike{hit.serial, hit.group};
  if (hittingType == 0 || contactPresentation.Contains(victim.state.id, strike, Now())) return;
  game.combat->flashes->Show(victim, hit);
  const bool felt = game.combat->reactions->PresentOriginalReaction(victim, hit.age);
  contactPresentation.Record(victim.state.id, strike, Now(), felt);
}

bool Contacts::Suppress(const QzDamageEvent& hit) { return contactPresentation.Suppress(hit, Now()); }
void Contacts::RecordIncoming() { contactPresentation.Record(game.state->main->id, {}, Now(), true); }
