#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

struct QzFriend224;
struct QzSystems;

// Whom the server lists for the player, by its numbers.
enum class Circle { Friends, Blocked, Requests, Guild, Staff };

using People = std::vector<const QzFriend224*>;

struct QzSocialPolicy224 {
  enum class Wish { Befriend, Block };

  static constexpr size_t longestName = 23;  // bytes
  // Of a request about somebody whom the player knows only by name. None: nobody can be called that.
  static std::optional<std::vector<int32_t>> NameArguments(int64_t worldEpoch, Wish wish,
                                                           std::span<const uint8_t> name);
  // Who is there comes first. Nobody is asked for friendship there: those are no rows.
  static People Rows(const QzSystems& told, Circle circle, std::string_view wanted, bool onlineOnly);
};

struct QzCommunityPolicy226 {
  static constexpr Circle TabOrder[] = {Circle::Friends, Circle::Guild, Circle::Blocked, Circle::Staff,
                                        Circle::Requests};
  static bool CanContact(const QzSystems& told, Circle circle, const QzFriend224& somebody);
};
