#pragma once
#include <array>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "effect_meshes.h"

class ContainerWriter;

// One picture of an animated mesh, made of flat pieces.
class Sheet {
 public:
  explicit Sheet(int pictures) : width(1 / static_cast<float>(pictures)) {}

  float visible = 1;

  // With a picture on it. `across` and `up` lead from the middle to the edges.
  void Piece(int picture, Vec3 middle, Vec3 across, Vec3 up);
  // Between two edges with as many places. The picture lies along it; `part` of it, from 0 to 1.
  void Band(std::span<const Vec3> upper, std::span<const Vec3> lower, Vec2 part = {0, 1});

  void Write(ContainerWriter& writer) const;
  int Triangles() const { return static_cast<int>(positions.size() / 3); }

 private:
  void Corner(Vec3 position, Vec2 uv);

  float width;
  std::vector<Vec3> positions;
  std::vector<Vec2> uvs;
};

inline constexpr int mostFrames = 256;         // that a file may hold
inline constexpr int facing = 1, upright = 2;  // towards the camera; the same without leaning

struct MeshLook {
  Image picture;
  int pictures = 1;         // side by side in it
  bool core = false;        // what is densest in it lies on top once more, as a part of its own
  int frames = mostFrames;  // in a round
  int dest = covers;
  int billboard = 0;
  QzFxColor tint{1, 1, 1, 1};
};

// `draw` gets the time as a part of the whole round. What goes on for ever must end as it begins.
using DrawSheet = std::function<void(Sheet&, float)>;
struct MeshFile {
  std::string bytes;
  int triangles;  // in the fullest picture
};
MeshFile DrawMesh(const ContentFolder& assets, const MeshLook& look, const DrawSheet& draw);
// Writes it into `folder`, and gives how it is shown.
EffectMeshes::Made BakeMesh(const ContentFolder& assets, std::string_view folder, const MeshLook& look,
                            float seconds, const DrawSheet& draw);
