/*
 * Loads the speech library on demand and passes samples and bytes to it. Encode and Decode use the
 * loaded calls unchecked, so Available must have returned true before either.
 */
#include "audio/voice_codec.h"

#include <utility>

#include "engine/base/errors.h"
#include "engine/base/log.h"

bool QzVoiceCodec::Available() {
  constexpr int known = 1;
  // A failed search isn't repeated: later calls only tell how the first ended.
  if (std::exchange(looked, true)) return calls.has_value();
  try {
    calls.emplace(name);
    if (calls->version() != known) calls.reset();
  } catch (const LibraryError& failure) {
    LogWarning(std::string("QZ_VOICE_CODEC_UNAVAILABLE ") + failure.what());
  }
  return calls.has_value();
}

int QzVoiceCodec::Encode(std::span<const int16_t> samples, std::span<uint8_t> to) const {
  return calls->encode(samples.data(), int32_t(samples.size()), to.data(), int32_t(to.size()));
}

int QzVoiceCodec::Decode(std::span<const uint8_t> bytes, std::span<int16_t> to) const {
  return calls->decode(bytes.data(), int32_t(bytes.size()), to.data(), int32_t(to.size()));
}
