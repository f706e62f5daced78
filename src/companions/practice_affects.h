#pragma once
#include <cstdint>
#include <vector>

#include "companions/practice_addition.h"
#include "session/systems_document.h"

// What works on the player for a while besides skills. Drinks can be ended before their time.
class PracticeAffects : public PracticeAddition {
 public:
  static constexpr int premium = 510, drink = 516, learning = 520, elixir = 531, lifeElixir = 534,
                       manaElixir = 535;

  explicit PracticeAffects(PracticeSession& session);

  void Enter() override;                                           // the player gets a few
  void Begin(int type, int point, int64_t value, double seconds);  // or begins anew
  bool End(int type, int point);                                   // false: there is none
  void DescribeState(QzWorldSnapshot& state) const override;
  void DescribeSystems(QzSystems& systems) const override { systems.affect241 = refusal; }

 private:
  struct Affect {
    int type, point;
    int64_t value;
    double ends;  // s
  };
  bool Cancel(int type, int point);  // the player wants it; the answer stands in the documents

  std::vector<Affect> affects;
  QzAffectCancel241 refusal;  // the last one
};
