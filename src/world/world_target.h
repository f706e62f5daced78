#pragma once
#include <memory>

#include "engine/scene/component.h"

class Camera;
class RenderTexture;

// How finely the world is drawn, as part of the screen's own resolution.
struct QzWorldResolutionPolicy {
  static float Scale(int tier);
  static int Dimension(int pixels, float scale);  // an even number of pixels
};

// On the world's camera: draws the world with fewer pixels than the screen has, and shows it behind the
// interface, which stays sharp.
class QzMobileWorldTarget : public Component {
 public:
  QzMobileWorldTarget();
  ~QzMobileWorldTarget() override;

  // `workload`: the share of its work that the phone can bear now.
  void Configure(int tier, bool playing, float workload);

  float Scale = 1;  // that holds now
  bool Active() const { return target != nullptr; }
  int Width() const;  // in pixels, of the target or else of the screen
  int Height() const;

  void OnGui() override;
  void OnDisable() override { Release(); }

 private:
  void Draw(int width, int height);
  void Release();

  Handle<Camera> owner;
  std::unique_ptr<RenderTexture> target;  // none: the world goes straight to the screen
};
