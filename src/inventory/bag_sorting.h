#pragma once
#include <cstdint>
#include <optional>

#include "ui/confirmation.h"

class QzMorvGame;

// Lets the server put a special bag in order, once the player has confirmed for which.
class BagSorting {
 public:
  explicit BagSorting(QzMorvGame& game) : game(game) {}

  void SpecialSortGUIV194();
  void Close();
  bool Open() const { return review.has_value(); }  // the player chooses an order

 private:
  struct Review {  // of what; it goes stale with any change
    int category;
    int64_t owner, epoch;
    int revision;  // of the bags
    bool operator==(const Review&) const = default;
  };

  Review Now() const;
  void ConfirmSpecialSortV194(int category, int order);

  QzMorvGame& game;
  std::optional<Review> review;
  Confirmation<int> confirmations[2];  // of each order, for the category
  double specialSortPendingV194 = 0;   // s; not again before
};
