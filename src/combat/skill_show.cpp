/*
 * Shows a cast as a clip on the caster's model plus effects queued at their times, for the own
 * player and for others. For the own cast, grade and target are staged before the request,
 * confirmed on acceptance and read back when the animation starts; all three steps must see the
 * same character, world epoch and skill. A remote cast takes skill and grade from the motion
 * snapshot and has no target. Both ways end alike: the clip starts at the cast's present age, and
 * the timelines get that same age.
 */
#include "combat/skill_show.h"

#include "actors/actors.h"
#include "assets/catalogues.h"
#include "combat/remote_skill.h"
#include "combat/skill_bank.h"
#include "combat/skill_timing.h"
#include "game/game.h"
#include "models/original_model.h"
#include "session/skills_document.h"
#include "session/world_document.h"

namespace {

// Without a state this gives 0, and Epoch gives -1. The witness stages neither, so nothing is
// remembered before the world is known.
int64_t OwnId(const QzMorvGame& game) { return game.state && game.state->main ? game.state->main->id : 0; }
int64_t Epoch(const QzMorvGame& game) { return game.state ? game.state->worldEpoch : -1; }

}  // namespace

void SkillShow::RememberSkillVisualV128(int skill, int before) {
  skillVisualWitnessV128.Stage(OwnId(game), Epoch(game), game.skills.get(), skill, before);
}

void SkillShow::AcceptSkillVisualV128(int skill, int before, int after) {
  const int castId = game.skills ? game.skills->castId : 0;
  skillVisualWitnessV128.Accept(OwnId(game), Epoch(game), skill, before, after, castId);
}

QzOwnSkillVisualWitnessV128::Visual SkillShow::OwnSkillVisualV128(int skill) const {
  const int64_t serial = game.skills ? game.skills->castSerial : -1;
  // The witness comes first. Offline the grade is taken from the skills document and the target
  // stays 0; failing both, grade and target are 0.
  if (const auto seen = skillVisualWitnessV128.Read(OwnId(game), Epoch(game), skill, serial)) return *seen;
  if (game.offline && game.skills)
    for (const QzSkill& known : game.skills->skills)
      if (known.id == skill) return {.grade = VisualGrade(known.grade)};
  return {};
}

std::string SkillShow::SkillMotionV128(int race, int skill, int grade) const {
  if (const QzSkillBankEntryV128* bank = SkillBankOf(*game.catalogues, race, skill, grade))
    return bank->motion;
  // Race 2 with skill 12 gives "skills/12.gr2", race 4 gives "skills/races/4/12.gr2".
  const std::string folder = race < 4 ? "skills/" : "skills/races/" + std::to_string(race) + '/';
  return folder + std::to_string(skill) + ".gr2";
}

float SkillShow::DurationOf(int race, int skill, int grade) const {
  if (const auto known = QzSkillTimingV143::TryDuration(race, skill, grade)) return *known;
  const auto other = game.catalogues->skillDurations.find(skill);
  return other != game.catalogues->skillDurations.end() ? other->second : 0;
}

void SkillShow::PresentSkillAnimation(int skill) {
  const Actor* own = game.actors->Own();
  if (!own) return;
  const int race = own->state.race;
  const auto [grade, target] = OwnSkillVisualV128(skill);
  QzSkillCastClockV143 cast{.duration = DurationOf(race, skill, grade)};
  // Once the document tells a duration, only its clock counts. If that belongs to another skill or
  // is out of range, nothing is played, not even with the duration found above.
  if (game.skills && game.skills->castDurationMs > 0) {
    const auto told = QzSkillCastClockV143::TryGet(*game.skills, skill);
    if (!told) return;
    cast = *told;
  }
  if (own->model) own->model->PlayAtAge(SkillMotionV128(race, skill, grade), false, cast.duration, cast.age);
  timelines.QueueGradedSkillEffectsV128(*own, {skill, grade, target, cast.age});
}

bool SkillShow::PlayRemoteSkill(const QzActorMotionSnapshot& motion, const Actor& caster) {
  const int race = caster.state.race;
  const auto known = QzRemoteSkillMotionV125::TryResolve(race, motion, game.catalogues->skillMotions);
  // True, since false would mean that it is worth another try.
  if (!known) return true;
  const auto [skill, grade] = *known;
  const float age = static_cast<float>(motion.ageMs) / 1000;
  // Effects are queued only after the clip has started, so a repeated try doesn't queue them
  // early.
  if (!caster.model || !caster.model->PlayAtAge(SkillMotionV128(race, skill, grade), false,
                                                DurationOf(race, skill, grade), age))
    return false;
  timelines.QueueGradedSkillEffectsV128(caster, {.skill = skill, .grade = grade, .age = age});
  return true;
}
