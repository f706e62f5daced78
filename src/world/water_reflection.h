#pragma once
#include <memory>
#include <optional>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

class Camera;
class Material;
class RenderTexture;

// On the world's camera: shows the world mirrored in the nearest water that is seen, for the water's shader.
// A second camera draws it a few times a second, into a small picture.
class QzPlanarWaterReflection : public Component {
 public:
  QzPlanarWaterReflection();
  ~QzPlanarWaterReflection() override;

  // `sky` behind it all; none: the camera's background.
  void Configure(bool worldActive, int quality, Material* sky);

  int RenderCount = 0;
  int Resolution() const;  // pixels of each side; 0: there is no picture
  bool Ready() const { return valid; }

  void BeforeCull(Camera& camera) override;
  void OnDisable() override { Forget(); }
  void OnDestroy() override;

 private:
  void Forget();   // until the next picture
  bool Prepare();  // false: the phone can't make a picture of it
  void Draw(float height);
  void Tell() const;

  Handle<Camera> owner, mirror;
  std::unique_ptr<RenderTexture> target;
  Handle<Material> sky;
  bool active = false;
  int tier = 0;
  bool valid = false;  // the picture shows what is seen
  double due = 0;      // s; the next one
  float plane = 0;     // m; height of the water in it
  Mat4 worldToPicture{1};
};
