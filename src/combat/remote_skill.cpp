/*
 * Turns a motion event of another player into a skill and a grade. The motion's number holds both,
 * and the skill is then looked up by class and index. Whatever doesn't fit gives nothing.
 */
#include "combat/remote_skill.h"

#include "actors/attack_rules.h"
#include "assets/fixed_catalogues.h"
#include "assets/fixed_effects.h"
#include "session/world_document.h"

namespace {

constexpr int64_t oldest = 800;          // ms
constexpr int inGrade = 25, grades = 5;  // of the motion's numbers
constexpr int knownBits = 0x11;          // of the argument

}  // namespace

std::optional<QzRemoteSkillMotionV125> QzRemoteSkillMotionV125::TryResolve(
    int race, const QzActorMotionSnapshot& motion,
    const std::unordered_map<std::string, int32_t>& baseMotions) {
  using namespace MotionFunction;
  // An argument with a bit outside the known ones is refused, not trimmed.
  if (motion.ageMs < 0 || motion.ageMs > oldest || (motion.arg & ~knownBits) != 0 ||
      !playerRaces.Contains(race) || motion.func < firstSkill || motion.func > lastSkill)
    return {};
  // With 25 numbers to a grade, the 57th after the first has grade 2 and index 7. Grades count
  // from 0 here, and index 0 is no skill.
  const int number = motion.func - firstSkill, grade = number / inGrade, index = number % inGrade;
  if (grade >= grades || index == 0) return {};
  const auto known =
      baseMotions.find(std::to_string(race % int(classSkills.size())) + ':' + std::to_string(index));
  if (known == baseMotions.end()) return {};
  return QzRemoteSkillMotionV125{known->second, grade};
}
