/*
 * Turns samples into a WAV file with 16 bits, and such a file into a packed container. PackSound
 * expects the layout WriteWave makes: a header of exactly 44 bytes, with the channel count in byte
 * 22. It codes a copy and keeps the original for the size and the checksum.
 */
#pragma once
#include <algorithm>
#include <cmath>

#include "container_writer.h"
#include "engine/sound/clip.h"
#include "packed.h"

// Writes sound files, as `audio/sound_decoding.h` reads them.

inline std::string WriteWave(const Samples& samples) {  // with 16 bits
  const auto frame = static_cast<uint16_t>(2 * samples.channels);
  const auto size = static_cast<uint32_t>(2 * samples.values.size());
  std::string file = "RIFF";
  // The RIFF size leaves out its own first 8 bytes: 44 - 8 = 36.
  AppendBytes(file, size + 36);
  file += "WAVEfmt ";
  AppendBytes(file, 16u);
  AppendBytes(file, uint16_t{1});
  AppendBytes(file, static_cast<uint16_t>(samples.channels));
  AppendBytes(file, static_cast<uint32_t>(samples.rate));
  AppendBytes(file, static_cast<uint32_t>(samples.rate) * frame);
  AppendBytes(file, frame);
  AppendBytes(file, uint16_t{16});
  file += "data";
  AppendBytes(file, size);
  for (const float value : samples.values)
    AppendBytes(file, static_cast<int16_t>(std::lround(std::clamp(32768 * value, -32768.f, 32767.f))));
  return file;
}

// How a container tells the samples: by their differences from what the ones before let expect.
struct SoundCoding {
  uint32_t mode;
  int order = 0;  // of the prediction, 0..2
  bool zigzag = false, planar = false;
};
inline constexpr SoundCoding usualSoundCoding{6, 2, true};

inline std::string PackSound(const std::string& wave, const SoundCoding& coding) {
  constexpr size_t header = 44;
  const size_t count = (wave.size() - header) / 2, channels = static_cast<size_t>(wave[22]);
  std::string coded = wave;
  // Room for two channels at most.
  int before[2][2]{};  // of each channel, the last one first
  for (size_t i = 0; i < count && coding.mode != 0; ++i) {
    int16_t sample = 0;
    std::memcpy(&sample, &wave[header + 2 * i], 2);
    auto& [last, earlier] = before[i % channels];
    // Order 2 goes on in a straight line: after 90 and 100 it expects 110, so a 112 is stored as
    // 2.
    const int expected = coding.order == 0 ? 0 : coding.order == 1 ? last : 2 * last - earlier;
    const auto difference = static_cast<int16_t>(sample - expected);
    // Zigzag keeps small differences small without a sign: 2 becomes 4, and -2 becomes 3.
    const int value = coding.zigzag ? (difference << 1) ^ (difference >> 15) : difference;
    earlier = last;
    last = sample;
    const size_t to = header + (coding.planar ? i / channels + i % channels * (count / channels) : i);
    // Low bytes fill the first half and high bytes the second, so that like bytes lie together for
    // Pack.
    coded[to] = static_cast<char>(value);
    coded[count + to] = static_cast<char>(value >> 8);
  }
  std::string file = "QZPCM174";
  AppendBytes(file, static_cast<uint32_t>(wave.size()));
  AppendBytes(file, coding.mode);
  file.resize(48);
  AppendBytes(file, Fnv1a32(wave));
  return file + Pack(coded);
}
