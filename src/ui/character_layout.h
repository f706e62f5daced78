#pragma once
#include "engine/base/math.h"

// The character's window, on the canvas. It has room for six skills, in pairs, and for four strengths with a
// button each. Other indices have no place.
struct QzPcCharacterLayoutV135 {
  static constexpr int tabs = 4, stats = 4, skills = 6;
  static constexpr Rect Frame{386, 54, 508, 610}, ActiveSkills{408, 171, 466, 282},
      SkillDetails{408, 532, 466, 26};

  static constexpr Rect Tab(int i) {
    return i < 0 || i >= tabs ? Rect{} : Rect{408 + 118.0f * float(i), 612, 112, 38};
  }
  static constexpr Rect Skill(int i) {
    return i < 0 || i >= skills ? Rect{}
                                : Rect{i % 2 == 0 ? 408.0f : 646, 174 + 94.0f * float(i / 2), 228, 84};
  }
  static constexpr Rect SkillPlus(int i) {
    const Rect skill = Skill(i);
    return i < 0 || i >= skills ? Rect{} : Rect{skill.Right() - 44, skill.y + 30, 44, 44};
  }
  static constexpr Rect StatPlus(int i) {
    return i < 0 || i >= stats ? Rect{} : Rect{580, 282 + 48.0f * float(i), 44, 44};
  }
};
