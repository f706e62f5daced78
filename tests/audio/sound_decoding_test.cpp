/*
 * Packs generated waves in the supported codings and demands the very same bytes back, then
 * damages containers and waves one word at a time to reach each check of the decoder.
 * DecodeOriginal throws with the name of the failed check, whereas TryDecode returns nothing and
 * also accepts a plain wave. The last test measures the limit on length to the sample.
 */
#include "audio/sound_decoding.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "tests/support/content.h"
#include "tools/content_maker/sound_writer.h"

namespace {

// Interleaved samples, 900 for each channel. The second channel swings twice as fast as the first,
// so that a mix-up of the two would show.
Samples Swinging(int channels) {
  Samples samples{channels, 22050, {}};
  for (int i = 0; i < 900 * channels; ++i)
    samples.values.push_back(std::sin(0.01f * static_cast<float>(i * (i % channels + 1))));
  // As 16-bit numbers these are -32768 and 32767, next to each other in the first channel. Their
  // difference of 65535 does not fit into 16 bits with a sign.
  samples.values[0] = -1;  // the largest steps there are
  samples.values[static_cast<size_t>(channels)] = 32767 / 32768.f;
  return samples;
}

std::string ErrorOf(const std::string& container) {
  return FailureOf([&] { QzMobPcmV174::DecodeOriginal(container); });
}

}  // namespace

TEST(SoundDecoding, RestoresWhatWasPackedInAnyWay) {
  // Modes 2 and 12 are not among them, since the decoder refuses both, as the next test shows.
  constexpr SoundCoding codings[] = {{0},
                                     {1, 1},
                                     {3, 0},
                                     {4, 2},
                                     {5, 1, true},
                                     {6, 2, true},
                                     {7, 1, false, true},
                                     {8, 2, false, true},
                                     {9, 0, false, true},
                                     {10, 1, true, true},
                                     {11, 2, true, true}};
  for (const int channels : {1, 2}) {
    const std::string wave = WriteWave(Swinging(channels));
    for (const SoundCoding& coding : codings) {
      const std::string packed = PackSound(wave, coding);
      EXPECT_EQ(QzMobPcmV174::DecodeOriginal(packed), wave) << coding.mode << ' ' << channels;
      EXPECT_TRUE(QzMobPcmV174::TryDecode(packed)) << coding.mode;
    }
    const auto plain = QzMobPcmV174::TryDecode(wave);
    ASSERT_TRUE(plain);
    EXPECT_EQ(plain->channels, channels);
    EXPECT_EQ(plain->rate, 22050);
    EXPECT_FLOAT_EQ(plain->values[0], -1);
    EXPECT_FLOAT_EQ(plain->values[static_cast<size_t>(channels)], 32767 / 32768.f);
  }
}

TEST(SoundDecoding, SaysWhatIsWrongWithAContainer) {
  const std::string wave = WriteWave(Swinging(2)), packed = PackSound(wave, usualSoundCoding);
  // Overwrites four bytes at an offset and leaves the rest, checksum included, as it was.
  const auto with = [](std::string file, size_t at, uint32_t word) {
    std::memcpy(&file[at], &word, sizeof word);
    return file;
  };
  const auto size = static_cast<uint32_t>(wave.size());
  // In the container, the word at 8 is the unpacked size and the one at 12 the mode. A size of 43
  // is less than the header of a wave, while one byte more or less than the truth passes that
  // check and fails in unpacking. The damaged waves are packed afterwards, so that the container
  // is in order and the RIFF checks are reached. The word at 20 covers both the format and the
  // number of channels.
  const struct {
    std::string file, error;
  } cases[] = {
      {packed.substr(0, 53), "Mob PCM container"},
      {wave, "Mob PCM container"},
      {with(packed, 12, 2), "Mob PCM size/mode"},
      {with(packed, 12, 12), "Mob PCM size/mode"},
      {with(packed, 8, 43), "Mob PCM size/mode"},
      {with(packed, 8, 0x80000000), "Mob PCM size/mode"},
      {with(packed, 8, size + 1), "Packed data"},
      {with(packed, 8, size - 1), "Packed data"},
      {with(packed, 48, 1), "Mob PCM checksum"},
      {with(packed, 12, 4), "Mob PCM checksum"},
      {PackSound(with(wave, 8, 0), {0}), "Mob RIFF"},
      {PackSound(with(wave, 40, size), {0}), "Mob RIFF chunk"},
      {PackSound(with(wave, 16, 12), {0}), "Mob RIFF fmt"},
      {PackSound(with(wave, 20, 3), {0}), "Mob PCM format"},
  };
  for (const auto& [file, error] : cases) {
    EXPECT_EQ(ErrorOf(file), error);
    // The plain wave is the exception: it is no container, but TryDecode takes it.
    EXPECT_FALSE(QzMobPcmV174::TryDecode(file) && file != wave) << error;
  }
}

// However long the container may be, what is in it is a sound of at most 2 MiB.
TEST(SoundDecoding, RefusesWhatIsTooLong) {
  const auto silent = [](size_t count) { return WriteWave({1, 8000, std::vector<float>(count)}); };
  // A header of 44 bytes and two bytes for each sample: 1,048,554 samples fill the 2 MiB exactly,
  // and one more is too many.
  constexpr size_t most = (2'097'152 - 44) / 2;
  EXPECT_TRUE(QzMorvPcmWave::TryDecode(silent(most)));
  EXPECT_FALSE(QzMorvPcmWave::TryDecode(silent(most + 1)));
  EXPECT_FALSE(QzMobPcmV174::TryDecode(PackSound(silent(most + 1), usualSoundCoding)));
  EXPECT_FALSE(QzMorvPcmWave::TryDecode(""));
}
