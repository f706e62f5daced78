#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/mesh.h"

// The models of buildings and trees: meshes that are ready to draw, with their bounds, and each one's
// texture.

struct QzStaticPart {
  std::string texture;  // content path
  std::unique_ptr<Mesh> mesh;
};
std::vector<QzStaticPart> ReadStaticModel(std::string_view file);

struct QzTreePart {
  int kind = 0;         // 0: trunk and branches; 2: leaves that always face the camera
  bool hidden = false;  // not to be drawn
  std::string texture;  // as the tree calls it
  std::unique_ptr<Mesh> mesh;
};
std::vector<QzTreePart> ReadTreeModel(std::string_view file);
