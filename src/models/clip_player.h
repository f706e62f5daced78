#pragma once
#include <cstdint>
#include <string>
#include <unordered_set>

#include "models/motion_clock.h"

class ModelLibrary;

enum class MotionStart {
  Missing,  // the model has no such clip, and goes on with what it did
  Expired,  // it would be over by now
  Started
};

struct ClipStart {
  bool loop = false;
  float duration = 0;  // s that it is to last; 0: as long as the clip
  float rate = 1;
  float age = 0;  // s since it began
  float blend = 0.1f;
  std::string instead;  // a clip that is seen in its place and in its time; empty: it is seen itself
};

// Plays one clip at a time on a model of the library: a loop, or something once. Times are seconds of the
// game's clock.
class ClipPlayer {
 public:
  void Show(const ModelLibrary& newLibrary, int64_t newModel);
  void Forget();  // the model is gone

  MotionStart Begin(const std::string& file, const ClipStart& how, double now);
  // What plays once gives way to the next loop; without one it goes on to its last picture, and holds that.
  void EndOnce() { oneShotUntil = 0; }
  void Stop();  // nothing plays

  enum class Posed { AsBefore, Anew, Failed };
  Posed Pose(double now, float loopRate);  // as the clip is now
  bool PoseAtRest();                       // and no clip plays any more

  // What plays
  const std::string& PlaybackClip() const { return wanted; }          // empty: nothing
  const std::string& ActualPlaybackClipV174() const { return clip; }  // what is seen in its place
  float PlaybackRate() const { return wantedRate; }
  float PlaybackAge(double now) const;
  int PlaybackRevision() const { return playbackRevision; }  // another number for each clip that began
  float MotionDuration() const { return authoredDuration; }  // of the clip, as it was made

  bool OnceBegun() const { return oneShotUntil != 0; }
  bool OncePlaying(double now) const { return oneShotUntil > now; }
  float OnceDuration() const { return static_cast<float>(oneShotUntil - clock); }

  // The pose that is seen: seconds into the clip, with all rounds of a loop, when it was made, at what rate,
  // and of which clip (-1: none).
  double MotionTotalSeconds() const { return motionTotalSeconds; }
  double MotionSampleTime() const { return motionSampleTime; }
  float MotionSampleRate() const { return motionSampleRate; }
  int SampledPlaybackRevision() const { return sampledPlaybackRevision; }
  int NativePoseSamplesV172() const { return nativePoseSamplesV172; }  // so many poses so far

 private:
  void Report(const std::string& file);
  void Sampled(double now, double total, float rate);
  float SecondsInto(double now) const;  // of what plays once; it ends with its last picture

  const ModelLibrary* library = nullptr;
  int64_t model = 0;

  std::string wanted, clip;  // and what is seen in its place, mostly the same
  bool looping = false;
  double clock = 0;         // when the clip began
  double oneShotUntil = 0;  // 0: nothing plays once
  double blendedAt = 0;     // when nothing of the clip before is left
  float wantedRate = 1, oneShotRate = 1, authoredDuration = 0;
  int playbackRevision = 0;

  QzLocomotionPhase locomotionPhase;
  QzPoseSampleGateV172 poseSampleGateV172;
  double motionTotalSeconds = 0, motionSampleTime = 0;
  float motionSampleRate = 1;
  int sampledPlaybackRevision = -1, nativePoseSamplesV172 = 0;

  std::unordered_set<std::string> reportedMotions;  // that are missing; the log names each once
};
