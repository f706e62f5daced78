/*
 * Runs the voice chat from one poll a frame: it settles first whether the player is connected,
 * then refreshes the status, and only then receives and sends. Received bytes go from the session
 * module through the codec to the speakers, and recorded frames from the microphone through the
 * codec to the module. The speaker mode outlasts a loss of focus and is told to the module again,
 * while the microphone must be chosen anew. Failures leave a word in lastProblem until a
 * successful choice clears it.
 */
#include "audio/voice_connection.h"

#include "engine/base/errors.h"
#include "engine/device/device.h"
#include "engine/engine.h"
#include "engine/modules/modules.h"
#include "game/game.h"

namespace {

using Policy = QzVoicePolicy;

constexpr std::string_view sessionModule = "hu.skelna.mobile.ClientNative",
                           recordAudio = "android.permission.RECORD_AUDIO";
constexpr double statusInterval = 0.1;         // s
constexpr int mostReceived = 4, mostSent = 2;  // frames in one poll

}  // namespace

QzMorvVoiceConnection::QzMorvVoiceConnection(QzMorvGame& game, std::string codecLibrary)
    : game(game), codec(std::move(codecLibrary)), microphone(game.GetEngine()), speakers(game) {}

template <class Result, class... Arguments>
Result QzMorvVoiceConnection::Call(std::string_view operation, const Arguments&... arguments) {
  // Exceptions end here as "bridge" and an empty result (false, 0 or no bytes), so callers treat
  // them like a refusal. If the module wasn't found, the next call looks for it again.
  try {
    if (!session) session = game.GetEngine().modules.Find(sessionModule);
    return session->Call<Result>(operation, arguments...);
  } catch (const std::exception&) {
    Fail("bridge");
    return {};
  }
}

bool QzMorvVoiceConnection::Fail(std::string_view problem) {
  lastProblem = problem;
  return false;
}

void QzMorvVoiceConnection::Poll(bool inWorld, int64_t id, int64_t worldEpoch, bool inParty) {
  HearConsent();
  // Compared before character and epoch are overwritten below; afterwards a change couldn't be
  // seen.
  const bool focused = game.GetEngine().Focused(), same = id == character && worldEpoch == epoch;
  if (connected && !focused) Suspend();
  // Somebody else begins with the speaker off. A new epoch alone keeps the mode and only drops the
  // speech under way.
  if (!inWorld || id != character) speakerMode = Policy::off;
  character = id;
  epoch = worldEpoch;
  party = inParty;
  connected = inWorld && focused && id > 0;
  if (!connected || !same) Hush();
  if (!connected) {
    status = 0;
    return;
  }
  PollStatus();
  // Only the microphone stops when the party is gone; a speaker set to the party stays so.
  if (microphoneMode == Policy::party && !party) {
    StopMicrophone();
    Fail("party");
  }
  Receive();
  Capture();
  speakers.ForgetSilent();
}

void QzMorvVoiceConnection::Suspend() {
  // Told while connected is still true, and without touching speakerMode, from which PollStatus
  // restores the mode later.
  if (connected) Call<bool>("voiceMode", int32_t{Policy::off});
  Hush();
  connected = false;
  status = 0;
}

void QzMorvVoiceConnection::Hush() {
  StopMicrophone();
  speakers.Clear();
  decoded.fill(0);
}

void QzMorvVoiceConnection::StopMicrophone() {
  microphoneMode = Policy::off;
  microphone.Stop();
  compressed.fill(0);
}

void QzMorvVoiceConnection::PollStatus() {
  const double now = game.GetEngine().clock.Now();
  // Asks at most ten times a second; between that, the other methods work with the last status.
  if (now < pollAt) return;
  pollAt = now + statusInterval;
  status = Call<int32_t>("voiceStatus");
  if (!Policy::Ready(status)) return Hush();
  if (Policy::ListensTo(status) != speakerMode) Call<bool>("voiceMode", int32_t{speakerMode});
}

bool QzMorvVoiceConnection::SpeakerActive() const {
  // With a status of 0x103, the low three bits are 3, so it is ready, and bits 8 and 9 give 1,
  // nearby. Just after a choice this may be false until the next status shows the new mode.
  return connected && speakerMode > 0 && Policy::Ready(status) && Policy::ListensTo(status) == speakerMode;
}

// ---- What others say

void QzMorvVoiceConnection::Receive() {
  for (int i = 0; i < mostReceived && SpeakerActive(); ++i) {
    const auto frame = Call<std::vector<uint8_t>>("voiceRead");
    if (frame.empty()) return;
    Hear(frame);
  }
}

void QzMorvVoiceConnection::Hear(std::span<const uint8_t> bytes) {
  const std::optional<VoiceFrame> frame = VoiceFrame::Read(bytes);
  // The player's own speech is dropped if it comes back; the id is compared by its low 32 bits.
  const bool own = frame && frame->speaker == static_cast<uint32_t>(character);
  if (!frame || own || frame->speaker == 0 || !Policy::Hears(speakerMode, frame->channel)) return;
  const int samples = codec.Decode(frame->payload, decoded);
  if (samples > 0) speakers.Hear(*frame, std::span(decoded).first(size_t(samples)));
}

// ---- What the player says

void QzMorvVoiceConnection::Capture() {
  if (microphoneMode == Policy::off) return;
  const auto stop = [this](std::string_view problem) {
    StopMicrophone();
    Fail(problem);
  };
  if (!microphone.Works()) return stop("device");
  for (int i = 0; i < mostSent; ++i) {
    const std::span<const int16_t> speech = microphone.TakeFrame();
    if (speech.empty()) return;
    const int size = codec.Encode(speech, compressed);
    // A frame that can't be encoded is skipped, but still counts towards the two of this poll.
    if (size <= 0) continue;
    const auto payload = std::span<const uint8_t>(compressed).first(size_t(size));
    // "send" replaces the "bridge" that a failed call may just have left.
    if (!Call<bool>("voiceSend", int32_t{microphoneMode}, payload)) return stop("send");
  }
}

// ---- What the player chooses

bool QzMorvVoiceConnection::CanUse(int mode) {
  if (!connected || !Policy::Ready(status)) return Fail("server");
  if (mode == Policy::party && !party) return Fail("party");
  return true;
}

bool QzMorvVoiceConnection::SelectSpeaker(int mode) {
  if (!Policy::Known(mode)) return false;
  // Switching off needs neither the server nor the codec, and succeeds even if the call fails;
  // PollStatus then tells the module again.
  if (mode != Policy::off && (!CanUse(mode) || !HasCodec())) return false;
  const bool taken = Call<bool>("voiceMode", int32_t{mode});
  if (mode != Policy::off && !taken) return Fail("bridge");
  speakerMode = mode;
  speakers.Clear();
  lastProblem.clear();
  return true;
}

bool QzMorvVoiceConnection::SelectMicrophone(int mode) {
  // Stops before anything is checked, so a refused choice leaves the microphone off, whatever its
  // channel was.
  StopMicrophone();
  if (!Policy::Known(mode)) return false;
  if (mode != Policy::off) {
    if (!CanUse(mode)) return false;
    Device& device = game.GetEngine().device;
    if (device.ConsentTo(recordAudio) != Device::Consent::Given) {
      device.AskConsentTo(recordAudio);
      asked = true;
      return Fail("permission");
    }
    if (!HasCodec()) return false;
    if (!microphone.Start()) return Fail("device");
  }
  microphoneMode = mode;
  lastProblem.clear();
  return true;
}

// The microphone doesn't start by itself, since the player may do something else by now.
void QzMorvVoiceConnection::HearConsent() {
  if (!asked) return;
  const Device::Consent answer = game.GetEngine().device.ConsentTo(recordAudio);
  if (answer == Device::Consent::Awaited) return;
  asked = false;
  // Both answers are left as a word in lastProblem, though one of them is good news; the HUD shows
  // it from there.
  Fail(answer == Device::Consent::Given ? "permission_granted" : "permission_denied");
}
