/*
 * Turns the bytes of a sound file into samples, either from a plain WAVE file or from a packed
 * container. A container is inflated to a WAVE file whose header is readable but whose samples may
 * still be coded; these are restored in place, the checksum is compared, and the result goes
 * through the plain decoder with its limits. Inside, errors are thrown as InvalidDataError, which
 * the TryDecode methods turn into none.
 */
#include "audio/sound_decoding.h"

#include <cstdint>
#include <cstring>

#include "engine/base/require.h"
#include "engine/device/archive.h"
#include "engine/device/hash.h"
#include "engine/sound/wave.h"

namespace {

constexpr size_t smallestWave = 44, largestWave = 2'097'152;  // bytes
constexpr size_t mostSamples = 1'048'576;

constexpr std::string_view magic = "QZPCM174";
constexpr size_t header = 52, largestContainer = 8'388'608;  // bytes
// The numbers follow the eight letters of the magic; the packed data begins at 52, right after the
// checksum.
constexpr size_t sizeAt = 8, modeAt = 12, checksumAt = 48;

// How the samples of a container differ from a plain file's. Low bytes come before all high ones.
struct Coding {
  bool known = true;
  int order = 0;        // of the prediction: 0 none, 1 the sample before, 2 a line through two
  bool zigzag = false;  // small differences of either sign are small numbers
  bool planar = false;  // one channel after the other
};
// The container's mode is the index here, so the order must not change. Mode 3 isn't plain: it
// predicts nothing, but its low and high bytes are still apart.
constexpr Coding codings[] = {
    {},  // plain
    {.order = 1},
    {.known = false},
    {.order = 0},
    {.order = 2},
    {.order = 1, .zigzag = true},
    {.order = 2, .zigzag = true},
    {.order = 1, .planar = true},
    {.order = 2, .planar = true},
    {.order = 0, .planar = true},
    {.order = 1, .zigzag = true, .planar = true},
    {.order = 2, .zigzag = true, .planar = true},
};

template <class Number>
Number NumberAt(std::string_view bytes, size_t at) {  // little-endian, as the machines are
  Require<InvalidDataError>(at + sizeof(Number) <= bytes.size(), "PCM bounds");
  Number number;
  std::memcpy(&number, bytes.data() + at, sizeof number);
  return number;
}

struct SampleBytes {
  size_t at = 0, size = 0;
  int channels = 0, bits = 0;
};

// Walks the chunks after the 12 bytes of the RIFF header and notes where the samples lie. Other
// chunks are skipped.
SampleBytes FindSamples(std::string_view wave) {
  Require<InvalidDataError>(wave.starts_with("RIFF") && wave.substr(8, 4) == "WAVE", "Mob RIFF");
  SampleBytes found;
  int kind = 0;
  for (size_t at = 12; at + 8 <= wave.size();) {
    const std::string_view name = wave.substr(at, 4);
    const size_t size = NumberAt<uint32_t>(wave, at + 4);
    // The loop's condition guarantees at + 8 <= wave.size(), so the subtraction can't wrap around.
    Require<InvalidDataError>(size <= wave.size() - at - 8, "Mob RIFF chunk");
    if (name == "fmt ") {
      Require<InvalidDataError>(size >= 16, "Mob RIFF fmt");
      kind = NumberAt<uint16_t>(wave, at + 8);
      found.channels = NumberAt<uint16_t>(wave, at + 10);
      found.bits = NumberAt<uint16_t>(wave, at + 22);
    } else if (name == "data") {
      found.at = at + 8;
      found.size = size;
    }
    // Chunks begin at even offsets: one of 5 bytes at 12 is followed by the next at 12 + 8 + 5 + 1
    // = 26.
    at += 8 + size + size % 2;
  }
  Require<InvalidDataError>(kind == 1 && found.size > 0 && (found.channels == 1 || found.channels == 2) &&
                                (found.bits == 8 || found.bits == 16),
                            "Mob PCM format");
  return found;
}

void Restore(std::string& wave, const SampleBytes& samples, const Coding& coding) {
  // 8-bit sound gets past FindSamples, but can only come in mode 0, which never gets here.
  Require<InvalidDataError>(samples.bits == 16 && samples.size % 2 == 0, "Mob PCM transform");
  const size_t count = samples.size / 2, channels = static_cast<size_t>(samples.channels);
  Require<InvalidDataError>(count % channels == 0, "Mob PCM channel alignment");
  // A copy is needed, because the restored samples overwrite coded bytes that are still to be
  // read.
  const std::string coded = wave.substr(samples.at, samples.size);
  uint16_t before[2][2]{};  // of each channel, the last one first
  for (size_t i = 0; i < count; ++i) {
    // With 8 samples in two planar channels, i = 5 is the third sample of channel 1: from = 5 / 2
    // + 8 / 2 * 1 = 6. Its low byte is at 6, its high byte at 8 + 6 = 14.
    const size_t channel = i % channels, from = coding.planar ? i / channels + count / channels * channel : i;
    const int value = static_cast<uint8_t>(coded[from]) | static_cast<uint8_t>(coded[count + from]) << 8;
    // Zigzag puts the sign in the lowest bit: 0, 1, 2, 3, 4 stand for 0, -1, 1, -2, 2.
    const int difference = coding.zigzag ? (value >> 1) ^ -(value & 1) : value;
    auto& [last, earlier] = before[channel];
    // After 100 and 120, order 1 expects 120 and order 2 expects 140. Both start from zeros.
    const int expected = coding.order == 0 ? 0 : coding.order == 1 ? last : 2 * last - earlier;
    earlier = last;
    // The cut to 16 bits is part of the coding: without zigzag, 65535 after a 10 gives 65545,
    // which wraps to 9, a step of -1.
    last = static_cast<uint16_t>(expected + difference);
    std::memcpy(&wave[samples.at + 2 * i], &last, 2);
  }
}

}  // namespace

std::optional<Samples> QzMorvPcmWave::TryDecode(std::string_view file) {
  if (file.size() < smallestWave || file.size() > largestWave) return {};
  try {
    Samples samples = ReadWave(file);
    if (samples.values.size() <= mostSamples) return samples;
  } catch (const InvalidDataError&) {
  }
  return {};
}

std::optional<Samples> QzMobPcmV174::TryDecode(std::string_view file) {
  if (!file.starts_with(magic)) return QzMorvPcmWave::TryDecode(file);
  try {
    return QzMorvPcmWave::TryDecode(DecodeOriginal(file));
  } catch (const InvalidDataError&) {
    return {};
  }
}

std::string QzMobPcmV174::DecodeOriginal(std::string_view file) {
  Require<InvalidDataError>(
      file.starts_with(magic) && file.size() >= header + 2 && file.size() <= largestContainer,
      "Mob PCM container");
  const auto size = NumberAt<uint32_t>(file, sizeAt), mode = NumberAt<uint32_t>(file, modeAt);
  Require<InvalidDataError>(
      mode < std::size(codings) && codings[mode].known && size >= smallestWave && size <= largestContainer,
      "Mob PCM size/mode");
  std::string wave = Inflate(file.substr(header), size);
  const SampleBytes samples = FindSamples(wave);
  if (mode != 0) Restore(wave, samples, codings[mode]);
  // The sum is taken over the restored file, so it covers both the unpacking and the prediction.
  Require<InvalidDataError>(Fnv1a32(wave) == NumberAt<uint32_t>(file, checksumAt), "Mob PCM checksum");
  return wave;
}
