#pragma once
#include <cstdint>
#include <string_view>

struct QzItemState;
struct QzMallStorageV163;

// What the server and the client have to agree on about the mall's storage.
struct QzMallPolicyV163 {
  static constexpr int longestPin = 6;
  static bool Pin(std::string_view text);               // it can be the storage's password
  static int32_t Fingerprint(const QzItemState& item);  // another number for other properties
  static bool Waiting(
      const QzMallStorageV163& storage);  // it isn't known yet whether something was taken out
};
