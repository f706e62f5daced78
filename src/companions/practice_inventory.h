#pragma once
#include <functional>
#include <map>
#include <span>
#include <string>

#include "companions/practice_addition.h"
#include "companions/practice_belongings.h"

// What the player does with things. The server answers a moment later, by the next inventory document, and
// says nothing when something has come between.
class PracticeInventory : public PracticeAddition {
 public:
  using Work = std::function<void(PracticeBelongings& own)>;

  explicit PracticeInventory(PracticeSession& session);
  void Enter() override;
  void Leave() override;
  void DescribeState(QzWorldSnapshot& state) const override;
  PracticeBelongings& Own() const { return *own; }

  // Done a moment later, unless the bags are others by then. False: they are already.
  bool Later(int revision, Work change);
  void Change(const Work& change);  // at once
  bool Use(int revision, int cell, int count = 1);
  void OnUse(int vnum, std::function<bool(int revision, int cell)> does) { uses[vnum] = std::move(does); }
  void OnRead(std::function<bool(int revision, int cell)> opens) { read = std::move(opens); }  // a book
  void OnPetSeal(std::function<bool(int64_t seal)> calls) { callPet = std::move(calls); }

 private:
  using Arguments = std::span<const int32_t>;

  QzItemState* Find(int cell, int64_t vnum);
  bool Move(int revision, int from, int64_t vnum, int to, int64_t count);
  bool OpenChests(int revision, int cell, int count);
  int Worn(int place) const;  // 0: nothing
  void ShowWorn();

  std::function<bool(int revision, int cell)> read;
  std::map<int64_t, std::function<bool(int revision, int cell)>> uses;  // of special things
  std::function<bool(int64_t seal)> callPet;
  PracticeBelongings nothing;
  PracticeBelongings* own = &nothing;
};
