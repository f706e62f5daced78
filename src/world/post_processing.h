#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/render/material.h"
#include "engine/scene/component.h"
#include "world/frame_statistics.h"
#include "world/graphics_profile.h"
#include "world/ultra_presentation.h"

class Camera;
class Graphics;

struct QzPlayabilityPolicy {
  static constexpr float usualBrightness = 0.4f;
  static float Exposure(float brightness);  // how many times as light the world shows
};

// On the world's camera: works over each picture of the world on its way to the screen.
class QzMorvGraphics : public Component {
 public:
  int Look = 0;                                              // 0 realistic, 1 cinematic, 2 vivid
  float Readability = QzPlayabilityPolicy::usualBrightness;  // the player's brightness
  bool WorldActive = false;  // the world is played; else its picture stays as it is
  std::string WorldMapName;
  float FocusHeight = 0;  // m; where the player stands
  FrameStatistics statistics;
  // Sees each picture of the world once it has been drawn, and the pass that finishes it; none: it shows as
  // it is.
  std::function<void(RenderTexture& source, Material* finish, int pass)> Presented;

  const QzGraphicsProfile& Configure(int tier);
  const QzGraphicsProfile& Profile() const { return profile; }
  std::string Effects() const { return composite ? profile.Effects() : "—"; }  // for the player

  // What the last picture took.
  struct Work {
    int buffers = 0;
    IVec2 occlusion{0}, shafts{0};  // pixels; 0: none
    float shaftStrength = 0;
    bool radialShafts = false;
  };
  const Work& LastWork() const { return work; }

  void Update() override;
  void OnImage(RenderTexture& source, RenderTexture* target) override;

 private:
  class Buffers;
  void Present(RenderTexture& source, RenderTexture* target, Material* finish = nullptr, int pass = 0);
  void SetLook();
  void SetAir(const Camera& camera);
  void AddBloom(RenderTexture& source, Buffers& buffers);
  void AddOcclusion(RenderTexture& source, Buffers& buffers);
  void AddShafts(RenderTexture& source, const Camera& camera, Buffers& buffers);

  std::unique_ptr<Material> composite;
  std::optional<QzUltraPresentationV130> ultra;
  QzGraphicsProfile profile;
  Work work;
};
