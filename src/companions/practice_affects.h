#pragma once
#include <cstdint>
#include <vector>

#include "session/systems_document.h"

class PracticeSession;
class PracticeWorld;
struct QzWorldSnapshot;

// What works on the player for a while besides skills. Drinks can be ended before their time.
class PracticeAffects {
 public:
  static constexpr int premium = 510, drink = 516, learning = 520, elixir = 531;

  PracticeAffects(PracticeSession& server, PracticeWorld& world);

  void Welcome();  // the player comes into the world, and gets a few
  void Begin(int type, int point, int64_t value, double seconds);  // or begins anew
  void Describe(QzWorldSnapshot& state) const;
  void Describe(QzSystems& systems) const;

 private:
  struct Affect {
    int type, point;
    int64_t value;
    double ends;  // s
  };
  bool End(int type, int point);     // false: there is none
  bool Cancel(int type, int point);  // the player wants it; the answer stands in the documents

  PracticeWorld& world;
  std::vector<Affect> affects;
  QzAffectCancel241 refusal;  // the last one
};
