#pragma once
#include <functional>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "companions/practice_addition.h"
#include "companions/practice_belongings.h"

// What the player does with things. The server answers a moment later, by the next inventory document. Other
// things may change meanwhile.
class PracticeInventory : public PracticeAddition {
 public:
  using Work = std::function<void(PracticeBelongings& own)>;

  explicit PracticeInventory(PracticeSession& session);
  void Enter() override;
  void Leave() override;
  void DescribeState(QzWorldSnapshot& state) const override;
  PracticeBelongings& Own() const { return *own; }

  // Done a moment later, if the same things still lie in these cells, and at least so many. False: not now.
  bool Later(const std::vector<int>& cells, int64_t count, Work change);
  bool Later(const std::vector<int>& cells, Work change) { return Later(cells, 1, std::move(change)); }
  void Change(const Work& change);  // at once
  bool Use(int cell, int count = 1);
  void OnUse(int vnum, std::function<bool(int cell)> does) { uses[vnum] = std::move(does); }
  void OnRead(std::function<bool(int cell)> opens) { read = std::move(opens); }  // a book
  void OnPetSeal(std::function<bool(int64_t seal)> calls) { callPet = std::move(calls); }

 private:
  using Arguments = std::span<const int32_t>;

  QzItemState* Find(int cell, int64_t vnum);
  bool Move(int from, int64_t vnum, int to, int64_t count);
  bool OpenChests(int cell, int count);
  int Worn(int place) const;  // 0: nothing
  void ShowWorn();

  std::function<bool(int cell)> read;
  std::map<int64_t, std::function<bool(int cell)>> uses;  // of special things
  std::function<bool(int64_t seal)> callPet;
  PracticeBelongings nothing;
  PracticeBelongings* own = &nothing;
};
