#pragma once
#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "audio/voice_codec.h"
#include "companions/practice_addition.h"
#include "engine/base/random.h"
#include "session/world_document.h"

// Players near the hero talk, sometimes several at once, and whoever stands nearest repeats what the hero
// says. The line isn't perfect.
class PracticeVoices : public PracticeAddition {
 public:
  explicit PracticeVoices(PracticeSession& session);
  void Enter() override;
  void LetLive() override;

  struct Line {     // percent of the frames that are
    int late = 10;  // by up to 60 ms
    int twice = 1, damaged = 1, lost = 1;
  } line;
  bool chatter = true;  // also unasked

  // From now on, as 100 ms each, whoever may hear it.
  void Say(int64_t speaker, int channel, std::span<const int16_t> speech);

 private:
  using Bytes = std::vector<uint8_t>;
  struct Sent {
    int64_t speaker = 0;
    int channel = 0;
    Bytes payload;
  };

  bool Hear(int channel, std::span<const uint8_t> payload);
  void Repeat();
  void Send(Sent frame, double due);
  Bytes Read();
  Bytes Packed(const Sent& frame);               // empty: whoever said it isn't there any more
  std::vector<QzActorSnapshot> Talkers() const;  // the nearest first

  QzVoiceCodec codec;
  Random chance{28};
  int mode = 0;                          // whom the hero listens to
  std::multimap<double, Sent> underWay;  // by the time at which it arrives, s
  std::vector<Sent> said;                // by the hero, and not repeated yet
  double lastSaid = 0, nextChatter = 0;  // s
  int phrases = 0;
};
