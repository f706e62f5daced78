/*
 * Decides which channels a mode hears, and takes a received frame apart once its tag, version and
 * lengths fit. Nothing is copied: the spans of a VoiceFrame point into the bytes given to Read,
 * which must outlive it.
 */
#include "audio/voice_policy.h"

#include <algorithm>

namespace {

constexpr uint8_t tag = 0xe6, version = 1;
constexpr size_t header = 38, shortestPayload = 2;
constexpr float earshot = 5000;  // cm
constexpr float loudest = 0.8f;

uint32_t Number(std::span<const uint8_t> bytes) {  // the lowest byte first
  uint32_t number = 0;
  for (size_t i = bytes.size(); i-- > 0;) number = number << 8 | bytes[i];
  return number;
}

}  // namespace

bool QzVoicePolicy::Hears(int mode, int channel) {
  constexpr int everything = 3;
  return channel > off && channel <= everything && (mode == nearby || (mode == party && channel == party));
}

std::optional<VoiceFrame> VoiceFrame::Read(std::span<const uint8_t> bytes) {
  // Comes first, since the fixed places read below need a whole header; 40 to 6438 bytes pass.
  if (bytes.size() < header + shortestPayload || bytes.size() > header + QzVoicePolicy::longestPayload)
    return {};
  if (bytes[0] != tag || bytes[8] != version || Number(bytes.subspan(1, 2)) != bytes.size() ||
      Number(bytes.subspan(3, 2)) != bytes.size() - header)
    return {};
  return VoiceFrame{.bytes = bytes,
                    .payload = bytes.subspan(header),
                    .distance = static_cast<int>(Number(bytes.subspan(5, 2))),
                    .channel = bytes[7],
                    .speaker = Number(bytes.subspan(34, 4))};
}

float VoiceFrame::Volume() const {
  if (channel != QzVoicePolicy::nearby) return loudest;
  // Falls evenly with distance: 0.8 at 0 cm, 0.4 at 2500 and 0 from 5000 on.
  return loudest * std::clamp(1 - static_cast<float>(distance) / earshot, 0.0f, 1.0f);
}
