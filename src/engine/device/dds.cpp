/*
 * Unpacks the first picture of a DDS file into RGBA pixels. ReadDds takes the size, the flags and
 * the format code from fixed places in the header and makes the image, then one of two readers
 * fills it. ReadPlain cuts each pixel apart with the header's bit masks; ReadBlocks unpacks 4 x 4
 * blocks into a small buffer and copies what lies inside the picture. Numbers read with NumberAt
 * are checked against the file's end one by one, the block data once as a whole.
 */
#include "engine/device/dds.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>

#include "engine/device/image_bytes.h"

namespace {

constexpr size_t headerSize = 128, longHeaderSize = 148;
constexpr uint32_t hasAlpha = 0x1, alphaOnly = 0x2, hasCode = 0x4, isGrey = 0x20000;

enum class Blocks { Bc1, Bc2, Bc3, Bc4, Bc5 };

// The first letter goes into the lowest byte, to match what NumberAt reads: "DXT1" is 0x31545844.
constexpr uint32_t Code(const char (&name)[5]) {
  return uint32_t(name[0]) | uint32_t(name[1]) << 8 | uint32_t(name[2]) << 16 | uint32_t(name[3]) << 24;
}

// Where a kind has a single number it stands twice, since a zero left in the list would match a
// code of 0.
constexpr struct {
  Blocks blocks;
  uint32_t codes[4];  // the short header's names, then the long one's numbers
} formats[] = {
    {Blocks::Bc1, {Code("DXT1"), Code("DXT1"), 71, 72}}, {Blocks::Bc2, {Code("DXT2"), Code("DXT3"), 74, 75}},
    {Blocks::Bc3, {Code("DXT4"), Code("DXT5"), 77, 78}}, {Blocks::Bc4, {Code("ATI1"), Code("BC4U"), 80, 80}},
    {Blocks::Bc5, {Code("ATI2"), Code("BC5U"), 83, 83}},
};

Blocks BlocksOf(uint32_t code) {
  for (const auto& [blocks, codes] : formats)
    if (std::count(std::begin(codes), std::end(codes), code)) return blocks;
  RefuseImage("unknown DDS format");
}

using Pixels = std::array<Color32, 16>;

// Copies up to 8 bytes, so a block needs no alignment; the bits above them stay zero.
uint64_t BitsAt(const uint8_t* bytes, int count) {
  static_assert(std::endian::native == std::endian::little);
  uint64_t bits = 0;
  std::memcpy(&bits, bytes, count);
  return bits;
}

// The highest bits are repeated at the bottom so that the range is filled: a red of 31 becomes
// 255, and 16 becomes 128 + 4 = 132.
Color32 FromFiveSixFive(uint32_t packed) {
  const uint32_t r = packed >> 11, g = packed >> 5 & 63, b = packed & 31;
  return {uint8_t(r << 3 | r >> 2), uint8_t(g << 2 | g >> 4), uint8_t(b << 3 | b >> 2), 255};
}

template <int shareA, int shareB>
Color32 Mix(Color32 a, Color32 b) {
  const auto mix = [](int x, int y) { return uint8_t((x * shareA + y * shareB) / (shareA + shareB)); };
  return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), 255};
}

// Each pixel is one of two colours or of two mixtures; in the form with holes, of one mixture and nothing.
void ReadColors(const uint8_t* block, bool mayHaveHoles, Pixels& pixels) {
  const uint32_t first = BitsAt(block, 2), second = BitsAt(block + 2, 2), choices = BitsAt(block + 4, 4);
  const Color32 a = FromFiveSixFive(first), b = FromFiveSixFive(second);
  // The order of the two packed colours chooses the form, and equal ones count as holes. Kinds
  // with an alpha of their own pass false.
  const bool holes = mayHaveHoles && first <= second;
  const Color32 colors[4] = {a, b, holes ? Mix<1, 1>(a, b) : Mix<2, 1>(a, b),
                             holes ? Color32{0, 0, 0, 0} : Mix<1, 2>(a, b)};
  for (int i = 0; i < 16; ++i) pixels[i] = colors[choices >> (2 * i) & 3];
}

// The same for one channel: two values and six mixtures, or four mixtures, nothing and all.
void ReadChannel(const uint8_t* block, uint8_t Color32::*channel, Pixels& pixels) {
  const int a = block[0], b = block[1];
  const int divisor = a > b ? 7 : 5;
  int values[8] = {a, b, 0, 0, 0, 0, 0, 255};
  // With a = 200 and b = 60 the divisor is 7: values[2] is (200 * 6 + 60) / 7 = 180, and the
  // mixtures fill places 2 to 7. With a divisor of 5 they end at place 5, which leaves the 0 and
  // the 255 behind them.
  for (int i = 1; i < divisor; ++i) values[i + 1] = (a * (divisor - i) + b * i) / divisor;
  const uint64_t choices = BitsAt(block + 2, 6);
  for (int i = 0; i < 16; ++i) pixels[i].*channel = values[choices >> (3 * i) & 7];
}

// Writes only the channels its kind has. Colours come before alpha, since ReadColors sets whole
// pixels and would overwrite it.
void ReadBlock(const uint8_t* block, Blocks kind, Pixels& pixels) {
  switch (kind) {
    case Blocks::Bc1:
      return ReadColors(block, true, pixels);
    case Blocks::Bc2: {
      ReadColors(block + 8, false, pixels);
      const uint64_t alphas = BitsAt(block, 8);
      // Four bits spread to 0..255, as 15 * 17 = 255.
      for (int i = 0; i < 16; ++i) pixels[i].a = (alphas >> (4 * i) & 15) * 17;
      return;
    }
    case Blocks::Bc3:
      ReadColors(block + 8, false, pixels);
      return ReadChannel(block, &Color32::a, pixels);
    case Blocks::Bc5:
      // The second half holds green; the first is read as red below.
      ReadChannel(block + 8, &Color32::g, pixels);
      [[fallthrough]];
    case Blocks::Bc4:
      return ReadChannel(block, &Color32::r, pixels);
  }
}

void ReadBlocks(std::string_view bytes, Blocks kind, Image& image) {
  const size_t blockSize = kind == Blocks::Bc1 || kind == Blocks::Bc4 ? 8 : 16;
  // Rounded up, as a picture 5 pixels wide still takes two blocks a row.
  const int columns = (image.width + 3) / 4, rows = (image.height + 3) / 4;
  if (bytes.size() < blockSize * columns * rows) RefuseImage("cut off");
  auto block = reinterpret_cast<const uint8_t*>(bytes.data());
  Pixels pixels;
  // Once is enough: channels that a kind doesn't write keep these values through all blocks, so
  // Bc4 gives red on opaque black.
  pixels.fill({0, 0, 0, 255});
  for (int y = 0; y < image.height; y += 4) {
    for (int x = 0; x < image.width; x += 4, block += blockSize) {
      ReadBlock(block, kind, pixels);
      // Blocks at the right and bottom edges may reach beyond the picture: at a width of 5 the
      // second one gives a single column.
      const int width = std::min(4, image.width - x), height = std::min(4, image.height - y);
      for (int row = 0; row < height; ++row)
        std::copy_n(&pixels[row * 4], width, &image.pixels[size_t(y + row) * image.width + x]);
    }
  }
}

// One channel's bits in a plain pixel, spread to 0..255.
struct Channel {
  uint32_t mask;
  uint8_t missing;  // the value without any bits

  // Rounds to the nearest: under the mask 0xF800 the value 16 of 31 gives (4080 + 15) / 31 = 132.
  // An empty mask must return first, because counting its trailing zeros is undefined, and a wide
  // mask needs the 64 bits for the product.
  uint8_t Of(uint32_t pixel) const {
    if (mask == 0) return missing;
    const int shift = __builtin_ctz(mask);
    const uint64_t most = mask >> shift, value = (pixel & mask) >> shift;
    return static_cast<uint8_t>(most == 255 ? value : (value * 255 + most / 2) / most);
  }
};

void ReadPlain(std::string_view file, uint32_t flags, Image& image) {
  const uint32_t bits = NumberAt(file, 88, 4);
  if (bits != 8 && bits != 16 && bits != 24 && bits != 32) RefuseImage("unknown DDS format");
  // A grey picture has one mask, which serves all three colours.
  const uint32_t redMask = flags & alphaOnly ? 0 : NumberAt(file, 92, 4);
  const Channel red{redMask, 0};
  const Channel green{flags & isGrey ? redMask : NumberAt(file, 96, 4), 0};
  const Channel blue{flags & isGrey ? redMask : NumberAt(file, 100, 4), 0};
  const Channel alpha{flags & (hasAlpha | alphaOnly) ? NumberAt(file, 104, 4) : 0, 255};
  size_t at = headerSize;
  for (Color32& pixel : image.pixels) {
    const uint32_t packed = NumberAt(file, at, bits / 8);
    pixel = {red.Of(packed), green.Of(packed), blue.Of(packed), alpha.Of(packed)};
    at += bits / 8;
  }
}

}  // namespace

Image ReadDds(std::string_view file) {
  Image image = ImageOf(NumberAt(file, 16, 4), NumberAt(file, 12, 4));
  const uint32_t flags = NumberAt(file, 80, 4), code = NumberAt(file, 84, 4);
  if (!(flags & hasCode)) {
    ReadPlain(file, flags, image);
    return image;
  }
  const bool isLong = code == Code("DX10");
  const Blocks kind = BlocksOf(isLong ? NumberAt(file, headerSize, 4) : code);
  // substr throws when it starts behind the end. The limit turns a short file into empty block
  // data, which ReadBlocks refuses as cut off.
  ReadBlocks(file.substr(std::min(file.size(), isLong ? longHeaderSize : headerSize)), kind, image);
  return image;
}
