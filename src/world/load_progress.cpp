/*
 * Maps the steps of the loading phases onto one figure that doesn't fall, each phase having its
 * own stretch of it. Complete and Fail set names that aren't in the table, so later reports are
 * ignored, and whichever of the two comes first stays.
 */
#include "world/load_progress.h"

#include <algorithm>

namespace {

constexpr struct {
  std::string_view name;
  float from, to;
} phases[] = {{"metadata", 0, 0.1f}, {"terrain", 0.1f, 0.7f}, {"decorations", 0.7f, 0.98f}};

auto Find(std::string_view name) {
  return std::ranges::find(phases, name, [](const auto& phase) { return phase.name; });
}

}  // namespace

void QzWorldLoadProgress::Report(std::string_view newPhase, int done, int total) {
  const auto phase = Find(newPhase), present = Find(Phase);
  // Compares places in the table, so its rows must stay in loading order.
  if (phase == std::end(phases) || present == std::end(phases) || phase < present) return;
  const float part =
      total > 0 ? static_cast<float>(std::clamp(done, 0, total)) / static_cast<float>(total) : 0;
  // Terrain with 3 of 9 done gives 0.1 + 1/3 * 0.6 = 0.3.
  Value = std::max(Value, phase->from + part * (phase->to - phase->from));
  Phase = newPhase;
}

void QzWorldLoadProgress::Complete() {
  if (Phase == "failed") return;
  Value = 1;
  Phase = "ready";
}

void QzWorldLoadProgress::Fail() {
  if (Phase != "ready") Phase = "failed";
}
