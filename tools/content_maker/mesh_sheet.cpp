/*
 * Bakes an animated mesh into a file that holds every frame in full. For each part, DrawMesh lets
 * the caller's `draw` fill a fresh Sheet per frame, and the Sheet appends its corners to the
 * writer. BakeMesh stores the result under the hash of its bytes and describes how it is shown.
 * The number of parts in the file and of elements in the description must agree.
 */
#include "mesh_sheet.h"

#include <algorithm>

#include "container_writer.h"
#include "engine/device/hash.h"
#include "noise.h"

// The only place that adds corners, so both lists stay equally long. Three in a row make a
// triangle; nothing is shared between triangles.
void Sheet::Corner(Vec3 position, Vec2 uv) {
  positions.push_back(position);
  uvs.push_back(uv);
}

void Sheet::Piece(int picture, Vec3 middle, Vec3 across, Vec3 up) {
  for (Vec2 corner : {Vec2{-1, -1}, Vec2{-1, 1}, Vec2{1, 1}, Vec2{-1, -1}, Vec2{1, 1}, Vec2{1, -1}}) {
    // For picture 1 of 4 this gives u from 0.2525 to 0.4975 instead of 0.25 to 0.5.
    const float inside = 0.5f + 0.49f * corner.x;  // clear of the neighbours
    Corner(middle + across * corner.x + up * corner.y,
           {(static_cast<float>(picture) + inside) * width, 0.5f - 0.49f * corner.y});
  }
}

void Sheet::Band(std::span<const Vec3> upper, std::span<const Vec3> lower, Vec2 part) {
  // With fewer than two places the loop below never runs, so this is not used as a divisor then.
  // With five places and the whole picture, u goes 0, 0.25, 0.5, 0.75, 1.
  const auto last = static_cast<float>(upper.size() - 1);
  for (size_t i = 0; i + 1 < upper.size(); ++i) {
    const auto corner = [&](size_t at, bool below) {
      const float along = glm::mix(part.x, part.y, static_cast<float>(at) / last);
      Corner(below ? lower[at] : upper[at], {along, below ? 0.99f : 0.01f});
    };
    for (const auto& [at, below] :
         {std::pair(i, true), {i, false}, {i + 1, false}, {i, true}, {i + 1, false}, {i + 1, true}})
      corner(at, below);
  }
}

void Sheet::Write(ContainerWriter& writer) const {
  writer.Float(visible);
  writer.Int(static_cast<uint32_t>(positions.size()));
  for (size_t i = 0; i < positions.size(); ++i) {
    writer.Position(positions[i]);
    writer.Float(uvs[i].x);
    writer.Float(uvs[i].y);
  }
}

// What is left of a picture in its densest places.
static Image CoreOf(Image picture) {
  for (Color32& pixel : picture.pixels) {
    const float opaque = static_cast<float>(pixel.a) / 255;
    pixel.a = static_cast<uint8_t>(255 * Smooth(0.45f, 0.95f, opaque));
  }
  return picture;
}

MeshFile DrawMesh(const ContentFolder& assets, const MeshLook& look, const DrawSheet& draw) {
  std::vector<Image> parts{look.picture};
  if (look.core) parts.push_back(CoreOf(look.picture));
  ContainerWriter writer;
  writer.Int(static_cast<uint32_t>(parts.size()));
  writer.Int(static_cast<uint32_t>(look.frames));
  int triangles = 0;
  for (const Image& picture : parts) {
    writer.Int(1);  // texture
    writer.Name(WriteEffectPicture(assets, picture));
    for (int frame = 0; frame < look.frames; ++frame) {
      // A new sheet for each frame starts without corners and with `visible` at 1, so `draw` need
      // not undo the frame before.
      Sheet sheet(look.pictures);
      // The time starts at 0 and stops one step short of 1: the last of 256 frames gets 255/256,
      // and the next round begins at 0.
      draw(sheet, static_cast<float>(frame) / static_cast<float>(look.frames));
      sheet.Write(writer);
      triangles = std::max(triangles, sheet.Triangles());
    }
  }
  // The core is drawn with the same `draw`, so the fullest frame counts once for each part.
  return {writer.File("QZIMSH1"), triangles * static_cast<int>(parts.size())};
}

EffectMeshes::Made BakeMesh(const ContentFolder& assets, std::string_view folder, const MeshLook& look,
                            float seconds, const DrawSheet& draw) {
  const auto [file, triangles] = DrawMesh(assets, look, draw);
  QzItemFxElement element;
  element.src = 5;
  element.dest = look.dest;
  element.billboard267 = look.billboard;
  element.color = look.tint;
  QzItemFxMeshSpec spec;
  // Equal meshes get the same name and so share one file.
  spec.file = std::string(folder) + "meshes/" + Sha256(file) + ".qzm";
  spec.frameDelay = seconds / static_cast<float>(look.frames);
  spec.loop = true;
  // One element for each part that DrawMesh wrote: the picture, and its core if there is one.
  spec.elements.assign(look.core ? 2 : 1, element);
  assets.Write(spec.file, file);
  return {{spec}, triangles};
}
