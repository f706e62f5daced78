#pragma once
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

#include "engine/base/errors.h"
#include "engine/base/math.h"

// Reads the content's containers: 20 bytes that name the kind, the version, the length and a checksum, then
// the fields, one after the other. All are little-endian. Whatever is wrong is an error before it is used.
//
//   QzAssetReader reader(file, "QZOBJ1");
//   int models = reader.Count(0, 4096, smallestName);
class QzAssetReader {
 public:
  QzAssetReader(std::string_view file, std::string_view magic);  // the file has to outlive the reader
  // Of the one kind that only begins with its name.
  static QzAssetReader WithoutHeader(std::string_view file, std::string_view magic);

  int Version() const { return version; }

  int Int() { return Take<int32_t>(); }
  int Int(int low, int high);  // anything else is an error
  // How many records follow. Each takes at least `bytes`, so a wrong number can't ask for more memory than
  // the file is worth.
  int Count(int low, int high, size_t bytes);
  std::string Name();
  float Float() {
    const auto value = Take<float>();
    if (!(std::abs(value) <= mostMagnitude)) throw InvalidDataError("Hibás koordináta.");
    return value;
  }
  Vec2 Pair() {
    const float x = Float();
    return {x, Float()};
  }
  // The files have their third axis up and centimetres; the engine its second and metres.
  Vec3 Position() { return Normal() * 0.01f; }
  Vec3 Normal() {
    const float x = Float(), y = Float();
    return {x, Float(), -y};
  }
  void Complete() const;  // an error when something is left

 private:
  static constexpr float mostMagnitude = 1e8f;
  explicit QzAssetReader(std::string_view file) : rest(file) {}

  template <class T>
  T Take() {
    T value;
    if (rest.size() < sizeof value) RefuseShortFile();
    std::memcpy(&value, rest.data(), sizeof value);
    rest.remove_prefix(sizeof value);
    return value;
  }
  [[noreturn]] static void RefuseShortFile();

  std::string_view rest;
  int version = 0;
};

inline constexpr size_t smallestName = 5;  // bytes in a container
