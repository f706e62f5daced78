#pragma once
#include <string>
#include <vector>

#include "companions/practice_addition.h"
#include "session/systems_document.h"

class PracticeInventory;

// What the account has bought in the mall. The first password that it is given is its own from then on.
class PracticeMallStorage : public PracticeAddition {
 public:
  explicit PracticeMallStorage(PracticeSession& session);
  void Enter() override;
  void DescribeSystems(QzSystems& systems) const override;

  bool Store(QzItemState item);  // false: it is full

 private:
  using Arguments = std::span<const int32_t>;
  struct Kept {
    std::string passwordHash;  // empty: it has none yet
    std::vector<QzItemState> items;
    bool wanted = false;  // somebody has looked for them
  };

  void GoTo(int phase, int error = 0);
  bool Open();
  bool Unlock(Arguments password);
  bool TakeOut(Arguments wanted);
  bool Free(int64_t vnum, int cell) const;

  PracticeInventory& inventory;
  Kept* kept = nullptr;
  int revision = 1, phase = 0, error = 0;
};
