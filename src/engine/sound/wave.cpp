/*
 * Checks a WAVE file and turns its samples into floats. The parsing works on a view that shrinks
 * from the front: each take checks that enough bytes are left, reads them and removes them, so the
 * view is also the position. ReadWave first walks the parts and only remembers where the format
 * and the data lie, so they may come in either order, and decodes after that. A check that fails
 * throws through Require, so no half-read Samples gets out.
 */
#include "engine/sound/wave.h"

#include <cstdint>
#include <cstring>

#include "engine/base/errors.h"

namespace {

constexpr int mostParts = 128;

void Require(bool holds, const char* what) {
  if (!holds) throw InvalidDataError(std::string("WAVE file: ") + what);
}

template <class Number>
Number Take(std::string_view& from) {  // little-endian, as the machines are
  Require(from.size() >= sizeof(Number), "too short");
  Number number;
  std::memcpy(&number, from.data(), sizeof number);
  from.remove_prefix(sizeof number);
  return number;
}

std::string_view TakeBytes(std::string_view& from, size_t count) {
  Require(from.size() >= count, "too short");
  const std::string_view taken = from.substr(0, count);
  from.remove_prefix(count);
  return taken;
}

struct Format {
  int channels, rate, bytes;  // bytes of a sample
};

Format ReadFormat(std::string_view part) {
  // Only the first 16 bytes are read; an extension up to 40 bytes is accepted and ignored. A file
  // without a format part ends here too, as its view is empty.
  Require(part.size() >= 16 && part.size() <= 40, "format");
  const auto kind = Take<uint16_t>(part), channels = Take<uint16_t>(part);
  const auto rate = Take<uint32_t>(part), bytesPerSecond = Take<uint32_t>(part);
  const auto frameBytes = Take<uint16_t>(part), bits = Take<uint16_t>(part);
  Require(kind == 1 && (bits == 8 || bits == 16), "not of plain samples with 8 or 16 bits");
  Require(channels == 1 || channels == 2, "channels");
  Require(rate >= 8000 && rate <= 192000, "rate");
  // Two channels of 16 bits at 44100 need 4 bytes a frame and 176400 a second. With the ranges
  // checked above, the product can't overflow.
  Require(frameBytes == channels * bits / 8 && bytesPerSecond == frameBytes * rate, "format");
  return {channels, int(rate), bits / 8};
}

}  // namespace

Samples ReadWave(std::string_view file) {
  std::string_view rest = file;
  Require(TakeBytes(rest, 4) == "RIFF", "not one");
  // The length counts what follows it: a file of 44 bytes says 36.
  Require(Take<uint32_t>(rest) == file.size() - 8, "length");
  Require(TakeBytes(rest, 4) == "WAVE", "not one");

  std::string_view format, data;
  for (int part = 0; !rest.empty(); ++part) {
    Require(part < mostParts, "too many parts");
    const std::string_view name = TakeBytes(rest, 4);
    const auto size = Take<uint32_t>(rest);
    const std::string_view bytes = TakeBytes(rest, size);
    // The size doesn't count this byte, but the next name begins behind it.
    if (size % 2) TakeBytes(rest, 1);  // padding
    std::string_view* wanted = name == "fmt " ? &format : name == "data" ? &data : nullptr;
    if (!wanted) continue;
    // Even an empty part points into the file, so a null pointer means that none was seen yet.
    Require(wanted->data() == nullptr, "a part comes twice");
    *wanted = bytes;
  }

  const Format of = ReadFormat(format);
  Require(!data.empty() && data.size() % size_t(of.bytes * of.channels) == 0, "samples");
  Samples samples{of.channels, of.rate, {}};
  samples.values.reserve(data.size() / size_t(of.bytes));
  // Samples of 16 bits are signed; those of 8 bits lie around 128: 0 gives -1, 128 gives 0, 255
  // gives 127/128. Whole frames were checked above, so the last take finds all its bytes.
  while (!data.empty())
    samples.values.push_back(of.bytes == 2 ? float(Take<int16_t>(data)) / 32768
                                           : float(Take<uint8_t>(data) - 128) / 128);
  return samples;
}
