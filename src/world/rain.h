#pragma once
#include <memory>

#include "engine/base/handle.h"
#include "engine/base/math.h"

class Material;
class Mesh;
class Node;
class QzMorvGame;

// Drops in the air around the camera. They are there only while it rains, and fall by themselves.
class Rain {
 public:
  explicit Rain(QzMorvGame& game);
  ~Rain();

  void Fall(Vec3 eye, int drops);  // each frame

 private:
  void Make();

  QzMorvGame& game;
  std::unique_ptr<Mesh> mesh;
  std::unique_ptr<Material> material;
  Handle<Node> node;  // none: it hasn't rained yet
};
