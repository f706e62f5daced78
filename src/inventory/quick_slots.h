#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "game/server_request.h"
#include "inventory/quick_edit.h"
#include "session/quick_slots_document.h"

class QzMorvGame;
struct QzItemState;

// Values of QzQuickSlot::type; 0 is empty.
namespace QuickSlotType {
inline constexpr int item = 1, skill = 2, emotion = 3;
}

struct QzQuickSlotPolicy {
  static constexpr int pages = 4, places = 8, shown = pages * places;
  static constexpr std::string_view pageNames[pages] = {"A", "B", "C", "D"};

  static bool Valid(const QzQuickSnapshot& snapshot, int64_t owner, int64_t worldEpoch);
  static bool Editable(const QzQuickSnapshot& snapshot);
  static int SkillPosition(int skill);                    // 1..6 within its group; 0: it can't be kept
  static bool OfBranch(int skill, int race, int branch);  // one of a class's two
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

  // Both are true once the server was asked.
  bool BindQuickItem(const QzItemState& item, int place);  // of the page
  bool BindQuick(const QzQuickSlot& content, int slot);    // of all pages
  bool Change(const QzQuickEdit256& edit);
  // What became of the last one, and how that is told. `Nothing`: there was none.
  ServerRequest::Result LastChange() const { return last; }
  static std::string_view Outcome(ServerRequest::Result result);
  void ReadDocuments();

  const QzQuickSnapshot* Told() const { return quickServer ? &*quickServer : nullptr; }
  std::string_view QuickWait() const;  // why nothing can be changed now

 private:
  QzMorvGame& game;
  std::optional<QzQuickSnapshot> quickServer;  // its slots by their numbers
  double nextQuickRead = 0;                    // s
  std::optional<QzQuickEdit256> sent;
  ServerRequest change;
  ServerRequest::Result last = ServerRequest::Result::Nothing;
};
