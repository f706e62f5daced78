/*
 * Packs a wish and a player's name into a fixed row of integers, and picks, filters and sorts the
 * people of a circle. Rows returns pointers into the QzSystems that it was given, so that document
 * has to outlive the result.
 */
#include "social/circles.h"

#include <algorithm>
#include <string>

#include "engine/text/unicode.h"
#include "session/session.h"
#include "session/systems_document.h"

namespace {

// The head leaves six integers for the name, which is 24 bytes at four in each. `longestName` must
// not exceed that, or the packing would write past the end.
constexpr size_t head = 3, arguments = 9, bytesInOne = 4;

const std::vector<QzFriend224>& ListOf(const QzSystems& told, Circle circle) {
  static const std::vector<QzFriend224> nobody;
  switch (circle) {
    case Circle::Friends:
      return told.social224->friends;
    case Circle::Blocked:
      return told.social224->blocked;
    case Circle::Guild:
      return told.community226->guild;
    case Circle::Staff:
      return told.community226->staff;
    case Circle::Requests:
      break;
  }
  return nobody;
}

bool IsInNames(uint8_t byte) { return byte > ' ' && byte != '\\' && byte != '|' && byte != 127; }

}  // namespace

std::optional<std::vector<int32_t>> QzSocialPolicy224::NameArguments(int64_t worldEpoch, Wish wish,
                                                                     std::span<const uint8_t> name) {
  if (name.empty() || name.size() > longestName || !std::ranges::all_of(name, IsInNames)) return std::nullopt;
  std::vector<uint32_t> packed(arguments);
  packed[0] = static_cast<uint32_t>(worldEpoch);
  packed[1] = static_cast<uint32_t>(wish);
  packed[2] = static_cast<uint32_t>(name.size());
  // The first byte goes lowest: "Anna" (41 6E 6E 61) becomes 0x616E6E41 in packed[3], and a fifth
  // byte would start packed[4].
  for (size_t i = 0; i < name.size(); ++i)
    packed[head + i / bytesInOne] |= uint32_t(name[i]) << 8 * (i % bytesInOne);
  return std::vector<int32_t>(packed.begin(), packed.end());
}

People QzSocialPolicy224::Rows(const QzSystems& told, Circle circle, std::string_view wanted,
                               bool onlineOnly) {
  struct Row {
    bool away;
    std::string key;
    const QzFriend224* somebody;
  };
  std::vector<Row> found;
  // Staff who are offline are left out even without `onlineOnly`.
  for (const QzFriend224& each : ListOf(told, circle))
    if (!each.name.empty() && (each.online || !(onlineOnly || circle == Circle::Staff)) &&
        ContainsIgnoringCase(each.name, wanted))
      found.push_back({!each.online, AlphabeticalKey(each.name), &each});
  // False sorts before true, so whoever is online comes first, and names decide within each group.
  std::ranges::stable_sort(
      found, [](const Row& a, const Row& b) { return std::tie(a.away, a.key) < std::tie(b.away, b.key); });
  People people;
  for (const Row& row : found) people.push_back(row.somebody);
  return people;
}

// Friends, guild members and requests pass without a further check. Staff must be online, and the
// community record must have support observed and not be stale.
bool QzCommunityPolicy226::CanContact(const QzSystems& told, Circle circle, const QzFriend224& somebody) {
  if (circle == Circle::Blocked) return false;
  const QzCommunity226& community = *told.community226;
  return circle != Circle::Staff || (community.supportObserved && !community.stale && somebody.online);
}
