#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// A change of the own shop that waits for the player's confirmation. It can be sent once, within half a
// minute, and only while nothing that it was made from has changed.
struct QzMobileShopPlan {
  std::string action, description;  // which the player reads
  std::vector<int32_t> arguments{};
  std::vector<uint8_t> title{};  // of the shop, as the server reads it
  bool ofBags = false;           // it names cells of theirs
  std::string key{};             // of all that it was made from
  double created = 0;            // s
  bool sent = false;

  bool Fresh(const std::optional<std::string>& present, double now) const {
    constexpr double lifetime = 30;  // s
    return !sent && present == key && now >= created && now <= created + lifetime;
  }
};
