/*
 * Builds small pictures byte by byte in each supported format and reads them back. The
 * uncompressed and run-length files and the PNG all show the same flag, so one comparison serves
 * for all. AllKinds adds block-compressed and JPEG files for the tests that cut files off or
 * damage them. Such a file must give a picture with all its pixels or raise InvalidDataError.
 */
#include "engine/device/image.h"

#include <gtest/gtest.h>
#include <turbojpeg.h>

#include <random>

#include "engine/base/errors.h"

namespace {

std::string Little(int bytes, uint32_t number) {
  std::string text;
  // Lowest byte first, as TGA, BMP and DDS store numbers. A negative number passed in wraps, so -1
  // in two bytes reads as 65535.
  for (int i = 0; i < bytes; ++i) text += static_cast<char>(number >> (8 * i));
  return text;
}

constexpr Color32 red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255}, faint{40, 80, 120, 128};

// Three columns and two rows: red green blue / blue blue faint.
const std::vector<Color32> flag{red, green, blue, blue, blue, faint};

std::string Bgra(std::initializer_list<Color32> colors) {
  std::string bytes;
  for (const Color32& c : colors)
    for (uint8_t channel : {c.b, c.g, c.r, c.a}) bytes += static_cast<char>(channel);
  return bytes;
}

// Kind 2 is plain and 10 is run-length packed. Bit 0x20 of the flags says that the top row comes
// first; without it the rows start at the bottom.
std::string TgaHeader(int kind, int width, int height, int flags) {
  return Little(1, 0) + Little(1, 0) + Little(1, kind) + std::string(9, '\0') + Little(2, width) +
         Little(2, height) + Little(1, 32) + Little(1, flags);
}

std::string DdsHeader(int width, int height, uint32_t flags, std::string_view code, int bits = 0) {
  // The 56 zeros bring the pixel format to byte 76. Flag 4 there means a four-letter code, 0x40
  // colour masks and 0x41 masks with alpha.
  std::string header = "DDS " + Little(4, 124) + Little(4, 0x1007) + Little(4, height) + Little(4, width) +
                       std::string(56, '\0') + Little(4, 32) + Little(4, flags) + std::string(code) +
                       Little(4, bits);
  if (bits == 32) header += Little(4, 0xFF0000) + Little(4, 0xFF00) + Little(4, 0xFF) + Little(4, 0xFF000000);
  if (bits == 16) header += Little(4, 0xF800) + Little(4, 0x7E0) + Little(4, 0x1F) + Little(4, 0);
  // Fills the rest with zeros up to the fixed 128 bytes before the pixels.
  header.resize(128);
  return header;
}

std::string Jpeg(int width, int height) {
  const std::vector<Color32> pixels(width * height, {200, 100, 50, 255});
  const tjhandle encoder = tjInitCompress();
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  // With no buffer given, TurboJPEG allocates one, which tjFree has to release.
  tjCompress2(encoder, reinterpret_cast<const unsigned char*>(pixels.data()), width, 0, height, TJPF_RGBA,
              &bytes, &size, TJSAMP_420, 90, 0);
  const std::string file(reinterpret_cast<char*>(bytes), size);
  tjFree(bytes);
  tjDestroy(encoder);
  return file;
}

const std::string png = WritePng({3, 2, flag});
const std::string tgaFromBelow = TgaHeader(2, 3, 2, 8) + Bgra({blue, blue, faint, red, green, blue});
const std::string tgaPlain = TgaHeader(2, 3, 2, 0x28) + Bgra({red, green, blue, blue, blue, faint});
// 0x01 announces two single pixels, 0x82 one pixel three times, and 0 one more. The run of blue
// crosses from the first row into the second. A zero byte needs std::string(1, '\0'), since the
// literal would be empty.
const std::string tgaPacked = TgaHeader(10, 3, 2, 0x28) + "\x01" + Bgra({red, green}) + "\x82" +
                              Bgra({blue}) + std::string(1, '\0') + Bgra({faint});
// The height of -2 tells BMP that the top row comes first. The pixels begin at 54, after headers
// of 14 and 40 bytes.
const std::string bmp = "BM" + Little(4, 54 + 24) + Little(4, 0) + Little(4, 54) + Little(4, 40) +
                        Little(4, 3) + Little(4, uint32_t(-2)) + Little(2, 1) + Little(2, 32) +
                        std::string(24, '\0') + Bgra({red, green, blue, blue, blue, faint});
const std::string dds = DdsHeader(3, 2, 0x41, Little(4, 0), 32) + Bgra({red, green, blue, blue, blue, faint});
// One block: red, blue, and two mixtures of them; the first row shows all four.
const std::string dxt1 =
    DdsHeader(4, 4, 4, "DXT1") + Little(2, 0xF800) + Little(2, 0x1F) + "\xE4" + std::string(3, '\0');

std::vector<std::string> AllKinds() {
  return {png,       tgaFromBelow, tgaPlain,
          tgaPacked, bmp,          dds,
          dxt1,      Jpeg(17, 9),  DdsHeader(4, 4, 4, "DXT5") + std::string(16, 'k')};
}

}  // namespace

TEST(Image, ReadsEveryFormatWithItsTopRowFirst) {
  for (const std::string& file : {png, tgaFromBelow, tgaPlain, tgaPacked, bmp, dds}) {
    const Image image = ReadImage(file);
    EXPECT_EQ(image.width, 3);
    EXPECT_EQ(image.height, 2);
    EXPECT_EQ(image.pixels, flag) << file.substr(0, 4);
  }

  const Image blocks = ReadImage(dxt1);
  EXPECT_EQ(blocks.pixels[0], red);
  EXPECT_EQ(blocks.pixels[1], blue);
  // 0xE4 holds the indices 0, 1, 2, 3, lowest bits first. Index 2 is two parts red and one part
  // blue: 510 / 3 = 170 and 255 / 3 = 85.
  EXPECT_EQ(blocks.pixels[2], (Color32{170, 0, 85, 255}));
  EXPECT_EQ(blocks.pixels[4], red);

  // 0xFC10 splits into 31, 32 and 16 by 5, 6 and 5 bits. Scaled to 255 they give 255, 130 and 132;
  // without a mask for alpha the pixel is opaque.
  const Image few = ReadImage(DdsHeader(1, 1, 0x40, Little(4, 0), 16) + Little(2, 0xFC10));
  EXPECT_EQ(few.pixels[0], (Color32{255, 130, 132, 255}));

  // 17 by 9 is no multiple of the 16-pixel blocks, so the last pixel lies in a block that is
  // mostly cut away. JPEG loses detail, hence the tolerance.
  const Image photo = ReadImage(Jpeg(17, 9));
  ASSERT_EQ(photo.pixels.size(), 17u * 9);
  EXPECT_NEAR(photo.pixels.back().r, 200, 4);
  EXPECT_NEAR(photo.pixels.back().b, 50, 4);
  EXPECT_EQ(photo.pixels.back().a, 255);
}

TEST(Image, RefusesWhatIsCutOff) {
  for (const std::string& file : AllKinds())
    for (size_t size = 0; size + 16 < file.size(); ++size)  // the last bytes of a PNG hold no pixels
      EXPECT_THROW(ReadImage(file.substr(0, size)), InvalidDataError)
          << file.substr(0, 4) << " " << size << " of " << file.size();
}

TEST(Image, RefusesSizesBeforeItMakesRoomForThem) {
  // In 16384 by 4097 neither side exceeds 16384, but the area of 67125248 pixels is just over
  // 2^26.
  const struct { int width, height; } sizes[] = {{0, 4}, {16385, 1}, {1, 16385}, {16384, 4097}, {-1, -1}};
  for (const auto& [width, height] : sizes) {
    EXPECT_THROW(ReadImage(DdsHeader(width, height, 4, "DXT1")), InvalidDataError);
    EXPECT_THROW(ReadImage(TgaHeader(10, width, height, 8)), InvalidDataError);
  }
}

TEST(Image, SurvivesDamage) {
  std::mt19937 random(11);
  for (const std::string& sound : AllKinds()) {
    for (int round = 0; round < 3000; ++round) {
      std::string file = sound;
      // Changes one to four of the first 200 bytes, where the headers are, since sizes and offsets
      // do the most harm there.
      for (int i = random() % 4; i >= 0; --i) file[random() % std::min<size_t>(file.size(), 200)] = random();
      file.resize(file.size() - random() % 3);
      try {
        const Image image = ReadImage(file);
        ASSERT_EQ(image.pixels.size(), size_t(image.width) * image.height);
      } catch (const InvalidDataError&) {
      }
    }
  }
}

TEST(Image, TurnsUpsideDown) {
  // With three rows the middle one has to stay where it is.
  Image image{2, 3, {red, red, green, green, blue, blue}};
  FlipRows(image);
  EXPECT_EQ(image.pixels, (std::vector{blue, blue, green, green, red, red}));
}
