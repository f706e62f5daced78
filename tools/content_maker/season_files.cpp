#include "season_files.h"

#include <glm/gtc/constants.hpp>

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "catalogues.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "models/season_wings.h"
#include "mount_files.h"
#include "paint.h"
#include "people_paint.h"
#include "sleigh.h"
#include "tga.h"

namespace {

// ---- Wings of ice, in two halves

constexpr Vec3 pivot{0.045f, 0.06f, -0.13f};
constexpr IVec2 cells{8, 8};

// Between the veins one sees through them. `at`: from the back to the tip, and down.
float Outline(Vec2 at) {  // 1 inside
  const auto lobe = [&](Vec2 middle, Vec2 size, float turn) {
    const Vec2 d = at - middle;
    return Spotted({d.x * std::cos(turn) + d.y * std::sin(turn), d.y * std::cos(turn) - d.x * std::sin(turn)},
                   size, 0.035f);
  };
  return std::max(lobe({0.52f, 0.31f}, {0.50f, 0.24f}, -0.42f), lobe({0.36f, 0.70f}, {0.37f, 0.19f}, 0.62f));
}

Image IceWing() {
  return Paint(256, 256, [](Vec2 at) {
    const float inside = Outline(at), rim = inside * (1 - Outline((at - 0.5f) * 1.06f + 0.5f));
    const float angle = std::atan2(at.y - 0.47f, at.x + 0.02f), away = glm::length(at - Vec2(0, 0.47f));
    const float rays = std::pow(std::abs(std::cos(angle * 9)), 26.f);
    const float rings = std::pow(std::abs(std::cos(away * 21 + 1.6f * std::sin(angle * 9))), 30.f) * 0.7f;
    const float vein = std::clamp(std::max(rays, rings) + 1.4f * rim, 0.f, 1.f);
    const float glint = Noise(at.x * 30, at.y * 30, 121);
    const Color ice =
        Lerp({0.36f, 0.70f, 0.96f}, {0.80f, 0.62f, 0.98f}, Smooth(0.2f, 0.9f, away + 0.3f * (glint - 0.5f)));
    const Color shown = Lerp(ice, {0.97f, 0.99f, 1}, 0.85f * vein);
    return Color{shown.r, shown.g, shown.b,
                 inside * std::clamp(0.42f + 0.55f * vein + 0.2f * glint, 0.f, 1.f)};
  });
}

FigurePart Half(bool left, const std::string& texture) {
  FigurePart part;
  for (int row = 0; row <= cells.y; ++row)
    for (int column = 0; column <= cells.x; ++column) {
      const Vec2 at = Vec2(column, row) / Vec2(cells);
      const float back = 0.20f * at.x + 0.10f * std::sin(at.x * 3.1f) + 0.05f * at.y;
      Vec3 place = pivot + Vec3(1.05f * at.x, 0.72f - 1.35f * at.y, -back);
      Vec3 normal = Normalized(Vec3(0.35f, 0.1f, -1));
      if (left) place.x = -place.x, normal.x = -normal.x;
      part.vertices.push_back({place, normal, at});
    }
  for (int row = 0; row < cells.y; ++row)
    for (int column = 0; column < cells.x; ++column) {
      const auto a = static_cast<uint32_t>(row * (cells.x + 1) + column),
                 c = a + static_cast<uint32_t>(cells.x) + 1;
      for (const uint32_t corner : {a, a + 1, c, a + 1, c + 1, c}) part.indices.push_back(corner);
      if (left)
        std::swap(part.indices[part.indices.size() - 5], part.indices[part.indices.size() - 4]),
            std::swap(part.indices[part.indices.size() - 2], part.indices[part.indices.size() - 1]);
    }
  part.ranges = {{0, static_cast<int>(part.indices.size()), texture}};
  return part;
}

void MakeWings(const ContentFolder& assets) {
  const std::string texture = HashName(seasonWingTextures, 0, fileDigits, ".tga"),
                    model = HashName(seasonWingFolder, 0, fileDigits, ".gr2"), painted = "ice_wing.tga";
  assets.Write(texture, WriteTga(IceWing()));
  assets.Write(model, WriteFigure({.parts = {Half(false, painted), Half(true, painted)}, .seconds = 1}));
  std::string rows;
  for (int id = seasonWings.first; id <= seasonWings.last; ++id)
    for (int race = 0; race < characterRaces; ++race)
      rows += std::to_string(id) + '\t' + std::to_string(race) + '\t' + model + '\t' + painted + '=' +
              texture + '\n';
  assets.Write("ui/season259/wings.tsv", rows);

  QzSeasonWingRigs259 rigs{seasonSchema, {}};
  const auto inFile = [](Vec3 p) { return std::array{p.x, -p.z, p.y}; };
  for (int race = 0; race < characterRaces; ++race) {
    QzSeasonWingRig259& rig = rigs.rigs.emplace_back(QzSeasonWingRig259{.race = race});
    for (const Vec3 vector : {pivot * 100.f, pivot * Vec3(-100, 100, 100), Vec3(0, 1, 0), Vec3(0, 0, 1)})
      for (const float value : inFile(vector)) rig.values.push_back(value);
  }
  assets.Write("ui/season259/wing-rigs.json", WriteRecord(rigs));
}

// ---- Actors: only the sleigh can be met

std::string RootOf(int id) { return HashName(seasonActorFolder, id, rootDigits, "/"); }

void MakeActors(const ContentFolder& assets) {
  const std::string folder = RootOf(int{seasonSleigh});
  const Sleigh sleigh = HorseSleigh(folder);
  for (const Model& part : sleigh.painted) assets.Write(part.texture, WriteTga(part.picture));
  assets.Write(folder + "model.gr2", WriteFigure(sleigh.figure));
  const SleighMotions clips = SleighClips();
  assets.Write(folder + "wait.gr2", WriteFigure(clips.wait));
  assets.Write(folder + "run.gr2", WriteFigure(clips.run));
  for (const char* file : {"model.gr2", "wait.gr2", "run.gr2"})
    assets.Write(NewMountFolder(sled) + file, WriteFigure({.sameAs = folder + file}));

  QzSeasonActorDocument259 actors{seasonSchema, {}, {}};
  for (const IdRange& range : seasonActors259)
    for (int id = range.first; id <= range.last; ++id)
      actors.entries.push_back({.id = id, .root = RootOf(id), .weights = {100}, .run = true});
  assets.Write("ui/season259/actors.json", WriteRecord(actors));
}

}  // namespace

void MakeSeason(const ContentFolder& assets) {
  MakeWings(assets);
  MakeActors(assets);
  assets.Write("ui/season259/names.json", R"({"entries":[]})");
}
