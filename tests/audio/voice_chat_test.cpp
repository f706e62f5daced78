/*
 * Runs the voice chat in a whole village, with practice voices on the server's side, and measures
 * what reaches the ears. A test selects a speaker or microphone mode, lets someone say a tone, and
 * has Heard sum up the recording as start, length, pitch, loudness, silence and clicks. Since
 * effects, music and the villagers' own chatter are off, a sound can only be one the test caused.
 * Later tests press the buttons as a player would and follow consent and party, and the last reads
 * a single frame byte by byte.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "audio/voice_connection.h"
#include "audio/voice_hud.h"
#include "companions/practice_voices.h"
#include "ears.h"
#include "engine/device/device.h"
#include "session/party_document.h"
#include "tests/support/in_the_village.h"

namespace {

using Policy = QzVoicePolicy;

// Loudness is the height of the wave; its root mean square, which Heard measures, is smaller by a
// factor of √2.
std::vector<float> Tone(double pitch, double loudness, double seconds) {
  std::vector<float> samples(size_t(seconds * Policy::rate));
  for (size_t i = 0; i < samples.size(); ++i)
    samples[i] = float(loudness * std::sin(2 * std::numbers::pi * pitch * double(i) / Policy::rate));
  return samples;
}

// Scaled by 32767 and not 32768, so that a sample of 1 still fits.
std::vector<int16_t> ToneForCodec(double pitch, double loudness, double seconds) {
  std::vector<int16_t> samples;
  for (const float sample : Tone(pitch, loudness, seconds)) samples.push_back(int16_t(sample * 32767));
  return samples;
}

// What a listener would say about a tone, without hearing it.
struct Heard {
  // The sound lasts from the first to the last sample that is loud enough. If there is none, begin
  // is the size and end is 0, and all values stay 0, which is how silence is told.
  explicit Heard(const std::vector<float>& sound) {
    constexpr float audible = 2e-3f;
    const auto loud = [](float sample) { return std::abs(sample) > audible; };
    const size_t begin = size_t(std::ranges::find_if(sound, loud) - sound.begin());
    const size_t end = size_t(std::find_if(sound.rbegin(), sound.rend(), loud).base() - sound.begin());
    if (begin >= end) return;
    starts = double(begin) / Sound::rate;
    lasts = double(end - begin) / Sound::rate;
    double power = 0;
    size_t rises = 0, quiet = 0;
    // Begins two samples in, because the bend needs the two before.
    for (size_t i = begin + 2; i < end; ++i) {
      power += sound[i] * sound[i];
      // A tone crosses zero upwards once in each period, so the crossings per second are its
      // pitch.
      rises += sound[i - 1] < 0 && sound[i] >= 0;
      quiet = loud(sound[i]) ? 0 : quiet + 1;
      longestGap = std::max(longestGap, double(quiet) / Sound::rate);
      // A tone is itself below the threshold for a moment at each crossing, so a quiet run counts
      // as silence only once it is longer than 10 ms.
      if (quiet > Sound::rate / 100) silence += 1.0 / Sound::rate;
      // For a smooth tone this stays below about its height times (2π · pitch / rate)², which is
      // tiny, whereas a jump in the wave shows with nearly its full height.
      sharpest = std::max(sharpest, std::abs(sound[i] - 2 * sound[i - 1] + sound[i - 2]));
    }
    // Gaps are left out, so that a broken line does not make the tone seem lower or fainter.
    const double sounds = lasts - silence;
    pitch = double(rises) / sounds;
    loudness = std::sqrt(power / sounds / Sound::rate);
  }

  double starts = 0, lasts = 0, pitch = 0, loudness = 0, longestGap = 0, silence = 0;
  float sharpest = 0;  // bend of the wave; a click has a far sharper one than a tone
};

// The ears turn the music off and the constructor the effects. It also makes the line faultless; a
// test that wants faults sets its own.
struct VoiceChat : testing::Test, InTheVillage {
  VoiceChat() {
    game.audio->effectVolume = 0;
    voices.chatter = false;
    voices.line = {0, 0, 0, 0};
    Seconds(1);
  }

  // The speaker becomes active only some time after it is selected, hence the wait. A failed
  // ASSERT here leaves this method but not the test that called it.
  void ListenTo(int mode) {
    ASSERT_TRUE(voice.SelectSpeaker(mode)) << voice.Error();
    Seconds(0.3);
    ASSERT_TRUE(voice.SpeakerActive());
  }
  // The name has to be that of an actor who is in the state by now.
  int64_t Villager(std::string_view name) const {
    return std::ranges::find(game.state->actors, name, &QzActorSnapshot::name)->id;
  }

  PracticeVoices& voices = server->Get<PracticeVoices>();
  QzMorvVoiceConnection& voice = *game.audio->voice->Connection();
  Ears ears{*this};
};

constexpr double pitch = 313, loudness = 0.05, length = 6;  // of the tone that is said

TEST_F(VoiceChat, IsClearOverAnyLine) {
  ListenTo(Policy::nearby);
  const struct {
    const char* line;
    PracticeVoices::Line faults;
    double silence;  // s at most, of all that is said
  } cases[] = {{"good", {0, 0, 0, 0}, 0},
               {"late", {50, 0, 0, 0}, 0},
               {"stuttering", {0, 30, 0, 0}, 0},
               {"noisy", {0, 0, 10, 0}, 1.5},
               {"broken", {20, 10, 5, 10}, 2.5}};
  for (const auto& [line, faults, silence] : cases) {
    SCOPED_TRACE(line);
    voices.line = faults;
    voices.Say(Villager("Bence"), Policy::party, ToneForCodec(pitch, loudness, length));
    // Listens 1.5 s longer than the tone lasts, so that a late start does not cut off its end.
    const Heard heard(ears.Listen(length + 1.5).LeftEar());
    EXPECT_LT(heard.starts, 0.35);
    // On a line that loses or damages frames, the first or last ones may be missing, so the length
    // may differ by more.
    EXPECT_NEAR(heard.lasts, length, faults.lost + faults.damaged > 0 ? 0.4 : 0.05);
    EXPECT_NEAR(heard.pitch, pitch, pitch / 50);
    // A wave of height 0.05 has a root mean square of 0.05 / √2. With half the power in the other
    // ear it is divided by √2 once more, which gives 0.025, and 0.8 of that is 0.02.
    EXPECT_NEAR(heard.loudness, loudness / 2 * 0.8, 0.002) << "half of it is for the other ear";
    EXPECT_LE(heard.silence, silence);
    EXPECT_LT(heard.sharpest, 0.004) << "it clicks";
    Seconds(1);
  }
}

TEST_F(VoiceChat, IsLouderFromNearby) {
  ListenTo(Policy::nearby);
  std::vector<double> loudnesses;
  for (const char* name : {"Lili", "Ákos"}) {  // a few steps away, and behind the stream
    voices.Say(Villager(name), Policy::nearby, ToneForCodec(pitch, loudness, 1));
    loudnesses.push_back(Heard(ears.Listen(2).LeftEar()).loudness);
  }
  EXPECT_GT(loudnesses[0], 1.5 * loudnesses[1]);
  // Without this, a voice that is not heard at all would also pass as the fainter one.
  EXPECT_GT(loudnesses[1], 0);
}

TEST_F(VoiceChat, HearsEightPeopleAtOnce) {
  ListenTo(Policy::nearby);
  // Consecutive ids after the player's own give nine different speakers, none of them the player.
  const int64_t first = game.state->main->id + 1;
  // Their tone has no loudness, yet each takes up a place. Whatever is heard below can therefore
  // come only from the ninth.
  for (int i = 0; i < 8; ++i) voices.Say(first + i, Policy::party, ToneForCodec(pitch, 0, 1));
  Seconds(0.5);
  voices.Say(first + 8, Policy::party, ToneForCodec(pitch, loudness, 1));
  EXPECT_TRUE(ears.Listen(1.5).Silent());
  Seconds(8);
  voices.Say(first + 8, Policy::party, ToneForCodec(pitch, loudness, 1));
  EXPECT_FALSE(ears.Listen(1.5).Silent()) << "the others have said nothing for long";
}

TEST_F(VoiceChat, SendsWhatIsSaidAndNoEchoComesBack) {
  ListenTo(Policy::nearby);
  engine.sound.SetMicrophone({1, Policy::rate, Tone(pitch, 0.6, 60)});
  ASSERT_TRUE(voice.SelectMicrophone(Policy::nearby)) << voice.Error();
  const int before = server->Calls("voiceSend");
  EXPECT_TRUE(ears.Listen(12).Silent()) << "nobody hears themselves";
  // Ten calls a second for 12 s, with two to spare for the beginning and the end.
  EXPECT_NEAR(server->Calls("voiceSend") - before, 120, 2);
  EXPECT_TRUE(voice.Recording());
  // The microphone gives only 0.6, so the level has been raised before sending.
  EXPECT_GT(voice.Peak(), 0.9f);

  ASSERT_TRUE(voice.SelectMicrophone(Policy::off));
  EXPECT_FALSE(voice.Recording());
  const Heard answer(ears.Listen(5).LeftEar());  // by whoever stands nearest
  EXPECT_NEAR(answer.pitch, pitch, pitch / 50);
  // Of the 12 s that were said, the answer brings back about three.
  EXPECT_NEAR(answer.lasts, 3, 0.1);
  EXPECT_LT(answer.loudness, 0.0356) << "it was said far too loudly";
  EXPECT_LT(answer.sharpest, 0.004) << "it clicks";
}

TEST_F(VoiceChat, ListensOnlyToWhoeverTalks) {
  engine.sound.SetMicrophone({1, Policy::rate, Tone(pitch, 0.1, 60)});
  const auto talk = [&] {
    Seconds(0.3);
    return voice.SelectMicrophone(Policy::nearby);
  };
  const struct {
    const char* what;
    std::function<void()> happens;
    double within;  // s; who has left may see no frame any more
    std::string_view error;
  } cases[] = {{"the window loses the focus", [&] { engine.SetFocused(false); }, 0.3, ""},
               {"the player leaves the application", [&] { engine.SetPaused(true); }, 0, ""},
               {"the server takes no more", [&] { server->Refuse("voiceSend"); }, 0.3, "send"}};
  for (const auto& [what, happens, within, error] : cases) {
    ASSERT_TRUE(talk()) << what << voice.Error();
    Seconds(0.5);
    EXPECT_TRUE(voice.Recording()) << what;
    happens();
    Seconds(within);
    EXPECT_FALSE(voice.Recording()) << what;
    EXPECT_EQ(voice.Error(), error);
    // Coming back does not turn the microphone on again; it has to be selected anew, as the next
    // round does.
    engine.SetFocused(true);
    engine.SetPaused(false);
    Seconds(0.3);
    EXPECT_FALSE(voice.Recording()) << what;
  }
  // A microphone without samples can be selected, and the error comes only after nothing has
  // arrived from it for a while.
  engine.sound.SetMicrophone({1, Policy::rate, {}});
  ASSERT_TRUE(talk());
  Seconds(3.5);
  EXPECT_EQ(voice.Error(), "device") << "it is there, but dead";
}

TEST_F(VoiceChat, GoesOnListeningAfterALookElsewhere) {
  ListenTo(Policy::nearby);
  engine.SetFocused(false);
  Seconds(0.3);
  voices.Say(Villager("Lili"), Policy::nearby, ToneForCodec(pitch, loudness, 1));
  EXPECT_TRUE(ears.Listen(1).Silent());
  engine.SetFocused(true);
  Seconds(0.5);
  // Unlike the microphone, the speaker resumes without being selected again.
  EXPECT_TRUE(voice.SpeakerActive());
}

// ---- As players use it

TEST_F(VoiceChat, IsChosenBesideTheMap) {
  Press("speaker");
  EXPECT_TRUE(Shows("Hangszóró"));
  Press("microphone");
  EXPECT_TRUE(Shows("Mikrofon"));
  Press("microphone");
  EXPECT_FALSE(Shows("Mikrofon"));

  Press("speaker");
  Press("Mindenki");
  EXPECT_FALSE(Shows("Hangszóró"));
  Seconds(0.3);
  EXPECT_TRUE(voice.SpeakerActive());

  const auto talkTo = [&](std::string_view whom) {
    Press("microphone");
    Press(whom);
  };
  talkTo("Mindenki");  // there is no microphone
  EXPECT_TRUE(Shows("A mikrofon ezen az eszközön most nem indítható."));
  // A microphone that fails must not end the listening.
  EXPECT_TRUE(voice.SpeakerActive());
  talkTo("Csoport");
  EXPECT_TRUE(Shows("Ehhez előbb csatlakozz csoporthoz."));

  engine.sound.SetMicrophone({1, Policy::rate, Tone(pitch, 0.1, 60)});
  // A reference into the device's own table: the client changes the consent through it as well as
  // the test.
  auto& consent = engine.device.consents["android.permission.RECORD_AUDIO"];
  consent = Device::Consent::Missing;
  talkTo("Mindenki");
  EXPECT_EQ(consent, Device::Consent::Awaited);
  EXPECT_TRUE(Shows("Engedélyezd a mikrofont az Android ablakában."));
  consent = Device::Consent::Given;
  // Consent given later is noticed within a few frames, but recording does not begin by itself.
  Frames(3);
  EXPECT_TRUE(Shows("Engedély megadva. A bekapcsoláshoz válaszd ki újra a mikrofon csatornáját."));
  EXPECT_FALSE(voice.Recording());
  talkTo("Mindenki");
  EXPECT_TRUE(voice.Recording());
}

TEST_F(VoiceChat, TalksToThePartyWhileThereIsOne) {
  engine.sound.SetMicrophone({1, Policy::rate, Tone(pitch, 0.1, 60)});
  QzPartySnapshot party{.connected = true,
                        .invitation = QzPartyInvitation(),
                        .members = {{{.pid = 1, .name = "Vándor"}, {.pid = 2, .name = "Lili"}}},
                        .nearby = std::vector<QzPartyNearby>()};
  // Holds the party by reference, so that the change below is in the server's next answer.
  server->On("party", [&party] { return WriteRecord(party); });
  Seconds(1);
  ASSERT_TRUE(voice.SelectMicrophone(Policy::party)) << voice.Error();
  // Leaves the player alone, which no longer counts as a party.
  party.members->pop_back();
  Seconds(1);
  EXPECT_FALSE(voice.Recording());
  EXPECT_EQ(voice.Error(), "party");
}

TEST(VoiceFrame, IsReadOnlyWhole) {
  std::vector<uint8_t> whole(40);
  whole[0] = 0xe6;
  // Byte 1 is the size of the whole frame. The 2500 in bytes 5 and 6, low byte first, comes out as
  // a volume of 0.4, and byte 34 belongs to the speaker's number.
  whole[1] = 40;
  whole[3] = 2;
  whole[5] = 2500 & 255;
  whole[6] = 2500 >> 8;
  whole[7] = whole[8] = 1;
  whole[34] = 7;
  const auto frame = VoiceFrame::Read(whole);
  ASSERT_TRUE(frame);
  EXPECT_EQ(frame->speaker, 7u);
  EXPECT_FLOAT_EQ(frame->Volume(), 0.4f);
  for (const size_t byte : {0, 1, 2, 3, 4, 8}) {
    std::vector<uint8_t> damaged = whole;
    ++damaged[byte];
    EXPECT_FALSE(VoiceFrame::Read(damaged)) << byte;
  }
  // Both lengths shrink along with the frame, 40 to 39 and 2 to 1, so that they still agree and
  // the refusal is not for a mismatch.
  whole.pop_back();
  whole[1] = 39;
  whole[3] = 1;
  EXPECT_FALSE(VoiceFrame::Read(whole)) << "nothing is said in it";
}

}  // namespace
