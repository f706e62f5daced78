#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

// An animated effect mesh: a few parts whose triangles were written down picture by picture.
struct QzEffectMesh {
  struct Frame {
    float visible = 0;           // how opaque it is; 0 or less: not there
    std::vector<Vec3> vertices;  // m; three are a triangle
    std::vector<Vec2> uv;
    Bounds bounds;
  };
  struct Part {
    std::vector<std::string> textures;  // content paths
    std::vector<Frame> frames;
  };
  int frames = 0;  // of each part
  std::vector<Part> parts;
};

QzEffectMesh ReadEffectMesh(std::string_view file);

// Whether an effect mesh or a texture of one may lie at this content path.
bool EffectPathSafe(std::string_view path);
