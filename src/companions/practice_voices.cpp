/*
 * Simulates voice chat: phrases of players nearby and echoes of the hero's own words travel as 100
 * ms frames over a line with faults. The hero's frames gather in said until a pause, then Repeat
 * sends them in the name of the nearest talker. Say and Repeat both go through Send, which files
 * frames in underWay by arrival time, and Read hands the client one due packet per call, if the
 * chosen mode lets it through.
 */
#include "companions/practice_voices.h"

#include <algorithm>

#include "audio/voice_policy.h"
#include "companions/practice_session.h"
#include "companions/practice_speech.h"
#include "engine/base/find.h"

namespace {

using Policy = QzVoicePolicy;

constexpr int ready = 3;
constexpr float earshot = 5000;                             // cm
constexpr double frameTime = 0.1, latest = 0.06;            // s
constexpr double quiet = 0.5, longestEcho = 3;              // s; of the hero's, and of whoever repeats it
constexpr double shortestPhrase = 1.2, betweenPhrases = 3;  // s

struct Talker {
  std::string_view name;
  PracticeSpeech voice;
};
constexpr Talker talkers[] = {{"Lili", {208, 1.17f}}, {"Bence", {118, 1}},    {"Anna", {236, 1.2f}},
                              {"Ákos", {104, 0.95f}}, {"Réka", {186, 1.12f}}, {"Máté", {134, 1.02f}},
                              {"Gergő", {92, 0.92f}}, {"Luca", {262, 1.24f}}};

const PracticeSpeech* VoiceOf(std::string_view name) {  // none: they don't talk
  const auto* known = FindIn(talkers, name, &Talker::name);
  return known ? &known->voice : nullptr;
}

}  // namespace

const PartOfVillage<PracticeVoices> added;

PracticeVoices::PracticeVoices(PracticeSession& session) : PracticeAddition(session) {
  // The mode sits above the low byte: mode 1 gives 3 + 256 = 259. 0 means that nobody is playing.
  server.On("voiceStatus", [this] { return server.Playing() ? ready | mode << 8 : 0; });
  server.On("voiceMode", [this](int32_t wanted) {
    if (!server.Playing() || !Policy::Known(wanted)) return false;
    mode = wanted;
    return true;
  });
  server.On("voiceSend", [this](int32_t channel, std::span<const uint8_t> payload) {
    return server.Playing() && Hear(channel, payload);
  });
  server.On("voiceRead", [this] { return Read(); });
}

void PracticeVoices::Enter() {
  mode = Policy::off;
  underWay.clear();
  said.clear();
  nextChatter = world.Now() + betweenPhrases;
}

void PracticeVoices::LetLive() {
  // Comes before the test for chatter, so the hero is repeated even when chatter is off.
  if (!said.empty() && world.Now() - lastSaid > quiet) Repeat();
  if (!chatter || mode == Policy::off || world.Now() < nextChatter) return;
  // Set before anybody is looked for, so an empty neighbourhood waits, too. The gap of up to 3 s
  // runs from start to start, so phrases of 1.2 to 2.2 s can overlap.
  nextChatter = world.Now() + betweenPhrases * chance.Fraction();
  const std::vector<QzActorSnapshot> near = Talkers();
  if (near.empty()) return;
  const QzActorSnapshot& speaker = near[size_t(chance.Whole(0, int(near.size()) - 1))];
  const double length = shortestPhrase + chance.Fraction();
  // Cut to whole frames: 1.75 s gives 17. VoiceOf finds a voice here because Talkers drops whoever
  // has none.
  Say(speaker.id, Policy::nearby,
      VoiceOf(speaker.name)->Say(++phrases, size_t(length / frameTime) * Policy::frame));
}

std::vector<QzActorSnapshot> PracticeVoices::Talkers() const {
  QzWorldSnapshot state;
  world.Describe(state);
  const auto distance = [hero = world.hero.Place()](const QzActorSnapshot& actor) {
    return glm::distance(Vec2(actor.x, actor.y), hero);
  };
  std::erase_if(state.actors, [&](const QzActorSnapshot& actor) {
    return !VoiceOf(actor.name) || distance(actor) > earshot;
  });
  std::ranges::sort(state.actors, {}, distance);
  // actors is a member of a local, which a plain return would copy.
  return std::move(state.actors);
}

// ---- What is said

void PracticeVoices::Say(int64_t speaker, int channel, std::span<const int16_t> speech) {
  if (!codec.Available()) return;
  // A rest shorter than a frame isn't sent.
  for (double due = world.Now(); speech.size() >= Policy::frame; due += frameTime) {
    Bytes payload(Policy::longestPayload);
    payload.resize(size_t(codec.Encode(speech.first(Policy::frame), payload)));
    Send({speaker, channel, std::move(payload)}, due);
    speech = speech.subspan(Policy::frame);
  }
}

bool PracticeVoices::Hear(int channel, std::span<const uint8_t> payload) {
  if (channel != Policy::nearby && channel != Policy::party) return false;
  if (payload.empty() || payload.size() > Policy::longestPayload) return false;
  // Noted even when said is full, so a long speech is answered only after it ends.
  lastSaid = world.Now();
  // Keeps 30 frames; later ones are accepted but not repeated.
  if (double(said.size()) * frameTime < longestEcho)
    said.push_back({0, channel, Bytes(payload.begin(), payload.end())});
  return true;
}

void PracticeVoices::Repeat() {
  const std::vector<QzActorSnapshot> near = Talkers();
  double due = world.Now();
  // said is emptied first, so words spoken with nobody near are dropped and not kept for whoever
  // comes by later.
  for (Sent& frame : std::exchange(said, {})) {
    if (near.empty()) return;
    frame.speaker = near.front().id;
    Send(std::move(frame), due += frameTime);
  }
}

// ---- The line

void PracticeVoices::Send(Sent frame, double due) {
  const auto happens = [this](int percent) { return chance.Whole(1, 100) <= percent; };
  if (happens(line.lost)) return;
  // At most 0.06 s against 0.1 s between frames, so the frames of one phrase keep their order.
  if (happens(line.late)) due += latest * chance.Fraction();
  if (happens(line.damaged)) frame.payload[size_t(chance.Whole(0, int(frame.payload.size()) - 1))] ^= 0x55;
  if (happens(line.twice)) underWay.emplace(due, frame);
  underWay.emplace(due, std::move(frame));
}

PracticeVoices::Bytes PracticeVoices::Read() {
  while (!underWay.empty() && underWay.begin()->first <= world.Now()) {
    const Sent frame = std::move(underWay.extract(underWay.begin()).mapped());
    // A frame that the mode doesn't want is gone for good and won't turn up when the mode changes.
    if (!Policy::Hears(mode, frame.channel)) continue;
    if (Bytes packed = Packed(frame); !packed.empty()) return packed;
  }
  return {};
}

PracticeVoices::Bytes PracticeVoices::Packed(const Sent& frame) {
  const PracticeBeing* speaker = world.Find(frame.speaker);
  if (!speaker) return {};
  constexpr size_t header = 38;
  Bytes bytes(header);
  const auto write = [&](size_t at, size_t size, size_t value) {
    // Lowest byte first: 300 in two bytes becomes 0x2c, 0x01.
    for (size_t i = 0; i < size; ++i) bytes[at + i] = static_cast<uint8_t>(value >> 8 * i);
  };
  const float distance = glm::distance(speaker->Place(world.Now()), world.hero.Place());
  write(0, 1, 0xe6);
  write(1, 2, header + frame.payload.size());
  write(3, 2, frame.payload.size());
  // Capped at what two bytes hold, or a distant speaker would wrap round to a near one.
  write(5, 2, size_t(std::min(distance, 65535.0f)));
  write(7, 1, size_t(frame.channel));
  write(8, 1, 1);
  write(34, 4, size_t(frame.speaker));
  bytes.insert(bytes.end(), frame.payload.begin(), frame.payload.end());
  return bytes;
}
