#pragma once
#include <functional>
#include <map>
#include <span>

#include "session/systems_document.h"

class PracticeInventory;
class PracticeSession;
class PracticeWorld;
struct PracticeBeing;

// Some of the village's players trade. They lay out their goods and accept when they get their worth; who
// accepts for less sees them take things back. Who rides doesn't hear any request.
class PracticeTrade {
 public:
  PracticeTrade(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory);
  void Clear();
  const QzExchange& Offers() const { return exchange; }

 private:
  using Arguments = std::span<const int32_t>;

  bool Ask(PracticeBeing& partner);
  void Answer();
  void Watch();
  bool MayChange(int revision) const;
  bool AddItem(Arguments item);
  bool SetGold(int revision, int64_t gold);
  bool Accept(int revision);
  bool Cancel(int revision);

  void Change(std::function<void()> offer);  // a moment later
  void Think();                              // the partner does, unless something changes meanwhile
  void Consider();
  void TakeBack();
  void HandOver();
  void Close(std::string notice);
  PracticeBeing* Partner() const;  // none: gone

  PracticeSession& server;
  PracticeWorld& world;
  PracticeInventory& inventory;
  QzExchange exchange;
  std::map<int, QzItemState> offered;  // by slot, as the player's bags hold them
};
