#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/scene/component.h"
#include "session/new_events.h"

class Camera;
class QzMorvSessionBridge;
struct QzActorMotionSnapshot;
struct QzActorSnapshot;
struct QzWorldSnapshot;

// Moves a model in the preview. Such a component belongs to the model that is copied.
class QzPreviewAnimator : public Component {
 public:
  virtual void SetMoving(bool moves) = 0;
  virtual void Attack() = 0;
};

struct QzRaceModel {
  int race = 0;
  Handle<Node> model;
};

// Shows whom the server tells of as plain figures, without a map and without the game: for those who work on
// its documents. The client makes none.
//
//   auto& preview = scene.AddNode("preview").Add<QzMorvSnapshotPreview>();
//   preview.session = bridge;  // or preview.Apply(document)
class QzMorvSnapshotPreview : public Component {
 public:
  std::string snapshotFixture;            // a document to begin with
  Handle<QzMorvSessionBridge> session;    // whose documents are shown
  std::vector<QzRaceModel> playerModels;  // without a model somebody is a block
  Handle<Node> monsterModel, npcModel, kelvorModel;
  Handle<Camera> view;  // names are read from there; none: they aren't shown
  float unitsPerKelvorUnit = 0.01f;
  float interpolationSeconds = 0.12f;
  bool showNameplates = true;

  bool Apply(const std::string& document);  // false: it was refused, and nothing has changed

  void Start() override;
  void Update() override;
  void OnGui() override;
  void OnDestroy() override { Clear(); }

 private:
  struct Shown {
    Handle<Node> node;
    Handle<QzPreviewAnimator> animator;
    Vec3 destination{0};
    std::string label;
    Color color;
  };

  bool Show(const QzWorldSnapshot& world);
  void Show(const QzActorSnapshot& actor, int level, const QzWorldSnapshot& world);
  Shown Make(const QzActorSnapshot& actor, bool player);
  Node* ModelOf(const QzActorSnapshot& actor, bool player) const;
  void Move(const std::vector<QzActorMotionSnapshot>& events);
  void Clear();

  std::map<int64_t, Shown> visible;
  Vec2 origin{0};  // cm; the server's place that lies in the middle
  bool originReady = false;
  int64_t epoch = -1;
  std::shared_ptr<const QzWorldSnapshot> seen;  // the session's document
  NewEvents motions;
  std::unique_ptr<Mesh> cube = CubeMesh(), body = SphereMesh();
  std::vector<std::unique_ptr<Material>> materials;
};
