#pragma once
#include <cstdint>
#include <span>
#include <string_view>

struct QzMorvLoginPolicy {
  // What the player reads when the data can't be sent; empty when they can.
  static std::string_view Validate(std::span<const uint8_t> account, std::span<const uint8_t> password,
                                   std::span<const uint8_t> deviceToken);
};
