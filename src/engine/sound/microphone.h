#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/sound/clip.h"

class Clock;

// Where a recording's samples come from: the sound card, or a test.
class Microphone {
 public:
  virtual ~Microphone() = default;
  virtual void Take(std::vector<float>& to) = 0;  // appends what came since the last time
  virtual bool Works() const = 0;
};
std::unique_ptr<Microphone> OpenCardMicrophone(int rate);  // none when there isn't one, or it is refused
// Says the samples at the clock's pace, and then nothing more.
std::unique_ptr<Microphone> MakeScriptedMicrophone(const Samples& samples, int rate, const Clock& clock);

// The microphone while it records, into a ring that begins anew when it is full. Sound::Record starts it,
// letting go of it ends it.
class Recording {
 public:
  Recording(std::unique_ptr<Microphone> microphone, int rate, int length);

  int Rate() const { return rate; }
  int Length() const { return int(ring.size()); }  // samples
  int Position();                                  // where the next sample goes; 0 before the first
  bool Running() const { return microphone->Works(); }
  // Goes on at the ring's beginning. False when that much isn't in the ring, or the microphone is gone.
  bool Copy(int from, std::span<float> to);

 private:
  void TakeNew();

  std::unique_ptr<Microphone> microphone;
  int rate;
  std::vector<float> ring, taken;
  size_t position = 0;
};
