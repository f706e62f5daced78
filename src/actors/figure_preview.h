#pragma once
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>

#include "actors/studio_subject.h"
#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/render/light.h"

class Camera;
class Material;
class Node;
class QzMorvGame;
class QzMorvOriginalModel;
class QzOrbit258;
class RenderTexture;
struct Actor;
struct QzActorSnapshot;

// What a figure in a panel is seen in.
struct PreviewStudio {
  struct Lamp {
    Vec3 turned;  // degrees
    Color color;
    float intensity;
  };
  Lamp key, fill;
  Color ground{0, 0, 0, 0};
  float sharpest = 2;  // pixels for each unit of the canvas
  // The key light comes from behind, so it is this that lets skin look alive. Any brighter, white fur would
  // lose its shape.
  Ambient around{{0.62f, 0.59f, 0.55f}, {0.75f, 0.68f, 0.61f}, {0.47f, 0.41f, 0.36f}};
};
inline constexpr PreviewStudio entryStudio{{{30, -32, 0}, {1, 0.91f, 0.78f}, 1.15f},
                                           {{12, 150, 0}, {0.66f, 0.8f, 1}, 0.7f}};
inline constexpr PreviewStudio tryOnStudio{
    .key = entryStudio.key, .fill = entryStudio.fill, .sharpest = std::numeric_limits<float>::infinity()};

// A figure in a panel, which nobody meets in the world: it stands far below, with lights and a camera of its
// own.
//
//   FigurePreview preview{game, previewLayer, "Qz karakterelőnézet"};
//   preview.Show(who, true);
//   preview.Draw(area, 1, true);  // in each interface pass
class FigurePreview {
 public:
  // Others on the same layer would be seen beside it.
  FigurePreview(QzMorvGame& game, int layer, std::string title, const PreviewStudio& light = entryStudio);
  ~FigurePreview();

  // In place of the former one. Throws what keeps the new one from being shown whole; there is none then.
  void Show(const QzActorSnapshot& who, bool own);
  void Release();
  bool Ready() const;  // it can be seen; false also once it couldn't be drawn

  float angle = 0;   // degrees that the figure is turned by; it stays when another one comes
  double pause = 0;  // s between two pictures; 0: there is one in each frame

  void Turn(float degrees);                              // which is seen at once
  void Draw(const Rect& area, float zoom, bool podium);  // from the front; see QzEntryPreviewFraming
  void Draw(const Rect& area, const QzOrbit258& orbit);  // from all sides
  // As `aim` places the camera, which it does once for each figure, by what is seen of it.
  void Draw(const Rect& area, const std::function<void(Camera& camera, const Bounds& figure)>& aim);

 private:
  void EntryPreviewSetup();
  void EntryPreviewLight(const std::string& name, const PreviewStudio::Lamp& lamp);
  void StablePreviewFit225(float zoom, bool podium);
  bool EnsureTarget(const Rect& area);
  void PreviewPoseV194();
  void Picture(const Rect& area, const std::function<void()>& aim);  // of the camera

  QzMorvGame& game;
  const int layer;
  const std::string title;
  const PreviewStudio light;

  Handle<Node> studio;  // with all that follows; none: nobody is shown
  std::unique_ptr<Actor> actor;
  Handle<Node> figure;  // the actor's, and its model
  Handle<QzMorvOriginalModel> model;
  Handle<Camera> camera;
  std::unique_ptr<RenderTexture> texture;
  std::unique_ptr<Material> look;  // of the texture in the panel
  double nextPicture = 0;          // s
  bool character = false;          // on foot
  bool aimed = false;
  std::optional<Bounds> frozen;         // what the camera is placed by, once it has been
  std::optional<QzSubject258> subject;  // the same, from all sides
};
