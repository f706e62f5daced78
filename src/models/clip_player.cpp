/*
 * Starts clips on a model of the library and samples their poses as the clock goes on. Begin has
 * the library play a clip and notes its start and rate once that has worked; Pose then works out
 * from them which second to sample. playbackRevision ties the two together: after a start it
 * differs from sampledPlaybackRevision until Pose has sampled the new clip. Show has to come
 * first, since `library` is null until then.
 */
#include "models/clip_player.h"

#include <algorithm>
#include <cmath>

#include "assets/model_library.h"
#include "engine/base/log.h"
#include "models/rider_motions.h"

constexpr float beforeTheEnd = 0.0001f;  // s; a clip's very end is its beginning again

void ClipPlayer::Show(const ModelLibrary& newLibrary, int64_t newModel) {
  library = &newLibrary;
  model = newModel;
}

void ClipPlayer::Forget() {
  // Counts on from the old number instead of starting at 0 again, so that a clip of the next model
  // can't be taken for one of this model.
  const int next = playbackRevision + 1;
  auto reported = std::move(reportedMotions);
  *this = {};
  playbackRevision = next;
  reportedMotions = std::move(reported);
}

MotionStart ClipPlayer::Begin(const std::string& file, const ClipStart& how, double now) {
  if (!model || file.empty() || !QzMorvMotionClock::ValidAge(how.age)) return MotionStart::Missing;
  // A loop that is asked for again keeps its phase; a new start would make it jump back.
  if (how.loop && looping && clip == file) return MotionStart::Started;

  const std::string& seen = how.instead.empty() ? file : how.instead;
  const float authored = library->MotionSeconds(model, seen);
  if (!std::isfinite(authored) || authored <= 0) {
    Report(seen);
    return MotionStart::Missing;
  }
  const auto timing = how.instead.empty()
                          ? QzMorvMotionClock::TryCreate(authored, how.duration, how.rate, how.age, now)
                          : QzRiderMotionPolicy::TryTiming(how.duration, authored, how.rate, how.age, now);
  if (!timing) return MotionStart::Missing;
  if (!how.loop && timing->expired) return MotionStart::Expired;
  // Nothing noted about the former clip is overwritten before this has worked, so a clip that
  // can't begin leaves those notes as they were.
  if (!(library->Play(model, seen, how.loop, how.blend, timing->rate, now) > 0)) {
    Report(seen);
    return MotionStart::Missing;
  }

  wanted = file;
  clip = seen;
  looping = how.loop;
  clock = timing->start;
  oneShotUntil = how.loop ? 0 : timing->end;
  blendedAt = now + how.blend;
  wantedRate = how.rate;
  oneShotRate = timing->rate;
  authoredDuration = authored;
  ++playbackRevision;
  locomotionPhase.Reset(now, timing->sampleSeconds);
  Sampled(now, timing->sampleSeconds, timing->rate);
  if (how.age == 0) return MotionStart::Started;

  // A clip that began earlier is sampled at once at the second it has reached. The notes on the
  // former clip are gone by now, so after a failure nothing plays.
  if (library->Sample(model, clip, timing->sampleSeconds, how.loop, timing->rate, now))
    return MotionStart::Started;
  Report(clip);
  Stop();
  return MotionStart::Missing;
}

void ClipPlayer::Stop() {
  wanted.clear();
  clip.clear();
  EndOnce();
}

ClipPlayer::Posed ClipPlayer::Pose(double now, float loopRate) {
  if (clip.empty()) return Posed::AsBefore;
  const float speed = looping ? loopRate : oneShotRate;
  if (!poseSampleGateV172.Due({playbackRevision, now, speed, looping})) return Posed::AsBefore;

  const float seconds =
      looping ? static_cast<float>(locomotionPhase.Sample(now, speed, authoredDuration)) : SecondsInto(now);
  // A clip of 2 s stays at 1.9999 s once it is over. If that second was already sampled from this
  // same start, and after the blend had ended, another sample would show the same picture.
  const bool holdsLastPicture = !looping && sampledPlaybackRevision == playbackRevision &&
                                seconds == motionTotalSeconds && motionSampleTime > blendedAt;
  if (holdsLastPicture) return Posed::AsBefore;
  if (!library->Sample(model, clip, seconds, looping, speed, now)) {
    Report(clip);
    return Posed::Failed;
  }
  Sampled(now, looping ? locomotionPhase.Total() : seconds, speed);
  sampledPlaybackRevision = playbackRevision;
  ++nativePoseSamplesV172;
  poseSampleGateV172.Commit({playbackRevision, now, speed, looping});
  return Posed::Anew;
}

bool ClipPlayer::PoseAtRest() {
  if (!library->SampleAlone(model, "", 0, true)) return false;
  wanted.clear();
  clip.clear();
  return true;
}

float ClipPlayer::PlaybackAge(double now) const { return static_cast<float>(std::max(0.0, now - clock)); }

float ClipPlayer::SecondsInto(double now) const {
  // Never below 0, since std::clamp needs an upper limit that isn't under the lower one.
  const float end = std::max(0.0f, authoredDuration - beforeTheEnd);
  return std::clamp(static_cast<float>(oneShotRate * (now - clock)), 0.0f, end);
}

void ClipPlayer::Sampled(double now, double total, float rate) {
  motionTotalSeconds = total;
  motionSampleTime = now;
  motionSampleRate = rate;
}

void ClipPlayer::Report(const std::string& file) {
  if (reportedMotions.insert(file).second)
    LogWarning("QZ_MORV_MOTION_PENDING source=" + file + " reason=" + library->Error());
}
