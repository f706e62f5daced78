#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "session/quick_slots_document.h"

class QzMorvGame;

// Values of QzQuickSlot::type; 0 is empty.
namespace QuickSlotType {
inline constexpr int item = 1, skill = 2, emotion = 3;
}

struct QzQuickSlotPolicy {
  static constexpr int pages = 4, places = 8;

  static bool Valid(const QzQuickSnapshot& snapshot, int64_t owner, int64_t worldEpoch);
  static bool Editable(const QzQuickSnapshot& snapshot);
};

// What the player keeps within reach of a thumb, on pages: items, skills and emotions. The server remembers
// it.
class QuickSlots {
 public:
  explicit QuickSlots(QzMorvGame& game) : game(game) {}

  int quickPage = 0;

  void ReadQuick(bool force = false);       // else only a few times a second
  const QzQuickSlot* At(int place) const;   // on the page; none: it is empty, or nobody knows
  bool Pending() const;                     // a change is on its way
  void UseQuick(const QzQuickSlot& shown);  // unless it has changed since the player saw it

 private:
  std::string_view QuickWait() const;

  QzMorvGame& game;
  std::optional<QzQuickSnapshot> quickServer;  // its slots by their numbers
  double nextQuickRead = 0;                    // s
};
