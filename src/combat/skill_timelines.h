#pragma once
#include <cstdint>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/base/handle.h"
#include "engine/scene/node.h"

class QzMorvGame;
struct Actor;
struct QzSkillFxEvent;

// What casts show around their casters and on their targets, at the times that the content says. The next
// cast of the same actor ends the one before.
class SkillTimelines {
 public:
  explicit SkillTimelines(QzMorvGame& game) : game(game) {}

  struct Cast {
    int skill = 0, grade = 0;
    int64_t target = 0;  // 0: nobody knows
    float age = 0;       // s
  };
  void QueueGradedSkillEffectsV128(const Actor& caster, const Cast& cast);
  void Present();  // each frame
  void Reset() { timelines.clear(); }

 private:
  struct Timeline {
    Handle<Node> body;  // of the caster
    int64_t target;
    double start;                               // s
    std::vector<const QzSkillFxEvent*> events;  // still to come, the last one first
  };
  std::vector<const QzSkillFxEvent*> SkillEventsV128(int race, const Cast& cast) const;
  bool Advance(int64_t caster, Timeline& timeline);  // false: it has ended
  void PlayGradeEventV128(const Actor& caster, const QzSkillFxEvent& event, float phase, int64_t target);
  void PlayOnTarget(const Actor& target, const QzSkillFxEvent& event, float phase);

  QzMorvGame& game;
  std::unordered_map<int64_t, Timeline> timelines;        // by caster
  std::unordered_set<int> unknownRemoteSkillTargetsV128;  // skills that the log knows already
};
