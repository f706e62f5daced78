#pragma once
#include <string>
#include <string_view>

// How long the way into a world may take, in all and without getting on. Times are seconds.
class QzWorldEntryBudgetV180 {
 public:
  void Begin(double now);
  void Observe(double now, std::string_view newPhase, float value);  // another phase or a higher value counts
  bool Expired(double now) const;
  void End() { active = false; }

  bool Active() const { return active; }
  const std::string& Phase() const { return phase; }

  // Whether the map places a decoration before the world is shown. A `compact` map keeps trees for later that
  // stand far from the player; lengths in metres.
  static bool InitialDecoration(bool compact, bool tree, float squaredDistance, float extent);

 private:
  double started = 0, lastProgress = 0;
  std::string phase = "unstarted";
  float progress = 0;
  bool active = false;
};
