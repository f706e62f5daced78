/*
 * Gives each talking player an audio source, made at their first frame and dropped after 8 s
 * without one. Hear puts decoded speech into that speaker's queue, and the looping clip draws it
 * out again through its read function.
 */
#include "audio/voice_speakers.h"

#include <algorithm>
#include <vector>

#include "audio/voice_policy.h"
#include "audio/voice_queue.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/sound/audio_source.h"
#include "game/game.h"

namespace {

constexpr size_t mostSpeakers = 8;
constexpr double silent = 8, gap = 0.15;  // s

}  // namespace

// Must stay at its address, as the clip's read function holds `this`; the map therefore has to
// keep pointers.
class VoiceSpeakers::Speaker {
 public:
  explicit Speaker(Node& parent) : source(parent.AddChild("Qz hangkapcsolat").Add<AudioSource>()) {
    source->clip = clip;
    source->loop = true;
    source->Play();
  }
  // The source stops before the queue and the clip it reads from are gone.
  ~Speaker() {
    if (!source) return;
    source->Stop();
    source->GetNode().Destroy();
  }

  void Hear(const VoiceFrame& frame, std::span<const int16_t> speech, double now) {
    const bool again = std::ranges::equal(newest, frame.bytes);  // the line has told it twice
    // A frame lasts 0.1 s, so one that comes within 0.15 s of the last counts as its continuation.
    if (!again) queue.Add(speech, now - last < gap);
    newest.assign(frame.bytes.begin(), frame.bytes.end());
    source->volume = frame.Volume();
    last = now;
  }
  double Last() const { return last; }

 private:
  QzVoicePcmQueue queue;
  Clip clip{"Qz átmeneti beszéd",
            1,
            QzVoicePolicy::rate,
            QzVoicePolicy::frame,
            {.read = [this](std::span<float> to) { queue.Read(to); }}};
  Handle<AudioSource> source;
  std::vector<uint8_t> newest;
  double last = 0;  // s
};

VoiceSpeakers::VoiceSpeakers(QzMorvGame& game) : game(game) {}
VoiceSpeakers::~VoiceSpeakers() = default;

void VoiceSpeakers::Hear(const VoiceFrame& frame, std::span<const int16_t> speech) {
  // While eight are held, a ninth speaker goes unheard until one of them is forgotten.
  if (!speakers.contains(frame.speaker) && speakers.size() == mostSpeakers) return;
  std::unique_ptr<Speaker>& speaker = speakers[frame.speaker];
  if (!speaker) speaker = std::make_unique<Speaker>(game.GetNode());
  speaker->Hear(frame, speech, game.GetEngine().clock.Now());
}

void VoiceSpeakers::Clear() { speakers.clear(); }

void VoiceSpeakers::ForgetSilent() {
  const double now = game.GetEngine().clock.Now();
  std::erase_if(speakers, [now](const auto& speaker) { return now - speaker.second->Last() > silent; });
}
