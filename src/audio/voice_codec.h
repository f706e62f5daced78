#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "engine/modules/native_library.h"

// Speech to bytes and back, by a library of the phone. Without it there is no voice chat, but a game.
class QzVoiceCodec {
 public:
  explicit QzVoiceCodec(std::string library = "qzmorv_voice") : name(std::move(library)) {}

  bool Available();  // looks for it at the first call

  // Only where it is available. How much was written; 0: nothing could be.
  int Encode(std::span<const int16_t> samples, std::span<uint8_t> to) const;
  int Decode(std::span<const uint8_t> bytes, std::span<int16_t> to) const;

 private:
  struct Calls {
    explicit Calls(const std::string& name) : file(name) {}

    NativeLibrary file;
    int32_t (*version)() = file.Find<int32_t()>("QzVoiceCodecVersion");
    int32_t (*encode)(const int16_t*, int32_t, uint8_t*, int32_t) =
        file.Find<int32_t(const int16_t*, int32_t, uint8_t*, int32_t)>("QzVoiceEncode");
    int32_t (*decode)(const uint8_t*, int32_t, int16_t*, int32_t) =
        file.Find<int32_t(const uint8_t*, int32_t, int16_t*, int32_t)>("QzVoiceDecode");
  };

  const std::string name;
  bool looked = false;
  std::optional<Calls> calls;
};
