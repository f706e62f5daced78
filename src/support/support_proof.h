#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "engine/device/secret.h"

struct QzSupportSnapshot272;

// Proves to the support desk who writes. The game server makes one when it is asked, for one player and
// character; it serves for a few minutes and is never written down.
class SupportProof {
 public:
  SupportProof(int64_t player, std::string nameHex) : player(player), nameHex(std::move(nameHex)) {}

  // Each new one counts from the moment when it is first seen. False: it is new, and not for this player,
  // this character or this desk.
  bool Observe(const QzSupportSnapshot272& told, double now);
  bool Valid(double now) const { return !token.Empty() && now < tokenUntil; }
  std::string_view Reveal() const { return token.Reveal(); }
  const std::string& Scope() const { return scope; }
  const std::string& NameHex() const { return nameHex; }
  void Spend();  // nothing of it stays; the scope does, for the receipt of what it was spent on
  void Expire(double now);

  // The scope that it is for; none: it isn't one for that player and character.
  static std::optional<std::string> ValidToken(std::string_view text, int64_t player,
                                               std::string_view nameHex);
  static bool MatchesScope272(std::string_view scope) { return scope == ExpectedScope; }
  static constexpr std::string_view ExpectedScope = "live";

 private:
  const int64_t player;
  const std::string nameHex;  // the character's, in the server's encoding
  uint32_t seenSerial = 0;
  Secret token;
  std::string scope;
  double tokenUntil = 0;  // s
};

// Hands the desk's receipts for saved cases to the game server, which then tells the staff in the game. They
// go there piece by piece, in chat commands.
class ReceiptRelay {
 public:
  void Notify(std::string_view receipt, int64_t ticket, const SupportProof& proof);
  // `send` tells whether the server took the command; else it goes again.
  void Tick(double now, const std::function<bool(const std::string& command)>& send);

 private:
  std::deque<std::string> notifications;
  std::set<int64_t> notified;  // cases; the staff hears of each once
  double notifyAt = 0;         // s; not before
};
