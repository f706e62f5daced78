/*
 * Remembers a selected player by world, own id, actor id and name, and compares all four, so an id
 * that now belongs to somebody else doesn't match.
 */
#include "control/player_identity.h"

#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "session/world_document.h"

namespace {

constexpr size_t longestName = 24;

bool IsName(std::string_view name) {
  if (name.empty() || IsLonger(name, longestName)) return false;
  while (!name.empty()) {
    const char32_t character = TakeCharacter(name);
    // One white space, control character or character above 0xFFFF spoils the whole name.
    if (character > 0xFFFF || IsControl(character) || IsWhiteSpace(character)) return false;
  }
  return true;
}

}  // namespace

bool QzPlayerIdentityV166::ValidActor(const QzActorSnapshot& own, const QzActorSnapshot& actor) {
  return !own.dead && actor.id > 0 && actor.id <= UINT32_MAX && actor.id != own.id &&
         actor.type == ActorType::player && !actor.dead && IsName(actor.name);
}

bool QzPlayerIdentityV166::Capture(const QzWorldSnapshot& world, const QzActorSnapshot& actor) {
  // A refusal leaves the earlier identity as it was.
  if (!world.main || !ValidActor(*world.main, actor)) return false;
  *this = {world.worldEpoch, world.main->id, actor.id, actor.name};
  return true;
}

bool QzPlayerIdentityV166::Matches(const QzWorldSnapshot& world, const QzActorSnapshot& actor) const {
  // Validity is tested again, so the death of either player ends the match.
  return Vid > 0 && world.main && world.worldEpoch == Epoch && world.main->id == Owner &&
         ValidActor(*world.main, actor) && actor.id == Vid && actor.name == Name;
}
