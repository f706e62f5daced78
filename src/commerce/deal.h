#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "game/server_request.h"

// What the player buys or sells, from the request until it is known what came of it. The bags tell: they hold
// so many more or fewer pieces of it. Where some were used up meanwhile, the player's Yang does.
//
//   if (deal.MayPay(shop.revision) && game.session->BuyShop(…))
//     deal.Begin(offer.vnum, offer.count, LL("Megvetted.", "Bought."), shop.revision);
class Deal {
 public:
  explicit Deal(const QzMorvGame& game) : game(game) {}

  // `more`: below 0 they are sold. `paidFrom`: the shop's revision, when it is paid for
  void Begin(int64_t vnum, int64_t more, std::string done, std::optional<int> paidFrom = {});
  bool Waiting() const { return request.Waiting(); }  // nothing else is bought or sold meanwhile
  bool MayPay(int revision) const { return request.MayAsk(revision); }  // by the shop's newest one
  // With each document of the shop. `answered`: it may be dealt with, and the bags are as new; `said`: with
  // what words, if any
  void Observe(bool answered, std::string_view said);
  void ForgetWorld() { request.ForgetWorld(); }

 private:
  ServerRequest::Answer Told(bool answered) const;

  const QzMorvGame& game;
  ServerRequest request;
  int64_t item = 0;    // its number
  int64_t before = 0;  // pieces
  int64_t expected = 0;
  int64_t gold = 0;  // before
  int bags = 0;      // their revision then
};
