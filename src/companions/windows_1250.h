#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// The server's encoding: one byte for each Central European character, "?" for any other.
std::vector<uint8_t> ToWindows1250(std::string_view text);
std::string FromWindows1250(std::span<const uint8_t> bytes);
