#pragma once
#include <concepts>
#include <optional>
#include <string_view>

#include "engine/base/math.h"
#include "ui/buttons.h"

// How long the player has had something in view.
class Reading {
 public:
  void Look(bool same);  // in each pass that shows it; false: it isn't what it was in the last one
  void Again();          // from the beginning
  bool Done() const;     // long enough, and still in view
  // A button that counts only if the finger went down after enough time, and nothing changed until it went
  // up.
  bool Button(const Rect& rect, std::string_view caption, bool allowed);

 private:
  double since = 0;  // s
  int frame = -1;    // in which it was last seen
  int version = 0;   // of what is seen
};

void TellChange();  // that what the player was about to confirm is another one now

// Confirms what is spent, given away or chosen for good. An `Offer` is a record of all that the player looks
// at and that counts, such as thing, amount, price, partner and revision:
//
//   struct Purchase { int revision; int64_t vnum, count, price; bool operator==(const Purchase&) const =
//   default; }; Confirmation<Purchase> purchase;  // a member
//
//   if (purchase.Button(rect, LL("Megveszem", "Buy"), now, affordable)) Send(now);
//
// True once for each time that the player has read it: what is sent is what was read.
template <std::equality_comparable Offer>
class Confirmation {
 public:
  bool Button(const Rect& rect, std::string_view caption, const Offer& offer, bool allowed = true) {
    if (seen && *seen != offer && reading.Done()) TellChange();
    reading.Look(seen == offer);
    seen = offer;
    const bool confirmed = reading.Button(rect, caption, allowed);
    if (confirmed) Forget();
    return confirmed;
  }

  // Where the player looks at it first: the first press only shows it for what it is, and another one
  // confirms it. When it changes between them, the player is told so, and begins again.
  bool Button(const Rect& rect, std::string_view review, std::string_view confirm, const Offer& offer,
              bool allowed = true) {
    if (reviewed && *reviewed != offer) {
      Forget();
      TellChange();
    }
    if (reviewed) return Button(rect, confirm, offer, allowed);
    if (PagedButton(rect, review, allowed)) reviewed = offer;
    return false;
  }

  bool Reviewed() const { return reviewed.has_value(); }
  void Forget() {  // the player has changed it, or left
    seen.reset();
    reviewed.reset();
    reading.Again();
  }

 private:
  Reading reading;
  std::optional<Offer> seen, reviewed;
};
