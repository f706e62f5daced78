#pragma once
#include <memory>
#include <unordered_map>

#include "development/trial_show.h"
#include "engine/base/handle.h"

class Camera;
class Material;
class Mesh;
class QzMorvGame;
class RenderTexture;
class Texture;

// Draws Uriel's table into a panel. It takes a new picture only when something has moved.
class QzTrialStageView {
 public:
  explicit QzTrialStageView(QzMorvGame& game);
  ~QzTrialStageView();

  void Draw(const Rect& area, const TrialTable& table);  // in each interface pass
  void DrawNumbers(const Rect& area) const;              // on the wheel's fields

 private:
  struct Props;
  void Put(Mesh& mesh, Material& look, const Mat4& place);
  void PutOnTable();
  void PutRiddle();
  void PutWheel();
  void PutDie();
  void PutCups();
  void PutCards();
  Material& FaceOf(int64_t vnum);

  QzMorvGame& game;
  Handle<Camera> camera;
  std::unique_ptr<RenderTexture> texture;
  std::unique_ptr<Props> props;
  std::unordered_map<int64_t, std::unique_ptr<Material>> faces;  // of cards, by what they show
  TrialTable drawn{.step = -1};
};
