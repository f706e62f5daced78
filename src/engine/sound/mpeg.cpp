/*
 * Decodes an MPEG file that stays packed in memory, piece by piece as a clip's stream asks for it.
 * The constructor opens and scans the file through ReadBytes and Seek, so channels, rate and
 * frames are known before the clip is made. Afterwards Read and Restart move the one decoder, so
 * its place in the music is shared by whoever uses the stream.
 */
#include "engine/sound/mpeg.h"

#include <mpg123.h>

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "engine/base/errors.h"

namespace {

class MpegFile {
 public:
  explicit MpegFile(std::string bytes);
  MpegFile(const MpegFile&) = delete;  // the decoder knows its address
  MpegFile& operator=(const MpegFile&) = delete;

  void Read(std::span<float> to);
  void Restart() { mpg123_seek(decoder.get(), 0, SEEK_SET); }

  int channels = 0;
  long rate = 0;
  int64_t frames = 0;

 private:
  void Require(bool holds);
  static ssize_t ReadBytes(void* file, void* to, size_t count);
  static off_t Seek(void* file, off_t offset, int from);

  std::string bytes;
  size_t position = 0;
  // Declared after the bytes it reads from, so it is destroyed before them.
  std::unique_ptr<mpg123_handle, decltype(&mpg123_delete)> decoder{mpg123_new(nullptr, nullptr),
                                                                   mpg123_delete};
};

MpegFile::MpegFile(std::string fileBytes) : bytes(std::move(fileBytes)) {
  int encoding = 0;
  // Floats are what a clip's samples are, so Read can decode straight into the caller's span.
  mpg123_param(decoder.get(), MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_FORCE_FLOAT, 0);
  mpg123_replace_reader_handle(decoder.get(), ReadBytes, Seek, nullptr);
  // The address given here comes back as `file` in ReadBytes and Seek.
  Require(mpg123_open_handle(decoder.get(), this) == MPG123_OK);
  // Goes through the whole file, so that the length below is counted and not estimated.
  Require(mpg123_scan(decoder.get()) == MPG123_OK);
  Require(mpg123_getformat(decoder.get(), &rate, &channels, &encoding) == MPG123_OK);
  frames = mpg123_length(decoder.get());
  // A length that can't be told is negative and is refused here too.
  Require(frames > 0 && encoding == MPG123_ENC_FLOAT_32);
  // A later part in another format would be heard at a wrong speed.
  mpg123_format_none(decoder.get());
  // After all formats were cleared, this one is the only one the decoder may deliver.
  mpg123_format(decoder.get(), rate, channels, encoding);
}

void MpegFile::Require(bool holds) {
  if (!holds) throw InvalidDataError(std::string("MPEG file: ") + mpg123_strerror(decoder.get()));
}

void MpegFile::Read(std::span<float> to) {
  auto* at = reinterpret_cast<unsigned char*>(to.data());
  size_t left = to.size_bytes();
  while (left > 0) {
    size_t done = 0;
    const int result = mpg123_read(decoder.get(), at, left, &done);
    at += done;
    left -= done;
    // A new format is only a notice, and reading goes on. Anything else, the end of the file
    // included, ends the loop.
    if (result != MPG123_OK && result != MPG123_NEW_FORMAT) break;
  }
  std::memset(at, 0, left);  // silence for what can't be read
}

ssize_t MpegFile::ReadBytes(void* file, void* to, size_t count) {
  auto& self = *static_cast<MpegFile*>(file);
  // At the end this becomes 0, which the decoder takes for the end of the file.
  count = std::min(count, self.bytes.size() - self.position);
  std::memcpy(to, self.bytes.data() + self.position, count);
  self.position += count;
  return ssize_t(count);
}

off_t MpegFile::Seek(void* file, off_t offset, int from) {
  auto& self = *static_cast<MpegFile*>(file);
  const auto size = off_t(self.bytes.size());
  // In a file of 1000 bytes, -100 from the end is 900. A target outside the file is refused, and
  // the position stays.
  const off_t to = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? off_t(self.position) : size);
  if (to < 0 || to > size) return -1;
  self.position = size_t(to);
  return to;
}

}  // namespace

std::unique_ptr<Clip> ReadMpeg(std::string name, std::string file) {
  // Shared, because both functions of the stream need the same decoder and std::function must be
  // able to copy them. It lives until the last of them is gone.
  auto music = std::make_shared<MpegFile>(std::move(file));
  ClipStream stream{[music](std::span<float> to) { music->Read(to); }, [music] { music->Restart(); }};
  return std::make_unique<Clip>(std::move(name), music->channels, int(music->rate), music->frames,
                                std::move(stream));
}
