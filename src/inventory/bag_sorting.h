#pragma once
#include <optional>

#include "inventory/bag_layout.h"

class QzMorvGame;

// Lets the server put a special bag in order, once the player has confirmed for which.
class BagSorting {
 public:
  explicit BagSorting(QzMorvGame& game) : game(game) {}

  void SpecialSortGUIV194();
  void Close() { review.reset(); }

 private:
  struct Review {
    int category, revision;
    int64_t owner, epoch;
    bool operator==(const Review&) const = default;
  };
  Review Now() const;
  bool Allowed() const;
  void ConfirmSpecialSortV194(QzSpecialInventoryV194::Order order);

  QzMorvGame& game;
  std::optional<Review> review;       // as the bags were when it began
  double specialSortPendingV194 = 0;  // s; not again before
};
