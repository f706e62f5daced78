#pragma once
#include <cstdint>
#include <memory>

class Mixer;

// Plays what the mixer renders, on a thread of its own.
class SoundCard {
 public:
  static std::unique_ptr<SoundCard> Open(Mixer& mixer, int rate);  // none when there isn't one
  ~SoundCard();
  bool Works() const;  // false once it was pulled out

 private:
  SoundCard() = default;
  uint32_t device = 0;
};
