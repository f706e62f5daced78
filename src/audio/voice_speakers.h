#pragma once
#include <map>
#include <memory>
#include <span>

class QzMorvGame;
struct VoiceFrame;

// Those who are heard, each from a source of their own.
class VoiceSpeakers {
 public:
  explicit VoiceSpeakers(QzMorvGame& game);
  ~VoiceSpeakers();

  void Hear(const VoiceFrame& frame, std::span<const int16_t> speech);
  void ForgetSilent();
  void Clear();

 private:
  class Speaker;

  QzMorvGame& game;
  std::map<uint32_t, std::unique_ptr<Speaker>> speakers;
};
