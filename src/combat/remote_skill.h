#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>

struct QzActorMotionSnapshot;

// Which skill another player's motion event is.
struct QzRemoteSkillMotionV125 {
  int skill = 0, grade = 0;

  // `baseMotions`: skills by class and number, "2:17".
  static std::optional<QzRemoteSkillMotionV125> TryResolve(
      int race, const QzActorMotionSnapshot& motion,
      const std::unordered_map<std::string, int32_t>& baseMotions);
};
