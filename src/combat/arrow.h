#pragma once
#include <functional>
#include <memory>

#include "engine/base/math.h"
#include "engine/scene/component.h"

class Material;
class QzMorvNativeAssets;
struct Actor;

// An arrow on its way, with a faint streak behind it. Its node goes when the flight ends.
class QzMorvArrow : public Component {
 public:
  explicit QzMorvArrow(QzMorvNativeAssets& assets);
  ~QzMorvArrow() override;

  Vec3 destination{0};
  float range = 25;  // m that it flies at most
  // Whom it follows; once that is nobody any more, the arrow vanishes. None: it flies to a place.
  std::function<const Actor*()> victim;
  std::function<void(const Actor& victim, Vec3 point)> arrivedV170;

  void Initialize(float aged);  // s since the shot
  void Update() override;

 private:
  void Advance(float seconds);
  void Finish();

  QzMorvNativeAssets& assets;
  std::unique_ptr<Material> streak;
  float travelled = 0, age = 0;  // m and s
  bool finished = false;
};
