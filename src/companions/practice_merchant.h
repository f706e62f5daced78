#pragma once
#include <functional>
#include <string>

#include "session/shop_document.h"

class PracticeInventory;
class PracticeSession;
class PracticeWorld;
struct PracticeBelongings;

// The village's merchant sells remedies and gear, and buys what players bring. The shop is open while one
// stands near.
class PracticeMerchant {
 public:
  PracticeMerchant(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory);
  void Greet(int64_t who);  // opens the shop if that is the merchant
  void Clear() { merchant = 0; }

 private:
  using Deal = std::function<std::string(PracticeBelongings& own)>;  // tells why not; empty: it is done

  bool Open() const;
  QzShop Shop() const;
  bool Buy(int seen, int position, int requested);
  bool Take(int seen, int bags, int cell, int64_t vnum, int64_t count);
  bool Agree(int seen, Deal deal);

  PracticeWorld& world;
  PracticeInventory& inventory;
  int64_t merchant = 0;  // who is talked to
  int revision = 1;
  bool busy = false;
  std::string message;
};
