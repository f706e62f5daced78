/*
 * Unpacks deflate data, and reads and writes zip archives, with the libraries' error codes turned
 * into Errors. An Archive holds its zip open for as long as it lives. Read takes the length that
 * the zip's record claims as a limit, not as a promise.
 */
#include "engine/device/archive.h"

#include <zip.h>
#include <zlib.h>

#include <algorithm>

#include "engine/base/errors.h"

std::string Inflate(std::string_view packed, size_t size) {
  std::string bytes(size + 1, '\0');  // one more than allowed, to see a stream that goes on
  z_stream stream{};
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = static_cast<uInt>(packed.size());
  stream.next_out = reinterpret_cast<Bytef*>(bytes.data());
  stream.avail_out = static_cast<uInt>(bytes.size());
  // Negative window bits mean raw deflate, with no zlib header or checksum around it.
  if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) throw InvalidOperationError("zlib");
  const int result = inflate(&stream, Z_FINISH);
  inflateEnd(&stream);
  // With size 10, a stream of 11 bytes fills the spare one and fails by its total; a cut-off
  // stream never reaches its end.
  if (result != Z_STREAM_END || stream.total_out != size) throw InvalidDataError("Packed data");
  bytes.resize(size);
  return bytes;
}

// Nothing was changed, so there is nothing to write; unlike zip_close, discarding can't fail.
void Archive::Close::operator()(zip* file) const { zip_discard(file); }

Archive::Archive(const std::string& path) {
  int code = 0;
  file.reset(zip_open(path.c_str(), ZIP_RDONLY, &code));
  if (!file) {
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    const std::string why = zip_error_strerror(&error);
    zip_error_fini(&error);
    throw InvalidDataError(path + ": " + why);
  }
}

std::optional<uint64_t> Archive::Length(const std::string& name) const {
  zip_stat_t facts;
  if (zip_stat(file.get(), name.c_str(), 0, &facts) != 0 || !(facts.valid & ZIP_STAT_SIZE))
    return std::nullopt;
  return facts.size;
}

std::string Archive::Read(const std::string& name) const {
  constexpr uint64_t step = 65536;  // the record may claim any length, so room is made as bytes come
  struct Close {
    void operator()(zip_file_t* entry) const { zip_fclose(entry); }
  };
  const std::optional<uint64_t> length = Length(name);
  const std::unique_ptr<zip_file_t, Close> entry(zip_fopen(file.get(), name.c_str(), 0));
  if (!length || !entry) throw InvalidDataError(name + ": " + zip_strerror(file.get()));

  std::string bytes;
  // For a claim of 70000, room grows by 65536, then by 4465, one byte beyond the claim. An entry
  // that ends early is returned short, without a throw.
  while (bytes.size() <= *length) {
    const size_t filled = bytes.size();
    bytes.resize(filled + std::min(step, *length + 1 - filled));
    const zip_int64_t count = zip_fread(entry.get(), bytes.data() + filled, bytes.size() - filled);
    if (count < 0) throw InvalidDataError(name + ": " + zip_file_strerror(entry.get()));
    bytes.resize(filled + count);
    if (count == 0) break;
  }
  return bytes;
}

void WriteArchive(const std::string& path, const std::map<std::string, std::string>& entries) {
  const auto refuse = [&](zip_t* zip) {
    // Copied first, because the text belongs to the zip that is discarded next.
    const std::string why = zip ? zip_strerror(zip) : "can't be made";
    if (zip) zip_discard(zip);
    throw InputOutputError(path + ": " + why);
  };
  zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  if (!zip) refuse(zip);
  for (const auto& [name, bytes] : entries) {
    // The 0 leaves the bytes with the map; they are read only in zip_close, so entries must stay
    // unchanged until then.
    zip_source_t* source = zip_source_buffer(zip, bytes.data(), bytes.size(), 0);
    if (zip_file_add(zip, name.c_str(), source, ZIP_FL_ENC_UTF_8) < 0) {
      // The zip owns a source only once it was added; after a failure it is still ours to free.
      zip_source_free(source);
      refuse(zip);
    }
  }
  // A failed close leaves the zip open, so refuse can still read its error and discard it.
  if (zip_close(zip) != 0) refuse(zip);
}
