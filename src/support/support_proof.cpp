/*
 * Keeps the proof that the game server made for a player, and relays the desk's receipts back to
 * that server. SupportProof takes a token only if its fields name this player, this character and
 * the expected scope, and drops it after a while. ReceiptRelay cuts a receipt into numbered chat
 * commands, which Tick sends in order.
 */
#include "support/support_proof.h"

#include "engine/base/at_exit.h"
#include "engine/device/encoding.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/split.h"
#include "session/systems_document.h"

namespace {

constexpr double proofLasts = 240, betweenCommands = 0.12;  // s
constexpr size_t longestProof = 1024, longestReceipt = 12'300, sealLength = 64;
constexpr size_t pieceLength = 180, mostCommands = 140;

}  // namespace

std::optional<std::string> SupportProof::ValidToken(std::string_view text, int64_t player,
                                                    std::string_view nameHex) {
  static const Pattern form(R"([A-Za-z0-9_-]+\.[a-f0-9]{64})"), scopes("[a-z0-9_]{1,48}"), number("[0-9]+"),
      key("[a-f0-9]{32}");
  if (text.size() > longestProof || !form.Matches(text)) return {};
  std::optional<std::string> payload = FromBase64Url(text.substr(0, text.find('.')));
  if (!payload) return {};
  // The decoded payload is wiped on every way out. The fields are views into it, so the scope is
  // copied into a string of its own before that happens.
  const AtExit wiped([&] { Wipe(*payload); });
  const std::vector<std::string_view> fields = Split(*payload, '|');
  const bool valid = fields.size() == 8 && fields[0] == "qzs1" && scopes.Matches(fields[1]) &&
                     ParseDigits<int64_t>(fields[2]).value_or(0) > 0 &&
                     ParseDigits<int64_t>(fields[3]) == player && number.Matches(fields[4]) &&
                     number.Matches(fields[5]) && key.Matches(fields[6]) && fields[7] == nameHex;
  return valid ? std::optional(std::string(fields[1])) : std::nullopt;
}

bool SupportProof::Observe(const QzSupportSnapshot272& told, double now) {
  // A serial is judged once. A refused token gives false the first time and true after that, so
  // the caller hears of it only once.
  if (told.serial == seenSerial) return true;
  seenSerial = told.serial;
  // The old token goes before the new one is checked; if that is refused, none is left and the
  // scope stays empty.
  Spend();
  scope.clear();
  const std::optional<std::string> found = ValidToken(told.token, player, nameHex);
  if (!found || !MatchesScope272(*found)) return false;
  token = Secret(told.token);
  scope = *found;
  tokenUntil = now + proofLasts;
  return true;
}

void SupportProof::Expire(double now) {
  if (!token.Empty() && !Valid(now)) Spend();
}

void SupportProof::Spend() {
  token = {};
  tokenUntil = 0;
}

void ReceiptRelay::Notify(std::string_view receipt, int64_t ticket, const SupportProof& proof) {
  static const Pattern form("[a-z0-9|~]+");
  if (receipt.size() > longestReceipt || !form.Matches(receipt) || notified.contains(ticket)) return;
  const size_t seal = receipt.rfind('~');
  if (seal == std::string_view::npos || receipt.size() - seal - 1 != sealLength) return;
  const std::vector<std::string_view> fields = Split(receipt.substr(0, seal), '|');
  if (fields.size() != 10 || fields[0] != "qzgn1" || fields[1] != proof.Scope() ||
      fields[8] != proof.NameHex())
    return;

  // Rounded up: 400 characters make (400 + 179) / 180 = 3 pieces, of 180, 180 and 40.
  const size_t pieces = (receipt.size() + pieceLength - 1) / pieceLength;
  // A receipt is queued whole or not at all. Its ticket isn't marked in that case, so a later call
  // can try again.
  if (notifications.size() + pieces > mostCommands) return;
  const std::string id = RandomId(16);
  for (size_t i = 0; i < pieces; ++i)
    notifications.push_back("/qz_support_notify " + id + ' ' + std::to_string(i + 1) + ' ' +
                            std::to_string(pieces) + ' ' +
                            std::string(receipt.substr(i * pieceLength, pieceLength)));
  notified.insert(ticket);
}

void ReceiptRelay::Tick(double now, const std::function<bool(const std::string&)>& send) {
  if (notifications.empty() || now < notifyAt) return;
  // Set before sending, so a refused command waits as well. It stays at the front, which keeps the
  // pieces in order.
  notifyAt = now + betweenCommands;
  if (send(notifications.front())) notifications.pop_front();
}
