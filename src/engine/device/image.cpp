/*
 * Decodes picture files into RGBA pixels and encodes PNG. ReadImage chooses a reader by the first
 * bytes; each learns the size, has it checked against the limits before memory is taken for the
 * pixels, and then decodes. Whatever goes wrong with a file ends in RefuseImage, whose
 * InvalidDataError is the only one callers need to expect for bad content. The size check, ImageOf
 * and NumberAt also serve the DDS reader.
 */
#include "engine/device/image.h"

#include <spng.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cstdlib>
#include <memory>

#include "engine/base/errors.h"
#include "engine/device/dds.h"
#include "engine/device/image_bytes.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_TGA
#define STBI_ONLY_BMP
#define STBI_NO_STDIO
#define STBI_MAX_DIMENSIONS largestImageSide
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb_image.h>
#pragma GCC diagnostic pop

namespace {

constexpr int pngCompression = 3;  // screenshots: half the time of the best one, and little larger

// The function is part of the type, so a unique_ptr with it needs no deleter passed in.
template <class T, void (*free)(T*)>
struct Free {
  void operator()(T* thing) const { free(thing); }
};

uint8_t* BytesOf(Image& image) { return reinterpret_cast<uint8_t*>(image.pixels.data()); }
const uint8_t* BytesOf(std::string_view file) { return reinterpret_cast<const uint8_t*>(file.data()); }

Image ReadJpeg(std::string_view file) {
  struct Close {
    void operator()(void* decoder) const { tjDestroy(decoder); }
  };
  const std::unique_ptr<void, Close> decoder(tjInitDecompress());
  const auto check = [&](int result) {
    if (result != 0) RefuseImage(tjGetErrorStr2(decoder.get()));
  };
  int width = 0, height = 0, sampling = 0, space = 0;
  check(tjDecompressHeader3(decoder.get(), BytesOf(file), file.size(), &width, &height, &sampling, &space));
  Image image = ImageOf(width, height);
  // A pitch of 0 means rows without gaps, as in Image. Without the flag a file that is cut off
  // would only give a warning and a partly filled picture.
  check(tjDecompress2(decoder.get(), BytesOf(file), file.size(), BytesOf(image), width, 0, height, TJPF_RGBA,
                      TJFLAG_STOPONWARNING));
  return image;
}

using Png = std::unique_ptr<spng_ctx, Free<spng_ctx, spng_ctx_free>>;

void CheckPng(int result) {
  if (result != 0) RefuseImage(spng_strerror(result));
}

Image ReadPng(std::string_view file) {
  const Png png(spng_ctx_new(0));
  spng_ihdr header{};
  CheckPng(spng_set_png_buffer(png.get(), file.data(), file.size()));
  CheckPng(spng_get_ihdr(png.get(), &header));
  Image image = ImageOf(header.width, header.height);
  // The flag turns a PNG's separate transparency record into alpha.
  CheckPng(spng_decode_image(png.get(), image.pixels.data(), image.pixels.size() * sizeof(Color32),
                             SPNG_FMT_RGBA8, SPNG_DECODE_TRNS));
  return image;
}

// The decoder of TGA and BMP takes zeros for what lies behind the end, so their length is checked first.

void CheckBmpLength(std::string_view file) {
  const bool old = NumberAt(file, 14, 4) == 12;
  const int64_t width = old ? NumberAt(file, 18, 2) : NumberAt(file, 18, 4);
  // In the newer header the height is signed, and negative when the top row comes first. Widened
  // to 64 bits before abs, since the lowest 32-bit number has no positive counterpart.
  const int64_t height = old ? NumberAt(file, 20, 2) : std::abs(int64_t{int32_t(NumberAt(file, 22, 4))});
  const int64_t bits = NumberAt(file, old ? 24 : 28, 2);
  // Rows are filled up to whole groups of 4 bytes: 3 pixels of 24 bits are 72 bits, which take 12
  // bytes.
  const int64_t row = (width * bits + 31) / 32 * 4;
  if (NumberAt(file, 10, 4) + row * height > static_cast<int64_t>(file.size())) RefuseImage("cut off");
}

void CheckTgaLength(std::string_view file) {
  const uint32_t kind = NumberAt(file, 2, 1);
  const size_t pixelBytes = (NumberAt(file, 16, 1) + 7) / 8;
  // Only kinds with the lowest bit set and the next one clear, such as 1 and 9, have their colour
  // map counted here; grey ones, such as 3, have both bits.
  const size_t colorMap =
      kind & 1 && !(kind & 2) ? NumberAt(file, 5, 2) * ((NumberAt(file, 7, 1) + 7) / 8) : 0;
  size_t pixels = size_t{NumberAt(file, 12, 2)} * NumberAt(file, 14, 2);
  size_t at = 18 + NumberAt(file, 0, 1) + colorMap;
  const bool packed = kind & 8;
  // Walks the packets without unpacking them. The low seven bits are the count less one, the top
  // bit means one stored pixel repeated: 0x83 stands for 4 pixels and stores one. Each packet
  // takes at least one pixel off, so the loop ends.
  while (packed && pixels > 0) {
    const uint32_t packet = NumberAt(file, at, 1);
    const size_t count = std::min<size_t>((packet & 127) + 1, pixels);
    at += 1 + (packet & 128 ? 1 : count) * pixelBytes;
    pixels -= count;
  }
  // For packed files no pixels remain, and this checks the end of the last packet; for others it
  // checks the whole picture.
  if (at + pixels * pixelBytes > file.size()) RefuseImage("cut off");
}

constexpr size_t tgaHeader = 18;  // bytes

// Neither packed nor with a colour map, 32 bits with alpha, the top row first: as the world's textures are.
bool IsPlainTga(std::string_view file) {
  return file.size() >= tgaHeader && file[1] == 0 && file[2] == 2 && file[16] == 32 && file[17] == 0x28;
}

// It only changes the order of the colours: figures and chunks arrive while one plays.
Image ReadPlainTga(std::string_view file) {
  const uint32_t width = NumberAt(file, 12, 2), height = NumberAt(file, 14, 2);
  // Both checks must come before the copy below, which takes the pixels straight from the file
  // without looking at its end.
  CheckImageSize(width, height);
  CheckTgaLength(file);
  // The pixels begin after the header and a free text, whose length is the file's first byte. This
  // relies on Color32 being four single bytes.
  const auto* from = reinterpret_cast<const Color32*>(file.data() + tgaHeader + NumberAt(file, 0, 1));
  Image image{int(width), int(height), {from, from + size_t{width} * height}};
  for (Color32& color : image.pixels) std::swap(color.r, color.b);
  return image;
}

Image ReadOther(std::string_view file) {
  // Fits an int, because ReadImage has refused longer files.
  const int length = static_cast<int>(file.size());
  int width = 0, height = 0, channels = 0;
  if (!stbi_info_from_memory(BytesOf(file), length, &width, &height, &channels))
    RefuseImage("unknown format");
  file.starts_with("BM") ? CheckBmpLength(file) : CheckTgaLength(file);  // before memory is taken for it
  Image image = ImageOf(width, std::abs(height));  // a BMP with its top row first has a negative one
  // The decoder returns memory of its own, with four channels as asked, so the pixels are copied
  // over and its piece is freed here.
  const std::unique_ptr<uint8_t, Free<void, stbi_image_free>> pixels(
      stbi_load_from_memory(BytesOf(file), length, &width, &height, &channels, 4));
  if (!pixels) RefuseImage(stbi_failure_reason());
  std::copy_n(pixels.get(), image.pixels.size() * sizeof(Color32), BytesOf(image));
  return image;
}

}  // namespace

void RefuseImage(const std::string& why) { throw InvalidDataError("Image: " + why); }

// The sides are checked before the product, which therefore can't overflow. Both limits count:
// 16384 x 4096 just passes, 16384 x 16384 has too many pixels.
void CheckImageSize(int64_t width, int64_t height) {
  if (width < 1 || height < 1 || width > largestImageSide || height > largestImageSide ||
      width * height > mostImagePixels)
    RefuseImage("size " + std::to_string(width) + "x" + std::to_string(height));
}

Image ImageOf(int64_t width, int64_t height) {
  CheckImageSize(width, height);
  return {static_cast<int>(width), static_cast<int>(height), std::vector<Color32>(width * height)};
}

uint32_t NumberAt(std::string_view file, size_t at, int bytes) {
  // The first comparison keeps the subtraction from wrapping around when the place lies behind the
  // end.
  if (at > file.size() || file.size() - at < static_cast<size_t>(bytes)) RefuseImage("cut off");
  uint32_t number = 0;
  for (int i = 0; i < bytes; ++i) number |= uint32_t{static_cast<uint8_t>(file[at + i])} << (8 * i);
  return number;
}

Image ReadImage(std::string_view file) {
  if (file.size() > INT32_MAX) RefuseImage("too large");
  if (file.starts_with("\xFF\xD8")) return ReadJpeg(file);
  if (file.starts_with("\x89PNG")) return ReadPng(file);
  if (file.starts_with("DDS ")) return ReadDds(file);
  // TGA has no mark at its start, so it is tried after the formats that do. The plain kind takes a
  // short way; other TGA files and BMP go through the general decoder.
  if (IsPlainTga(file)) return ReadPlainTga(file);
  return ReadOther(file);
}

std::string WritePng(const Image& image) {
  const Png png(spng_ctx_new(SPNG_CTX_ENCODER));
  spng_ihdr header{};
  header.width = image.width;
  header.height = image.height;
  header.bit_depth = 8;
  header.color_type = SPNG_COLOR_TYPE_TRUECOLOR_ALPHA;
  CheckPng(spng_set_ihdr(png.get(), &header));
  // Has to be set before encoding, so that the library collects the file in memory.
  CheckPng(spng_set_option(png.get(), SPNG_ENCODE_TO_BUFFER, 1));
  CheckPng(spng_set_option(png.get(), SPNG_IMG_COMPRESSION_LEVEL, pngCompression));
  CheckPng(spng_encode_image(png.get(), image.pixels.data(), image.pixels.size() * sizeof(Color32),
                             SPNG_FMT_PNG, SPNG_ENCODE_FINALIZE));
  size_t size = 0;
  int result = 0;
  // The finished buffer passes to the caller, who frees it with std::free; the string returned
  // below is a copy.
  const std::unique_ptr<void, Free<void, std::free>> file(spng_get_png_buffer(png.get(), &size, &result));
  CheckPng(result);
  return {static_cast<const char*>(file.get()), size};
}

// Swaps rows from both ends towards the middle. With 5 rows, 0 and 4 change places, then 1 and 3,
// and row 2 stays.
void FlipRows(Image& image) {
  for (int top = 0, bottom = image.height - 1; top < bottom; ++top, --bottom)
    std::swap_ranges(image.pixels.begin() + int64_t{top} * image.width,
                     image.pixels.begin() + int64_t{top + 1} * image.width,
                     image.pixels.begin() + int64_t{bottom} * image.width);
}
