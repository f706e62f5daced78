#pragma once
#include <functional>
#include <string>
#include <vector>

#include "companions/asset_library/figure_file.h"

// The bones of a figure that is being made. At rest none of them is turned, but for those that hold weapons.
class Skeleton {
 public:
  int Add(const std::string& name, int parent, Vec3 place,
          Quat rotation = noRotation);      // `place`: of the figure
  int Find(const std::string& name) const;  // throws when there is none
  Vec3 At(int bone) const { return places[static_cast<size_t>(bone)]; }
  const std::vector<FigureBone>& Bones() const { return bones; }

 private:
  std::vector<FigureBone> bones;
  std::vector<Vec3> places;
};

struct BoneWeight {
  int bone;
  float weight;
};
using Binding = std::function<std::vector<BoneWeight>(Vec3 place)>;

// Binds to bones that follow each other, such as those of an arm. `bend`: m around a joint that both move.
Binding Along(const Skeleton& skeleton, std::vector<int> chain, float bend);
// By what follows "Bip01 " in their names.
Binding Along(const Skeleton& skeleton, std::initializer_list<const char*> chain, float bend);
Binding Fixed(int bone);
