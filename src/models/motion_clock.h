#pragma once
#include <optional>

// When a clip that starts now begins and ends. Times are seconds; at rate 1 a clip plays as it was made.
struct QzMorvMotionClock {
  double start = 0;  // of the clip's first frame, on the game's clock; it may be past
  double end = 0;    // of what plays once
  float rate = 1;
  float sampleSeconds = 0;  // where in the clip it begins
  float duration = 0;
  bool expired = false;  // what plays once would be over by now

  static bool ValidAge(float seconds);
  // `requested` is how long it is to last, at rate 1; not above 0: as long as the clip. None: such numbers
  // can't be played.
  static std::optional<QzMorvMotionClock> TryCreate(float authored, float requested, float speed, float age,
                                                    double now);
};

inline constexpr float slowestRate = 0.01f, fastestRate = 11;  // of any clip

// Where in its clip a loop is. It goes on smoothly while its rate changes.
class QzLocomotionPhase {
 public:
  void Reset(double now, double initialPhase);
  double Sample(double now, float rate, float duration);  // s into the clip
  double Total() const { return total; }                  // s since the start, with all rounds

 private:
  double phase = 0, total = 0, lastTime = 0;
  bool initialized = false;
};

// Tells whether a model has to be posed again: only when one of these differs from the last time.
class QzPoseSampleGateV172 {
 public:
  struct Sample {
    int revision = 0;  // of what plays
    double now = 0;
    float speed = 1;
    bool loop = false;
    bool operator==(const Sample&) const = default;
  };
  bool Due(const Sample& sample) const { return last != sample; }
  void Commit(const Sample& sample);

 private:
  std::optional<Sample> last;
};
