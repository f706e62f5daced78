/*
 * Reads an effect's mesh, in which each part has its own textures and a full set of vertices for
 * every frame. For each part the textures come first, then its frames. One running total of
 * vertices goes through all calls of ReadFrame, so that the limit holds for the whole file. A
 * texture path that EffectPathSafe refuses ends the reading.
 */
#include "assets/effect_mesh_file.h"

#include <algorithm>

#include "assets/asset_reader.h"
#include "assets/content_path.h"
#include "assets/fixed_effects.h"

namespace {

constexpr int mostParts = 64, mostFrames = 256, mostTextures = 64;
constexpr int mostVertices = 750'000, mostVerticesOfFile = 1'000'000;
constexpr float mostVisible = 1.001f;

bool IsHashedEffect(std::string_view path) {
  for (std::string_view folder : {worldEffectFolder, bankFolders[0]})
    if (IsHashed(path, std::string(folder) + "meshes/", fileDigits, {".qzm"}) ||
        IsHashed(path, std::string(folder) + "textures/", fileDigits, {".dds", ".tga"}))
      return true;
  return false;
}

QzEffectMesh::Frame ReadFrame(QzAssetReader& reader, int& vertices) {
  const auto refuse = [] { throw InvalidDataError("Hibás eredeti effektfelület."); };
  QzEffectMesh::Frame frame{.visible = reader.Float()};
  const int count = reader.Int();
  // Float has already refused NaN, which would slip through these comparisons. Three vertices are
  // a triangle, so 7 is as wrong as 2.
  if (frame.visible < 0 || frame.visible > mostVisible || count < 3 || count > mostVertices || count % 3 != 0)
    refuse();
  // Can't overflow, since at most 1,000,000 + 750,000 are added up. Two frames of 600,000 pass one
  // by one, but the second breaks the file's limit.
  vertices += count;
  if (vertices > mostVerticesOfFile) refuse();
  frame.vertices.reserve(count);
  frame.uv.reserve(count);
  for (int i = 0; i < count; ++i) {
    frame.vertices.push_back(reader.Position());
    frame.uv.push_back(reader.Pair());
    // The bounds start at the first vertex, or they would also take in wherever an untouched
    // centre lies.
    if (i == 0) frame.bounds.center = frame.vertices[0];
    frame.bounds.Include(frame.vertices.back());
  }
  return frame;
}

}  // namespace

bool EffectPathSafe(std::string_view path) {
  // These names need no search for "..": between folder and ending there are only hexadecimal
  // digits.
  if (IsHashedEffect(path)) return true;
  constexpr const char* folders[] = {"casts-v113/", "items/",        "items-v110/",       "items-v259/",
                                     "items-v020/", "shining-v056/", "projectiles-v068/", "buffs-v090/"};
  // IsInFolder looks only for the beginning and for "..", so drive letters and backslashes are
  // refused here.
  return path.find_first_of(":\\") == path.npos && std::ranges::any_of(folders, [&](const char* folder) {
           return IsInFolder(path, std::string("skills/effects/") + folder);
         });
}

QzEffectMesh ReadEffectMesh(std::string_view file) {
  QzAssetReader reader(file, "QZIMSH1");
  const int parts = reader.Int();
  QzEffectMesh mesh{.frames = reader.Int()};
  if (parts < 1 || parts > mostParts || mesh.frames < 1 || mesh.frames > mostFrames)
    throw InvalidDataError("Túl nagy eredeti effektmodell.");
  int vertices = 0;
  for (int i = 0; i < parts; ++i) {
    QzEffectMesh::Part& part = mesh.parts.emplace_back();
    const int textures = reader.Int();
    if (textures < 1 || textures > mostTextures) throw InvalidDataError("Hibás effekttextúraszám.");
    for (int texture = 0; texture < textures; ++texture)
      if (!EffectPathSafe(part.textures.emplace_back(reader.Name())))
        throw InvalidDataError("Hibás effekttextúra.");
    // Every part has the same number of frames, so one frame index fits them all.
    for (int frame = 0; frame < mesh.frames; ++frame) part.frames.push_back(ReadFrame(reader, vertices));
  }
  return mesh;
}
