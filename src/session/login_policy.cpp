/*
 * Checks the login data before they are sent and returns the first problem as a text for the
 * player. The order decides which one is told when there are several.
 */
#include "session/login_policy.h"

#include <algorithm>

namespace {

constexpr size_t longestAccount = 30, longestPassword = 16, longestToken = 64;  // bytes

bool HasZero(std::span<const uint8_t> bytes) { return std::ranges::find(bytes, 0) != bytes.end(); }

}  // namespace

// The texts are literals, so the result outlives the buffers, which the caller may wipe.
std::string_view QzMorvLoginPolicy::Validate(std::span<const uint8_t> account,
                                             std::span<const uint8_t> password,
                                             std::span<const uint8_t> deviceToken) {
  if (account.empty()) return "Írd be a Halvanor-fiók felhasználónevét.";
  if (account.size() > longestAccount) return "A felhasználónév legfeljebb 30 bájtos lehet.";
  if (password.empty()) return "Írd be a Halvanor-fiók jelszavát.";
  // Counted in bytes as encoded: 16 pass, 17 don't.
  if (password.size() > longestPassword)
    return "A PC-s protokoll legfeljebb 16 bájtos jelszót fogad el. Nem küldtük el az adatokat.";
  if (HasZero(account) || HasZero(password)) return "A bejelentkezési adat nem tartalmazhat nulla bájtot.";
  if (deviceToken.empty() || deviceToken.size() > longestToken) return "A készülékazonosító nem olvasható.";
  return {};
}
