#pragma once
#include <concepts>
#include <optional>
#include <string_view>
#include <utility>

#include "engine/base/math.h"
#include "ui/buttons.h"

// How long the player has had something in view.
class Reading {
 public:
  using Draw = bool (*)(const Rect& rect, std::string_view caption, bool allowed);
  Reading(Draw draw = PagedButton) : draw(draw) {}

  void Look(bool same);  // in each pass that shows it; false: it isn't what it was in the last one
  void LookAt(double what) { Look(std::exchange(seen, what) == what); }  // the same, by any number of it
  void Again();                                                          // from the beginning
  bool Done() const;                                                     // long enough, and still in view
  double Age() const;     // s that it has been in view as it is
  bool TappedOn() const;  // it has gone, and the player still taps where it was
  // A press on it doesn't count when something changed before the finger went up. `deliberate`: nor does one
  // by somebody who taps on, and so reads nothing.
  bool Button(const Rect& rect, std::string_view caption, bool allowed, bool deliberate = true);

 private:
  Draw draw;
  double since = 0;  // s
  double last = -1;  // s; when it was last seen,
  int frame = -1;    // and in which frame
  int version = 0;   // of what is seen
  double seen = 0;   // its number
};

void TellChange();  // that what the player was about to confirm is another one now

// Confirms what is spent, given away or chosen for good. An `Offer` is a record of all that the player looks
// at and that counts, such as thing, amount, price and partner:
//
//   struct Purchase {
//     int64_t vnum, count, price;
//     bool operator==(const Purchase&) const = default;
//   };
//   Confirmation<Purchase> purchase;  // a member
//
//   if (purchase.Button(rect, LL("Megveszem", "Buy"), now, affordable)) Send(now);
//
// True once for each time that the player has read it: what is sent is what was read. When something has
// changed, they are told. A revision that also rises with other things, as that of the bags does, isn't part
// of it, or nothing could be confirmed while they change: send the newest. Where an offer binds the player
// to more than they see, it says what that is, and the rest begins the review anew without a word:
//
//   bool LooksLike(const Purchase& other) const { return vnum == other.vnum && … }
template <std::equality_comparable Offer>
class Confirmation {
 public:
  Confirmation(Reading::Draw draw = PagedButton) : reading(draw) {}  // which draws the button

  bool Button(const Rect& rect, std::string_view caption, const Offer& offer, bool allowed = true) {
    Look(offer, std::exchange(open, allowed) && reading.Done());
    return Confirm(rect, caption, allowed);
  }

  // Where the player looks at it first: the first press only shows it for what it is, and another one
  // confirms it. Whatever changes between them, they begin again; what has changed before their eyes is read
  // before the first press, too.
  bool Button(const Rect& rect, std::string_view review, std::string_view confirm, const Offer& offer,
              bool allowed = true) {
    Look(offer, reviewed);
    if (reviewed) return Confirm(rect, confirm, allowed);
    if (!reading.Button(rect, review, allowed && (!changed || reading.Done()), changed)) return false;
    reviewed = true;
    reading.Again();
    return false;
  }

  bool Reviewed() const { return reviewed; }
  // Who reviewed it so long ago begins again.
  void Expire(double after) {
    if (reviewed && reading.Age() > after) Forget();
  }
  void Forget() {  // the player has changed it, or left
    seen.reset();
    changed = reviewed = false;
    reading.Again();
  }

 private:
  static bool Alike(const Offer& a, const Offer& b) {
    if constexpr (requires { a.LooksLike(b); })
      return a.LooksLike(b);
    else
      return a == b;
  }

  void Look(const Offer& offer, bool meant) {
    const bool alike = seen && Alike(*seen, offer);
    if (seen && !alike) {
      changed = true;
      if (meant) TellChange();
    }
    if (seen != offer) reviewed = false;
    seen = offer;
    reading.Look(alike);
  }

  bool Confirm(const Rect& rect, std::string_view caption, bool allowed) {
    const bool confirmed = reading.Button(rect, caption, allowed && reading.Done());
    if (confirmed) Forget();
    return confirmed;
  }

  Reading reading;
  std::optional<Offer> seen;
  bool open = false;      // it could be confirmed in the last pass
  bool changed = false;   // since the player began with it
  bool reviewed = false;  // as it is
};
