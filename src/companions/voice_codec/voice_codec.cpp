// Makes speech small. A library of its own, as on the phone.
//
// Each sample is foretold from the two before it, and four bits say how far off that was, in steps that grow
// and shrink with the speech. Each frame can be read alone, since any other one may be lost.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <span>
#include <utility>

#define ENTRY extern "C" __attribute__((visibility("default")))

namespace {

constexpr int32_t version = 1;
constexpr int mostSamples = 3200;
// A frame: its check sum, how many samples, the first one and the first step, each of two bytes with the
// lowest first; then two samples in each byte.
constexpr int header = 8;

constexpr int leastStep = 4, mostStep = 8192;
constexpr int growth[] = {230, 230, 230, 240, 290, 370, 470, 600};  // of a step, in 256ths, by how far off

int SizeOf(int samples) { return header + samples / 2; }

uint8_t* Write(uint8_t* to, int value) {
  to[0] = static_cast<uint8_t>(value);
  to[1] = static_cast<uint8_t>(value >> 8);
  return to + 2;
}
int Read(const uint8_t* from) { return from[0] | from[1] << 8; }

int CheckSum(std::span<const uint8_t> bytes) {
  uint32_t sum = 0x2e6d;
  for (const uint8_t byte : bytes) sum = (sum ^ byte) * 0x01000193u;
  return static_cast<int>((sum >> 16 ^ sum) & 0xffff);
}

// Both sides follow the speech with one of these, so they always foretell the same.
class Follower {
 public:
  Follower(int first, int step) : last(first), before(first), step(step) {}

  int CodeFor(int sample) const {
    const int off = sample - Foretold(), size = std::min(std::abs(off) / step, 7);
    return off < 0 ? size | 8 : size;
  }
  int Next(int code) {
    const int size = code & 7, off = size * step + step / 2;
    const int sample = std::clamp(Foretold() + (code & 8 ? -off : off), -32768, 32767);
    before = std::exchange(last, sample);
    step = std::clamp(step * growth[size] / 256, leastStep, mostStep);
    return sample;
  }

 private:
  int Foretold() const { return last + (last - before) * 3 / 4; }

  int last, before, step;
};

// One that fits the frame's beginning.
int FirstStep(std::span<const int16_t> samples) {
  int most = 0;
  for (size_t i = 1; i < std::min<size_t>(samples.size(), 24); ++i)
    most = std::max(most, std::abs(samples[i] - samples[i - 1]));
  return std::clamp(most / 4, leastStep, mostStep);
}

}  // namespace

ENTRY int32_t QzVoiceCodecVersion() { return version; }

// Bytes that were written; 0: it can't be.
ENTRY int32_t QzVoiceEncode(const int16_t* samples, int32_t count, uint8_t* out, int32_t capacity) {
  if (!samples || !out || count < 1 || count > mostSamples || capacity < SizeOf(count)) return 0;
  const std::span speech(samples, static_cast<size_t>(count));
  const int first = speech[0], step = FirstStep(speech);
  uint8_t* place = Write(Write(Write(out + 2, count), first), step);
  std::fill(place, out + SizeOf(count), uint8_t{0});
  Follower follower(first, step);
  for (int i = 1; i < count; ++i) {
    const int code = follower.CodeFor(speech[static_cast<size_t>(i)]);
    place[(i - 1) / 2] |= static_cast<uint8_t>(i % 2 ? code : code << 4);
    follower.Next(code);
  }
  Write(out, CheckSum({out + 2, out + SizeOf(count)}));
  return SizeOf(count);
}

// Samples that were written; 0: the frame is damaged, or there isn't room for it.
ENTRY int32_t QzVoiceDecode(const uint8_t* in, int32_t bytes, int16_t* samples, int32_t capacity) {
  if (!in || !samples || bytes < header) return 0;
  const int count = Read(in + 2), step = Read(in + 6);
  if (count < 1 || count > std::min(mostSamples, capacity) || bytes != SizeOf(count) || step < leastStep ||
      step > mostStep || Read(in) != CheckSum({in + 2, in + bytes}))
    return 0;
  samples[0] = static_cast<int16_t>(Read(in + 4));
  Follower follower(samples[0], step);
  for (int i = 1; i < count; ++i) {
    const int pair = in[header + (i - 1) / 2];
    samples[i] = static_cast<int16_t>(follower.Next(i % 2 ? pair & 15 : pair >> 4));
  }
  return count;
}
