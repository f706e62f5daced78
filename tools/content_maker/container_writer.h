#pragma once
#include <cstring>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "engine/device/hash.h"

// Writes the content's containers, field by field, as `assets/asset_reader.h` reads them.
class ContainerWriter {
 public:
  void Byte(char value) { payload += value; }
  void Int(uint32_t value) { Append(value); }
  void Float(float value) { Append(value); }
  void Name(std::string_view name) {
    Int(static_cast<uint32_t>(name.size()));
    payload += name;
  }
  // Both as the engine has them.
  void Position(Vec3 metres) { Normal(metres * 100.0f); }
  void Normal(Vec3 normal) {
    for (float value : {normal.x, -normal.z, normal.y}) Float(value);
  }

  void Append(const ContainerWriter& other) { payload += other.payload; }

  std::string File(std::string_view magic, uint32_t version = 1) const {
    std::string file(magic);
    file.resize(8);
    for (uint32_t word : {version, static_cast<uint32_t>(payload.size()), Fnv1a32(payload)})
      file.append(reinterpret_cast<const char*>(&word), sizeof word);
    return file + payload;
  }

 private:
  template <class T>
  void Append(T value) {
    payload.append(reinterpret_cast<const char*>(&value), sizeof value);
  }
  std::string payload;
};
