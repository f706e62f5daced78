#pragma once
#include <cstdint>
#include <string>
#include <string_view>

std::string Sha256(std::string_view bytes);  // 64 lower-case hexadecimal digits

// The content's containers carry it. Several pieces: each result is the next one's start.
constexpr uint32_t Fnv1a32(std::string_view bytes, uint32_t start = 0x811C9DC5) {
  for (char byte : bytes) start = (start ^ static_cast<uint8_t>(byte)) * 0x01000193;
  return start;
}
