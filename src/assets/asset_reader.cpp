/*
 * Checks a container's header, then gives out its fields in order. The magic is compared and cut
 * off first; version, length and checksum follow, so that `rest` is then exactly the bytes they
 * describe. Every read shortens `rest` from the front, so callers have to ask for fields in the
 * file's order.
 */
#include "assets/asset_reader.h"

#include <bit>

#include "engine/device/hash.h"
#include "engine/text/utf8.h"

static_assert(std::endian::native == std::endian::little);

namespace {
constexpr size_t magicSize = 8, headerSize = 20;
constexpr int longestName = 1024;  // bytes
}  // namespace

QzAssetReader QzAssetReader::WithoutHeader(std::string_view file, std::string_view magic) {
  std::string padded(magic);
  // Filled up with zero bytes: "QZOBJ1" has to be followed by two of them in the file.
  padded.resize(magicSize);
  if (!file.starts_with(padded)) throw InvalidDataError("Ismeretlen Qz erőforrás.");
  return QzAssetReader(file.substr(magicSize));
}

QzAssetReader::QzAssetReader(std::string_view file, std::string_view magic)
    : QzAssetReader(WithoutHeader(file, magic)) {
  if (file.size() < headerSize) throw InvalidDataError("Ismeretlen Qz erőforrás.");
  version = Take<int32_t>();
  const auto length = Take<uint32_t>(), checksum = Take<uint32_t>();
  if (version == 0 || length != rest.size() || checksum != Fnv1a32(rest))
    throw InvalidDataError("Sérült Qz erőforrás.");
}

int QzAssetReader::Int(int low, int high) {
  const int value = Int();
  if (value < low || value > high) throw InvalidDataError("Hibás erőforrás-érték.");
  return value;
}

int QzAssetReader::Count(int low, int high, size_t bytes) {
  const int count = Int(low, high);
  // The product is a size_t: 4096 records of at least 5 bytes need 20480 bytes still unread.
  if (count * bytes > rest.size()) RefuseShortFile();
  return count;
}

std::string QzAssetReader::Name() {
  const int length = Int();
  // Checked before the cast below, which would turn a negative length into a huge one.
  if (length < 1 || length > longestName) throw InvalidDataError("Hibás név.");
  if (rest.size() < static_cast<size_t>(length)) throw EndOfDataError("Hiányos erőforrásnév.");
  std::string name(rest.substr(0, length));
  rest.remove_prefix(length);
  return RepairUtf8(std::move(name));
}

void QzAssetReader::Complete() const {
  if (!rest.empty()) throw InvalidDataError("Váratlan erőforrás-adat.");
}

void QzAssetReader::RefuseShortFile() { throw EndOfDataError("Hiányos erőforrás."); }
