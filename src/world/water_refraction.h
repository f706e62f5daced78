#pragma once
#include <memory>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

class Camera;
class CommandBuffer;

// On the world's camera: keeps a picture of all solid things while water is drawn, so that one sees through
// it. Only while there is water in view.
class QzUltraRefractionV142 : public Component {
 public:
  QzUltraRefractionV142();
  ~QzUltraRefractionV142() override;

  void Configure(bool active);

  int CaptureRequests = 0, Rebuilds = 0;
  bool Attached() const { return attached; }
  IVec2 Size() const { return attached ? size : IVec2(0); }  // pixels

  void BeforeCull(Camera& camera) override;
  void OnDisable() override { Release(); }
  void OnDestroy() override { Release(); }

 private:
  bool SeesWater(const Camera& camera) const;
  void Record(IVec2 newSize, bool newHalfFloat);
  void Detach();
  void Release();

  Handle<Camera> owner;
  std::unique_ptr<CommandBuffer> before, after;  // the transparent things
  bool requested = false, attached = false;
  IVec2 size{0};
  bool halfFloat = false;
};
