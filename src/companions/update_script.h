#pragma once
#include <vector>

#include "engine/modules/local_module.h"
#include "session/update_snapshot.h"

class Clock;

// Stands in for the phone's update module and says what a script tells it to.
class UpdateScript : public LocalModule {
 public:
  struct Step {
    QzUpdateSnapshot says;
    double seconds = 0;  // `completed` grows to `total` meanwhile; the last step lasts for ever
  };

  UpdateScript(const Clock& clock, std::vector<Step> steps);
  void Play(std::vector<Step> newSteps);  // from now on

 private:
  QzUpdateSnapshot Now() const;

  const Clock& clock;
  std::vector<Step> steps;
  double started = 0;
};
