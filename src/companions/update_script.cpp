/*
 * Answers the update module's calls from a list of timed steps. Play sets the list and the moment
 * it counts from, "begin" moves that moment to now, and each "snapshot" works out from the clock
 * alone which step is on.
 */
#include "companions/update_script.h"

#include "engine/base/clock.h"
#include "engine/json/record.h"

UpdateScript::UpdateScript(const Clock& clock, std::vector<Step> steps) : clock(clock) {
  Play(std::move(steps));
  On("begin", [this](PhoneObject) { started = this->clock.Now(); });
  On("snapshot", [this] { return WriteRecord(Now()); });
  On("activeRoot", [] { return std::string(); });  // nothing is downloaded
  On("refreshAccess248", [](PhoneObject) {});
  On("installAutomatic", [](PhoneObject) {});
  On("install", [](PhoneObject) {});
  On("takeReused250", [] { return false; });
  On("phase250", [] { return std::string("idle"); });
  On("probe250", [](PhoneObject) { return false; });
}

void UpdateScript::Play(std::vector<Step> newSteps) {
  steps = std::move(newSteps);
  started = clock.Now();
}

QzUpdateSnapshot UpdateScript::Now() const {
  double passed = clock.Now() - started;
  auto step = steps.begin();
  // The list must hold at least one step. With steps of 2 s and 3 s, 2.5 s gives the second one
  // with 0.5 s passed.
  for (; step + 1 != steps.end() && passed >= step->seconds; ++step) passed -= step->seconds;
  QzUpdateSnapshot says = step->says;
  // A step of 0 seconds keeps its own numbers, as there is nothing to divide by.
  if (step->seconds > 0) {
    auto total = static_cast<double>(says.total);
    says.completed = static_cast<int64_t>(total * std::min(passed / step->seconds, 1.0));
    says.bytesPerSecond = static_cast<int64_t>(total / step->seconds);
  }
  return says;
}
