#include "arrow_mesh.h"

#include "assets/fixed_effects.h"
#include "mesh_sheet.h"
#include "paint.h"

namespace {

// From the feathers to the tip, which is where the arrow is, m.
constexpr struct {
  float along, half;
} outline[] = {{-1.02f, 0.045f}, {-0.90f, 0.070f}, {-0.70f, 0.014f},
               {-0.17f, 0.014f}, {-0.16f, 0.045f}, {0, 0}};

// One colour for each stretch; they show darker than they are here, since the arrow covers with its own
// light.
constexpr Color stretches[]{{0.98f, 0.93f, 0.86f},
                            {0.98f, 0.45f, 0.36f},
                            {0.88f, 0.72f, 0.55f},
                            {0.6f, 0.55f, 0.5f},
                            {0.92f, 0.94f, 0.98f}};

}  // namespace

void MakeArrowMesh(const ContentFolder& assets) {
  constexpr int each = 8, count = std::size(stretches);
  const Image colors =
      Draw(each * count, each, [](Vec2 pixel) { return stretches[static_cast<int>(pixel.x) / each]; });
  const MeshFile arrow = DrawMesh(assets, {.picture = colors, .frames = 1}, [](Sheet& sheet, float) {
    for (Vec3 side : {Vec3(1, 0, 0), Vec3(0, 1, 0)}) {
      std::vector<Vec3> upper, lower;
      for (const auto& [along, half] : outline) {
        upper.push_back(Vec3(0, 0, along) + half * side);
        lower.push_back(Vec3(0, 0, along) - half * side);
      }
      sheet.Band(upper, lower);
    }
  });
  assets.Write(std::string(arrowMesh), arrow.bytes);
}
