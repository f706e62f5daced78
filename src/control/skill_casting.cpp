/*
 * Sends a skill to the server and plays it once the skills document shows that it was counted.
 * Cast checks the player, tells the server the ground under player and target, and lets Ask
 * compare the cast serial before and after the request. A cast that isn't confirmed yet waits in
 * `unanswered`, until PresentLateCast finds a higher serial. Offline there is no request, and the
 * animation starts at once.
 */
#include "control/skill_casting.h"

#include "combat/combat.h"
#include "combat/skill_show.h"
#include "control/control.h"
#include "control/skill_policy.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/session.h"
#include "session/skills_document.h"
#include "ui/kit.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr double terrainPause = 0.2;  // s

struct Ground {
  int x = 0, y = 0, code = 0;
};

Ground GroundAt(QzMorvMap& map, Vec2 place) {
  const int x = RoundHalfEven(place.x), y = RoundHalfEven(place.y);
  // The attribute is looked up at the exact place; only the coordinates that are sent are rounded.
  return {x, y, QzSkillTerrainPolicy::Encode(map.TrySkillAttribute(place.x, place.y))};
}

}  // namespace

void SkillCasting::Cast(int skill, bool fromJournal) {
  const bool plays = game.InWorld() && !game.state->main->dead;
  if (skill <= 0 || !plays || game.ui->overlays.HoldPlayer() ||
      !QzSkillPresentationPolicy::Allowed(game.panel, fromJournal))
    return;
  if (game.offline) return CastOffline(skill);
  if (!TerrainReady(skill))
    return SetMessage(LL("A képesség helyadatai még nem állnak készen. Próbáld újra egy pillanat múlva.",
                         "Skill terrain data is not ready. Try again in a moment."));
  // True also when the skills document couldn't be read: that message is already shown and mustn't
  // be replaced by the one below.
  if (Ask(skill, [&] { return game.session->UseSkill(skill); })) return;
  const std::string reason = game.session->ReadActionStatus();
  SetMessage(
      !reason.empty()
          ? reason
          : LL("A készség most nem használható: ellenőrizd a célpontot, fegyvert, MP-t és újratöltést.",
               "This skill can't be used now: check the target, weapon, MP and cooldown."));
}

bool SkillCasting::Ask(int skill, const std::function<bool()>& request) {
  // Read before the request, because a serial read afterwards might already include this cast and
  // would never seem to rise.
  const std::optional<int> before = ReadSkillCastSerial();
  if (!before) return true;
  // Only one cast can wait, so a new attempt gives up the earlier one.
  unanswered.reset();
  game.combat->skills->RememberSkillVisualV128(skill, *before);
  if (!request()) return false;
  PresentAcceptedSkillCast(skill, *before);
  return true;
}

void SkillCasting::CastOffline(int skill) const {
  if (game.state->main->mountVnum != 0)
    return SetMessage(
        LL("A képességed használatához előbb szállj le hátasodról.", "To use your skill, dismount first."));
  game.combat->skills->PresentSkillAnimation(skill);
}

bool SkillCasting::TerrainReady(int skill) {
  // The poll stands first so that the ground is told before every online cast. Its failure stops
  // only the skills that need the context.
  return PollSkillTerrain(true) || !QzSkillTerrainPolicy::RequiresContext(skill);
}

bool SkillCasting::PollSkillTerrain(bool force) {
  if (game.offline) return true;
  if (!game.InWorld()) return false;
  const double now = game.GetEngine().clock.Now();
  // True here means that nothing had to be sent yet. After a poll at 10.0 s, unforced ones do
  // nothing until 10.2, even if that poll failed; a cast forces its way past the pause.
  if (!force && now < skillTerrainPollAt) return true;
  skillTerrainPollAt = now + terrainPause;
  return TellTerrain();
}

bool SkillCasting::TellTerrain() const {
  const QzWorldSnapshot& state = *game.state;
  const Ground own = GroundAt(*game.map, game.control->ServerPlace());
  const auto* target = FindIf(state.actors, [&](const QzActorSnapshot& actor) {
    return actor.id > 0 && actor.id == game.control->targets.Wanted() && !actor.dead;
  });
  // Without a living target the id, the place and the code all go out as zeros.
  const Ground there = target ? GroundAt(*game.map, {target->x, target->y}) : Ground();
  return game.session->SystemAction("skill_terrain_v122",
                                    {LowBits(state.worldEpoch), own.x, own.y, own.code,
                                     target ? LowBits(target->id) : 0, there.x, there.y, there.code});
}

std::optional<int> SkillCasting::ReadSkillCastSerial() {
  try {
    game.ReadSkillsNow();
    // A document from another world counts as none, since its serial can't be compared with this
    // one's.
    if (game.skills->worldEpoch == game.state->worldEpoch) return game.skills->castSerial;
  } catch (const std::exception&) {  // none yet, or a damaged one
  }
  SetMessage(LL("A képességadatokra várunk. Próbáld újra egy pillanat múlva.",
                "Waiting for skill data. Try again in a moment."));
  return std::nullopt;
}

// The server has counted one more, and it is this one; or it will say so later.
void SkillCasting::PresentAcceptedSkillCast(int skill, int before) {
  const std::optional<int> after = ReadSkillCastSerial();
  if (!after) return;
  const QzSkills& skills = *game.skills;
  // Both must hold: with 7 before, an 8 confirms the cast only if the document also names this
  // skill.
  if (*after <= before || skills.castId != skill) {
    unanswered = {skill, before};
    return SetMessage("Képességváltás elküldve; szerverválaszra várunk.");
  }
  // A prompt answer puts the player where the server began the action, before the animation starts
  // there.
  game.control->PutPlayer({skills.actionX, skills.actionY}, skills.actionAngle);
  Present(skill, before);
}

// The player may have walked on meanwhile, and isn't put back.
void SkillCasting::PresentLateCast() {
  const QzSkills* skills = game.skills.get();
  if (!unanswered || !skills || skills->castSerial <= unanswered->before) return;
  // Taken out before the skill is compared, so a higher serial uses up the waiting cast even when
  // it names another skill, and none is presented twice.
  const auto [skill, before] = *std::exchange(unanswered, std::nullopt);
  if (skills->castId == skill) Present(skill, before);
}

// Needs the skills document, which both callers have checked.
void SkillCasting::Present(int skill, int before) const {
  LogInfo("QZ_MORV_CAST_ACCEPTED skill=" + std::to_string(skill) +
          " lockMs=" + std::to_string(game.skills->castRemainingMs));
  game.combat->skills->AcceptSkillVisualV128(skill, before, game.skills->castSerial);
  game.combat->skills->PresentSkillAnimation(skill);
}
