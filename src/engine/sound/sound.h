#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/sound/clip.h"
#include "engine/sound/clip_loading.h"
#include "engine/sound/microphone.h"

class Engine;
class Mixer;
class SoundCard;

// Hearing and the microphone. Sounds come from AudioSource components, ears are an AudioListener.
//
// Without a sound card everything goes on silently, at the pace of the engine's clock, and
// tests can measure what would be heard.
class Sound {
 public:
  Sound(Engine& engine, bool audible);  // not audible: doesn't look for a sound card
  ~Sound();

  ClipLoading LoadClip(std::string path);  // a WAVE or MPEG file
  ClipLoading LoadClip(std::function<std::unique_ptr<Clip>()> make);

  // Into a ring of that many seconds. None when there is no microphone or the player forbids it.
  std::unique_ptr<Recording> Record(double seconds, int rate);
  void SetMicrophone(Samples said);  // for tests: what the microphone will hear, instead of a real one

  static constexpr int rate = 48000;  // of what is heard

  // Without a sound card: what was heard since the last frame, left and right in turn. A frame that took
  // longer than a second counts as one.
  std::span<const float> Heard() const { return heard; }

  void SetListener(Vec3 position, Quat rotation, bool mirrored);

  void BeginFrame();  // the time since the last frame passes for all sounds

  const std::shared_ptr<Mixer>& GetMixer() const { return mixer; }

 private:
  Engine& engine;
  const bool audible;
  std::optional<Samples> script;  // of the microphone
  std::shared_ptr<Mixer> mixer;
  std::unique_ptr<SoundCard> card;  // none: silent
  std::vector<float> heard;
  double unheard = 0;  // samples that fell between two frames
};
