#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/sound/clip.h"

class Engine;
class Mixer;
class Recording;
class SoundCard;

// Hearing and the microphone. Sounds come from AudioSource components, ears are an AudioListener.
//
// Without a sound card everything goes on silently, at the pace of the engine's clock, and
// tests can measure what would be heard.
class Sound {
 public:
  Sound(Engine& engine, bool audible);  // not audible: doesn't look for a sound card
  ~Sound();

  static constexpr int rate = 48000;  // of what is heard

  // Without a sound card: what was heard since the last frame, left and right in turn.
  std::span<const float> Heard() const { return heard; }

  void SetListener(Vec3 position, Quat rotation, bool mirrored);

  void BeginFrame();  // the time since the last frame passes for all sounds

  const std::shared_ptr<Mixer>& GetMixer() const { return mixer; }

 private:
  Engine& engine;
  std::shared_ptr<Mixer> mixer;
  std::unique_ptr<SoundCard> card;  // none: silent
  std::vector<float> heard;
  double unheard = 0;  // samples that fell between two frames
};
