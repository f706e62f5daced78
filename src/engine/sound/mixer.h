#pragma once
#include <atomic>
#include <mutex>
#include <span>
#include <vector>

#include "engine/base/math.h"
#include "engine/sound/clip.h"

struct ALCcontext_struct;
struct ALCdevice_struct;
class Voice;

// OpenAL, rendering into memory. The sound card's thread asks it for samples, or the engine's loop does.
class Mixer {
 public:
  explicit Mixer(int rate);
  ~Mixer();

  void Render(std::span<float> stereo);
  void SetListener(Vec3 position, Quat rotation, bool mirrored);

  // Our world is left-handed, OpenAL's space is not. Without the turn it is heard mirrored.
  Vec3 ToMixer(Vec3 v) const { return mirrored ? v : Vec3{v.x, v.y, -v.z}; }

  // What is behind sounds duller than what is ahead. Without that, ears couldn't tell the two apart.
  void ShadeFromBehind(unsigned source, Vec3 position) const;

  // Several engines may live in one process: a thread says whose sounds it means before it calls OpenAL.
  void Use();

  void AddStreamed(Voice& voice);
  void RemoveStreamed(Voice& voice);
  std::mutex gate;              // for streamed voices, which two threads touch
  std::atomic<int> voices = 0;  // that there are, playing or not

 private:
  ALCdevice_struct* device = nullptr;
  ALCcontext_struct* context = nullptr;
  std::vector<Voice*> streamed;
  const int rate;
  size_t quiet = 0;  // frames since there was a voice
  unsigned filter = 0;
  Vec3 ears{0}, ahead{0, 0, 1};  // where one hears from; the way that one looks, along the ground
  bool mirrored = false;
};
