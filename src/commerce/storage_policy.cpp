/*
 * Checks the form of a storage password, tells whether a withdrawal is still unsettled, and
 * condenses an item into a 32-bit number whose input order and width the server has to match.
 */
#include "commerce/storage_policy.h"

#include <algorithm>
#include <string>

#include "engine/device/hash.h"
#include "session/systems_document.h"

namespace {

constexpr size_t sockets = 4, attributes = 9;
constexpr int takingOut = 4, uncertain = 5;  // phases

bool IsAsciiLetterOrDigit(char c) {
  return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

}  // namespace

bool QzMallPolicyV163::Pin(std::string_view text) {
  return !text.empty() && text.size() <= longestPin && std::ranges::all_of(text, IsAsciiLetterOrDigit);
}

int32_t QzMallPolicyV163::Fingerprint(const QzItemState& item) {
  std::vector<int64_t> words{item.vnum, item.count};
  // Padding gives each item 24 words, so missing sockets count the same as zeros.
  for (size_t i = 0; i < sockets; ++i) words.push_back(i < item.sockets.size() ? item.sockets[i] : 0);
  for (size_t i = 0; i < attributes; ++i) {
    const QzAttribute attribute = i < item.attributes.size() ? item.attributes[i] : QzAttribute();
    words.insert(words.end(), {attribute.type, attribute.value});
  }
  std::string bytes;
  // Low byte first, whatever the machine's byte order: 258 becomes 2, 1, 0, 0.
  for (const int64_t word : words)
    for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(word >> shift);
  return static_cast<int32_t>(Fnv1a32(bytes));
}

bool QzMallPolicyV163::Waiting(const QzMallStorageV163& storage) {
  return storage.phase == takingOut || storage.phase == uncertain;
}
