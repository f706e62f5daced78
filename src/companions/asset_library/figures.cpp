/*
 * Loads figures and static models by content path and keeps them for all models to share. Find
 * reads a file, follows its link to another one if it has any, and otherwise has Load prepare it
 * with the matrices into its bones and its shapes. FindVisible and FindMotion add a check of what
 * the caller needs. Forgetting drops only the cache's share; a model goes on holding its own
 * figures.
 */
#include "companions/asset_library/figures.h"

#include <unordered_map>

#include "assets/model_files.h"
#include "companions/asset_library/library.h"
#include "engine/base/errors.h"

namespace {

constexpr int mostLinks = 8;  // one after the other

std::unordered_map<std::string, std::shared_ptr<const LoadedFigure>> figures;

// Models of buildings lie as the world does, which shows people mirrored.
FigurePart PartOf(const QzStaticPart& model) {
  constexpr Vec3 mirrored(-1, 1, 1);
  const Mesh& mesh = *model.mesh;
  FigurePart part{.indices = mesh.indices};
  for (size_t i = 0; i < mesh.positions.size(); ++i)
    part.vertices.push_back({mesh.positions[i] * mirrored, mesh.normals[i] * mirrored, mesh.uvs[i]});
  // Mirroring along one axis turns the triangles inside out, so each is wound the other way: 0 1 2
  // becomes 0 2 1.
  for (size_t i = 0; i < part.indices.size(); i += 3) std::swap(part.indices[i + 1], part.indices[i + 2]);
  part.ranges = {{0, static_cast<int>(part.indices.size()), model.texture}};
  return part;
}

Figure ReadModelFile(const std::string& path) {
  const std::string file = ReadContent(path);
  if (!path.ends_with(".qzs")) return ReadFigure(file);
  Figure figure;
  for (const QzStaticPart& part : ReadStaticModel(file)) figure.parts.push_back(PartOf(part));
  return figure;
}

std::vector<Mat4> IntoBones(const std::vector<FigureBone>& bones) {
  std::vector<Mat4> places;
  for (const FigureBone& bone : bones) {
    const Mat4 place = Transform(bone.position, bone.rotation, Vec3(1));
    places.push_back(bone.parent < 0 ? place : places[bone.parent] * place);
  }
  // Inverted only once all places are known, since each child is built on the uninverted place of
  // its parent.
  for (Mat4& place : places) place = glm::inverse(place);
  return places;
}

LoadedFigure Load(Figure figure) {
  // Gives a rigid figure one bone at the origin. Vertices hang on bone 0 with full weight by
  // default, so they need no case of their own.
  if (figure.bones.empty()) figure.bones.emplace_back();
  LoadedFigure loaded{.bones = std::move(figure.bones), .points = std::move(figure.points)};
  loaded.toBone = IntoBones(loaded.bones);
  for (FigurePart& part : figure.parts) loaded.shapes.emplace_back(std::move(part));
  loaded.seconds = figure.seconds;
  loaded.tracks = std::move(figure.tracks);
  return loaded;
}

std::shared_ptr<const LoadedFigure> Find(const std::string& path, int links) {
  if (auto known = figures.find(path); known != figures.end()) return known->second;
  // An entry is stored only after its link has been followed, so the cache can't end a circle of
  // links; this count does. Eight links pass, the ninth throws.
  if (links > mostLinks) throw FormatError(path + ": its links lead nowhere");
  Figure figure = ReadModelFile(path);
  // The right side is evaluated first, so a failure leaves no empty entry behind. Every path along
  // a chain of links ends up with the same figure.
  return figures[path] = figure.sameAs.empty() ? std::make_shared<const LoadedFigure>(Load(std::move(figure)))
                                               : Find(figure.sameAs, links + 1);
}

}  // namespace

std::shared_ptr<const LoadedFigure> FindFigure(const std::string& path) { return Find(path, 0); }

std::shared_ptr<const LoadedFigure> FindVisible(const std::string& path) {
  auto figure = FindFigure(path);
  if (figure->shapes.empty()) throw FormatError(path + ": holds nothing to be seen");
  return figure;
}

std::shared_ptr<const LoadedFigure> FindMotion(const std::string& path) {
  auto figure = FindFigure(path);
  // Looping divides by this length, so it must be above 0.
  if (figure->seconds <= 0) throw FormatError(path + ": holds no motion");
  return figure;
}

void ForgetFigures() { figures.clear(); }
