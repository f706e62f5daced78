/*
 * Finds how a race performs a skill; grades above 4 use the entry of 4, and those below 1 have
 * none.
 */
#include "combat/skill_bank.h"

#include "assets/catalogues.h"
#include "assets/skill_effects.h"

const QzSkillBankEntryV128* SkillBankOf(const Catalogues& catalogues, int race, int skill, int grade) {
  if (grade <= 0) return nullptr;
  const auto found = catalogues.skillBanks.find(SkillBankKey(race, skill, VisualGrade(grade)));
  return found != catalogues.skillBanks.end() ? &found->second : nullptr;
}
