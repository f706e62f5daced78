#pragma once
#include <cstdint>
#include <optional>

struct QzSkills;

// Carries the grade and the target of an own cast from the request until it is shown, since the document may
// tell others by then.
class QzOwnSkillVisualWitnessV128 {
 public:
  // Forgets the last cast. This one is kept only if the document lists it as usable.
  void Stage(int64_t character, int64_t world, const QzSkills* skills, int skill, int64_t serial);
  void Accept(int64_t character, int64_t world, int skill, int64_t prior, int64_t current, int castId);

  struct Visual {
    int grade = 0;       // as it looks, 0..4
    int64_t target = 0;  // 0: none
  };
  std::optional<Visual> Read(int64_t character, int64_t world, int skill, int64_t serial) const;

 private:
  struct Cast {
    int64_t owner, epoch;
    int skill;
    int64_t serial;  // the one before; once it is accepted, its own
    Visual visual;
    bool Is(int64_t character, int64_t world, int id, int64_t number) const {
      return owner == character && epoch == world && skill == id && serial == number;
    }
  };
  std::optional<Cast> staged, accepted;
};
