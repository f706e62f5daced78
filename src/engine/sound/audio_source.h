#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "engine/sound/clip.h"

class Voice;

// Where a sound comes from. The settings can change at any time; the frame's end makes them heard.
class AudioSource : public Component {
 public:
  AudioSource();
  ~AudioSource() override;

  Handle<Clip> clip;  // another one, or none, ends the playing
  float volume = 1;   // 0..1
  bool loop = false;
  bool positional = false;            // false: as loud everywhere, in both ears
  float nearest = 1, farthest = 500;  // m: full volume up to the first, none from the second on,
                                      // and falling evenly between them

  void Play();  // from the beginning
  void Stop();
  void Pause();
  void Resume();           // where Pause stopped it; without that from the beginning
  bool IsPlaying() const;  // false by itself at the clip's end, with or without a sound card

  void LateUpdate() override;
  void OnDisable() override { Stop(); }

 private:
  bool HoldsClip() const;
  void Apply();

  std::unique_ptr<Voice> voice;  // while it plays or pauses
};
