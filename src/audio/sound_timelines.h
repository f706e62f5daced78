#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "assets/effect_records.h"
#include "engine/base/handle.h"
#include "engine/scene/node.h"
#include "models/original_model.h"

class QzMorvGame;
struct Actor;

// The sounds of what somebody is seen doing. Each comes at its time, as long as that goes on; what is too
// late isn't heard any more.
class SoundTimelines {
 public:
  explicit SoundTimelines(QzMorvGame& game) : game(game) {}

  enum class Of {
    Strike,  // until another clip begins
    Skill,   // until the next one
    Effect   // as long as the place is there
  };
  // `age`: s since it began; `rate`: how fast it goes.
  void Begin(Of what, const Actor& actor, std::vector<QzSkillSoundCue> cues, float age, float rate = 1);
  void Present(const std::function<void(const std::string& path, Vec3 place, bool own)>& play);  // each frame
  void Reset() { timelines.clear(); }

 private:
  struct Timeline {
    Of what;
    int64_t actor;
    Handle<Node> body;
    Handle<QzMorvOriginalModel> model;
    int revision;  // of its playback
    std::vector<QzSkillSoundCue> cues;
    double start;  // s
    float rate;
    size_t next = 0;
  };
  bool GoesOn(const Timeline& timeline) const;

  QzMorvGame& game;
  std::vector<Timeline> timelines;
};
