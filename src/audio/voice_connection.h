#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "audio/voice_codec.h"
#include "audio/voice_microphone.h"
#include "audio/voice_speakers.h"

class Module;

// Voice chat: hears others and lets the player talk to them. The session module carries the speech.
class QzMorvVoiceConnection {
 public:
  explicit QzMorvVoiceConnection(QzMorvGame& game, std::string codecLibrary = "qzmorv_voice");

  // Each frame. Whoever comes into another world or is somebody else doesn't talk on.
  void Poll(bool inWorld, int64_t character, int64_t epoch, bool inParty);
  void Suspend();  // at once; the speaker comes back with the next poll in the world, the microphone doesn't

  // By the player, with a mode of QzVoicePolicy. False: `Error` says why.
  bool SelectSpeaker(int mode);
  bool SelectMicrophone(int mode);

  int SpeakerMode() const { return speakerMode; }
  int MicrophoneMode() const { return microphoneMode; }
  bool SpeakerActive() const;  // the server has taken the mode, too
  bool Recording() const { return microphoneMode > 0 && microphone.Records(); }
  float Peak() const { return microphone.Peak(); }          // of what was said last, 0..1
  const std::string& Error() const { return lastProblem; }  // a word for it; empty: none

 private:
  template <class Result, class... Arguments>
  Result Call(std::string_view operation, const Arguments&... arguments);
  bool Fail(std::string_view problem);  // false
  bool HasCodec() { return codec.Available() || Fail("codec"); }
  bool CanUse(int mode);

  void HearConsent();
  void PollStatus();
  void Receive();
  void Hear(std::span<const uint8_t> bytes);
  void Capture();
  void Hush();
  void StopMicrophone();

  QzMorvGame& game;
  QzVoiceCodec codec;
  VoiceMicrophone microphone;
  VoiceSpeakers speakers;
  std::shared_ptr<Module> session;

  int speakerMode = 0, microphoneMode = 0;
  std::string lastProblem;
  bool asked = false;  // for the microphone; the player hasn't answered yet

  int64_t character = 0, epoch = 0;
  bool connected = false, party = false;
  int status = 0;     // that the session module told last
  double pollAt = 0;  // s
  std::array<uint8_t, QzVoicePolicy::longestPayload> compressed{};
  std::array<int16_t, QzVoicePolicy::frame> decoded{};
};
