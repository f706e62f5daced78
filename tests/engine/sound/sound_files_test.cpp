/*
 * Checks the reading of sound files: wave files put together byte by byte, and a real MPEG file
 * that is loaded, played in a loop and damaged at random. WaveFile describes a good file of which
 * a test changes single fields before Make() writes it out. MusicTest loads through a routine, so
 * its result or failure arrives while the engine runs a frame.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <random>

#include "engine/base/errors.h"
#include "engine/device/files.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/mpeg.h"
#include "engine/sound/sound.h"
#include "engine/sound/wave.h"

namespace {

const std::string music = "tests/engine/sound/tone.mp3";  // half a second of 440 Hz

// Gives the bytes as they lie in memory. Wave files are little-endian, so this fits a
// little-endian machine.
template <class Number>
std::string Bytes(Number number) {
  return {reinterpret_cast<const char*>(&number), sizeof number};
}

struct WaveFile {
  uint16_t kind = 1, channels = 1;
  uint32_t rate = 8000;
  uint16_t bits = 16;
  // Samples of 16 bits are divided by 32768: -32768 becomes -1 and 16384 becomes 0.5. `before`
  // goes in ahead of the format, `after` behind the samples.
  std::string before, data = Bytes(int16_t(-32768)) + Bytes(int16_t(16384)), after;
  // Added to the length in the header but not to the file, so that the two disagree.
  int extraLength = 0;

  std::string Make() const {
    // Bytes for one sample of every channel: 2 channels of 16 bits make 4.
    const auto frame = uint16_t(channels * bits / 8);
    const std::string format = Bytes(kind) + Bytes(channels) + Bytes(rate) + Bytes(uint32_t(frame * rate)) +
                               Bytes(frame) + Bytes(bits);
    const std::string parts = "WAVE" + before + "fmt " + Bytes(uint32_t(format.size())) + format + "data" +
                              Bytes(uint32_t(data.size())) + data + after;
    return "RIFF" + Bytes(uint32_t(parts.size() + size_t(extraLength))) + parts;
  }
};

TEST(Wave, ReadsPlainSamples) {
  // A part of odd length is followed by a padding byte that its length doesn't count, here 3 bytes
  // and a zero. The reader has to skip both to find the format.
  const Samples wide = ReadWave(WaveFile{.before = "note" + Bytes(3u) + "abc" + '\0'}.Make());
  EXPECT_EQ(wide.channels, 1);
  EXPECT_EQ(wide.rate, 8000);
  EXPECT_EQ(wide.values, (std::vector<float>{-1, 0.5f}));

  const Samples narrow =
      ReadWave(WaveFile{.channels = 2, .rate = 192000, .bits = 8, .data = "\x80\xC0"}.Make());
  EXPECT_EQ(narrow.channels, 2);
  // Samples of 8 bits have no sign and are silent at 128: 0x80 gives 0, and 0xC0 gives (192 - 128)
  // / 128 = 0.5.
  EXPECT_EQ(narrow.values, (std::vector<float>{0, 0.5f}));
}

TEST(Wave, RefusesWhatIsDamagedOrOfAnotherKind) {
  // The data is chosen so that nothing but the named fault is wrong: three channels of 16 bits get
  // 6 bytes and one sample of 24 bits gets 3, each a whole frame.
  const std::pair<const char*, WaveFile> cases[] = {
      {"packed", {.kind = 17}},
      {"three channels", {.channels = 3, .data = "123456"}},
      {"too slow", {.rate = 7999}},
      {"24 bits", {.bits = 24, .data = "123"}},
      {"half a frame", {.channels = 2, .data = "12"}},
      {"no samples", {.data = ""}},
      {"odd part without its padding", {.bits = 8, .data = "1"}},
      {"byte after the end", {.after = "1"}},
      {"longer than the file", {.extraLength = 1}},
      {"two formats", {.before = "fmt " + Bytes(2u) + "12"}},
  };
  for (const auto& [name, file] : cases) EXPECT_THROW(ReadWave(file.Make()), InvalidDataError) << name;

  const std::string whole = WaveFile().Make();
  // Cuts the file at every place, from nothing at all to one byte short.
  for (size_t length = 0; length < whole.size(); ++length)
    EXPECT_THROW(ReadWave(whole.substr(0, length)), InvalidDataError) << length;
}

// How often a wave goes up; the faint noise between two tones doesn't count.
int Waves(std::span<const float> stereo) {
  int waves = 0;
  bool low = false;
  for (size_t i = 0; i < stereo.size(); i += 2) {
    waves += low && stereo[i] > 0.1f;
    // Stays low through the band between the two limits until the wave rises above the upper one.
    // For -0.5, 0.05, 0.3 that makes one wave, while noise within 0.1 of zero never sets it.
    low = stereo[i] < -0.1f || (low && stereo[i] <= 0.1f);
  }
  return waves;
}

class MusicTest : public testing::Test {
 protected:
  Routine Load(std::string path) {
    ClipLoading loading = engine.sound.LoadClip(std::move(path));
    co_await loading.End();
    try {
      // Take() throws what went wrong while loading. It is caught here so that the test can look
      // at it after the frame.
      clip = loading.Take();
    } catch (const Error& error) {
      failure = error.Kind();
    }
  }

  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  AudioSource& source = engine.scene.AddNode("music").Add<AudioSource>();
  std::unique_ptr<Clip> clip;
  std::string failure;
};

TEST_F(MusicTest, IsLoadedAndRepeats) {
  // Heard() then covers a quarter of a second, in which 440 Hz makes 110 waves.
  engine.clock.SetFrameLength(0.25);
  source.StartRoutine(Load(music));
  EXPECT_FALSE(clip);
  engine.Frame();
  ASSERT_TRUE(clip) << failure;
  EXPECT_NEAR(clip->Length(), 0.5, 0.1);

  source.clip = *clip;
  source.loop = true;
  source.Play();
  for (int frame = 0; frame < 8; ++frame) {
    engine.Frame();
    const int waves = Waves(engine.sound.Heard());
    // At least 66 and at most 112 waves: silence at the seam may cost some, but a piece played too
    // fast would have too many.
    EXPECT_GT(waves, 440 * 0.25 * 0.6) << frame;  // the file begins and ends with a moment of silence
    EXPECT_LT(waves, 440 * 0.25 * 1.02) << frame;
  }
}

TEST_F(MusicTest, SaysWhatWentWrong) {
  source.StartRoutine(Load("/nowhere/music.mp3"));
  engine.Frame();
  EXPECT_EQ(failure, "InputOutputError");
}

TEST_F(MusicTest, SurvivesDamage) {
  const std::string whole = ReadFile(music);
  // A fixed seed, so every run damages the file in the same way.
  std::mt19937 random(1);
  int played = 0;
  for (int round = 0; round < 200; ++round) {
    std::string file = whole.substr(0, random() % whole.size());
    // The cut may leave nothing, and then there is no byte to change and no size to divide by.
    for (int i = 0; i < 20 && !file.empty(); ++i) file[random() % file.size()] = char(random());
    try {
      clip = ReadMpeg("damaged", std::move(file));
      source.clip = *clip;
      source.Play();
      // Longer than the whole piece, so whatever could be read must have come to its end.
      engine.clock.Advance(1);
      engine.Frame();
      EXPECT_FALSE(source.IsPlaying());
      ++played;
    } catch (const InvalidDataError&) {
    }
  }
  // Makes sure that enough damaged files were really played, as the test would otherwise pass if
  // all were refused.
  EXPECT_GT(played, 20);
  EXPECT_THROW(ReadMpeg("text", std::string(5000, 'x')), InvalidDataError);
}

}  // namespace
