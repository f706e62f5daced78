#include "season_files.h"

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "attire_pictures.h"
#include "catalogues.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "models/season_wings.h"
#include "mount_files.h"
#include "people_files.h"
#include "sleigh.h"
#include "tga.h"

namespace {

// ---- Wings of ice, in two halves

constexpr Vec3 pivot{0.045f, 0.06f, -0.13f};
constexpr IVec2 cells{8, 8};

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
    for (const Vec3& vector : {pivot * 100.f, pivot * Vec3(-100, 100, 100), Vec3(0, 1, 0), Vec3(0, 0, 1)})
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
    assets.Write(NewMountFolder(sled) + file, Link(folder + file));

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
