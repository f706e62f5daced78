/*
 * Passes the look of one own cast through three steps. Stage notes it under the serial before the
 * cast, Accept moves it to the serial after it, and Read returns it only for exactly that
 * character, world, skill and serial. A mismatch at any step gives nothing.
 */
#include "combat/skill_visual_witness.h"

#include <algorithm>
#include <limits>

#include "combat/skill_bank.h"
#include "engine/base/find.h"
#include "session/skills_document.h"

void QzOwnSkillVisualWitnessV128::Stage(int64_t character, int64_t world, const QzSkills* skills, int skill,
                                        int64_t serial) {
  // Both go before the checks, so a refused request can't leave the look of the previous cast
  // readable.
  staged.reset();
  accepted.reset();
  if (character <= 0 || world < 0 || serial < 0 || !skills || !skills->ready || skills->worldEpoch != world ||
      skills->castSerial != serial)
    return;
  const auto* known = FindIn(skills->skills, skill, &QzSkill::id);
  if (!known || !known->canUse || known->grade < 0 || known->grade > highestGrade || known->target < 0 ||
      known->target > std::numeric_limits<uint32_t>::max())
    return;
  staged = {character, world, skill, serial, {VisualGrade(known->grade), known->target}};
}

void QzOwnSkillVisualWitnessV128::Accept(int64_t character, int64_t world, int skill, int64_t prior,
                                         int64_t current, int castId) {
  accepted.reset();
  // Staged under serial 7, a cast accepted with 7 and 8 is readable under 8; with 7 and 7 it is
  // dropped, as the serial has to grow.
  if (staged && staged->Is(character, world, skill, prior) && prior < current && skill == castId) {
    accepted = staged;
    accepted->serial = current;
  }
  // Cleared after a mismatch too, so each staging serves one acceptance.
  staged.reset();
}

std::optional<QzOwnSkillVisualWitnessV128::Visual> QzOwnSkillVisualWitnessV128::Read(int64_t character,
                                                                                     int64_t world, int skill,
                                                                                     int64_t serial) const {
  if (!accepted || !accepted->Is(character, world, skill, serial)) return std::nullopt;
  return accepted->visual;
}
