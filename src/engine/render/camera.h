#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/render/material.h"
#include "engine/render/texture.h"
#include "engine/scene/component.h"

class CommandBuffer;

enum class ClearMode { Sky, Color, DepthOnly };
enum class CameraEvent { BeforeForwardAlpha, AfterForwardAlpha };

struct CameraSettings {
  ClearMode clear = ClearMode::Sky;
  Color background{0, 0, 0, 0};  // as a person picks it (sRGB)
  Handle<Material> sky;          // of ClearMode::Sky; none: the scene's sky
  uint32_t layers = ~0u;         // which layers it sees
  int order = 0;
  Handle<RenderTexture> target;  // none: the screen
  Rect viewport{0, 0, 1, 1};     // part of the target, from the bottom left
  bool orthographic = false;
  float halfHeight = 5;                   // m, of an orthographic camera
  float fieldOfView = 60;                 // degrees, from bottom to top
  float nearest = 0.3f, farthest = 1000;  // m
  std::optional<float> aspect;            // none: the target's
  bool wantsDepth = false;                // shaders can read `_CameraDepthTexture`
  bool allowsHdr = true, allowsSamples = true;
  bool castsShadows = true;  // false: draws without shadows

  std::optional<Mat4> viewOverride;        // world to camera
  std::optional<Mat4> projectionOverride;  // camera to clip
};

// An eye in the scene. Enabled cameras draw once a frame, in rising order; a disabled one
// draws when Render is called, also in the middle of the interface's repaint.
//
// Camera space looks along -z, and the clip range is -1..1 on all axes. Screen points are pixels
// from the bottom left; a viewport point is 0..1 across and up, with the depth in metres as z.
class Camera : public Component, public CameraSettings {
 public:
  void Render();  // now
  void CopySettings(const CameraSettings& other) { static_cast<CameraSettings&>(*this) = other; }

  IVec2 PixelSize() const;
  Rect PixelRect() const;  // in the target, from the bottom left
  Mat4 View() const;
  Vec3 ScreenRight() const;  // the way to the right of its picture, also when that is mirrored
  Mat4 Projection() const;
  // The projection with its near plane moved onto another one, to cut off what lies behind a mirror.
  Mat4 ObliqueProjection(const Plane& nearPlaneInCameraSpace) const;
  std::array<Plane, 6> FrustumPlanes() const;  // normals point inwards

  Vec3 WorldToViewport(Vec3 point) const;
  Vec3 WorldToScreen(Vec3 point) const;  // z: depth in m, 0 or less behind the camera
  Ray ViewportToRay(Vec2 point) const;   // from the near plane

  void AddCommands(CameraEvent when, CommandBuffer& commands);
  void RemoveCommands(CameraEvent when, const CommandBuffer& commands);
  std::vector<const CommandBuffer*> Commands(CameraEvent when) const;

 protected:
  void Added() override;

 private:
  std::array<std::vector<Handle<CommandBuffer>>, 2> commandsAt;
};

std::array<Plane, 6> FrustumPlanesOf(const Mat4& worldToClip);       // normals point inwards
bool IsInside(std::span<const Plane> planes, const Bounds& bounds);  // wholly or in part
