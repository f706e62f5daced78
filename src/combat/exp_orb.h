#pragma once
#include <functional>
#include <optional>

#include "combat/exp_flight.h"
#include "combat/exp_trace.h"
#include "engine/scene/component.h"

// Experience on its way to the victor. Its node goes when the flight ends; `arrived` then tells where.
class QzMorvGather222 : public Component {
 public:
  std::function<Vec3()> target;  // where the victor is
  std::function<void(Vec3)> arrived;

  // Starts where the node is, `age` seconds ago. False: it is over already.
  bool Initialize(const QzExpSpec222& spec, float age, uint32_t seed);
  void Update() override;
  void LateUpdate() override;

 private:
  void Advance(float seconds);
  bool Flies() const { return !flight->Arrived && !flight->Expired; }

  std::optional<QzGatherFlight222> flight;
  std::optional<QzExpTrace232> tail;
  Vec3 origin{0};
  float pending = 0;  // s that passed since its last step
};
