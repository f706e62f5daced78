#pragma once
#include <cstdint>
#include <optional>
#include <span>

// Whom one hears, and whom one talks to: a mode for each. Everybody near is its own channel, and so is the
// party; who hears those near hears all channels.
struct QzVoicePolicy {
  enum Mode { off, nearby, party };

  static constexpr int rate = 32'000;                  // samples a second
  static constexpr int frame = rate / 10;              // samples that travel together
  static constexpr size_t longestPayload = 2 * frame;  // bytes, of one encoded frame

  static bool Known(int mode) { return mode >= off && mode <= party; }
  static bool Hears(int mode, int channel);

  // What the session module tells.
  static bool Ready(int status) { return (status & 7) == 3; }
  static int ListensTo(int status) { return status >> 8 & 3; }
};

// Speech of somebody else, as it comes from the server.
struct VoiceFrame {
  std::span<const uint8_t> bytes, payload;  // all of it, and the encoded speech in it
  int distance = 0;                         // cm
  int channel = 0;
  uint32_t speaker = 0;

  float Volume() const;  // 0..1

  static std::optional<VoiceFrame> Read(std::span<const uint8_t> bytes);  // none: it isn't one
};
