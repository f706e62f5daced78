#pragma once
#include <cstring>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "engine/device/hash.h"

// As it lies in memory.
template <class T>
void AppendBytes(std::string& bytes, T value) {
  bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

// Writes the content's containers, field by field, as `assets/asset_reader.h` reads them.
class ContainerWriter {
 public:
  void Byte(char value) { payload += value; }
  void Int(uint32_t value) { AppendBytes(payload, value); }
  void Float(float value) { AppendBytes(payload, value); }
  void Name(std::string_view name) {
    Int(static_cast<uint32_t>(name.size()));
    payload += name;
  }
  // Both as the engine has them.
  void Position(Vec3 metres) { Normal(metres * 100.0f); }
  void Normal(Vec3 normal) {
    for (float value : {normal.x, -normal.z, normal.y}) Float(value);
  }

  std::string File(std::string_view magic, uint32_t version = 1) const {
    std::string file(magic);
    file.resize(8);
    for (uint32_t word : {version, static_cast<uint32_t>(payload.size()), Fnv1a32(payload)})
      AppendBytes(file, word);
    return file + payload;
  }

 private:
  std::string payload;
};
