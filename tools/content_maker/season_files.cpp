/*
 * Makes the files of the winter season: wings, a sleigh with its team, other actors, clothes and
 * the workshop's catalogue. `MakeSeason` runs each maker as a job of its own, side by side. The
 * makers hand nothing to each other; what they write fits together because paths come from shared
 * helpers such as `RootOf` and `SuitFile`. `WinterLooks` uses `SuitFile` too, so its table names
 * the very files that `MakeSuits` writes.
 */
#include "season_files.h"

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/catalogues.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "attire_pictures.h"
#include "catalogues.h"
#include "commerce/season_offers.h"
#include "companions/winter_gifts.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "horse.h"
#include "models/season_wings.h"
#include "mount_files.h"
#include "people_files.h"
#include "people_winter.h"
#include "side_by_side.h"
#include "sleigh.h"
#include "tga.h"
#include "wild_dog.h"
#include "winter_effects.h"

namespace {

// ---- Wings of ice, in two halves

constexpr int santaRace = 31300, reindeerCalf = 31326;
// Where a wing is joined to the back, in metres, for the half on the side of positive x. The other
// half has x negated.
constexpr Vec3 pivot{0.045f, 0.06f, -0.13f};
constexpr IVec2 cells{8, 8};

// Builds one half as a bent sheet of 8 x 8 cells, which gives 81 vertices and 384 indices. `left`
// mirrors it to negative x.
FigurePart Half(bool left, const std::string& texture) {
  FigurePart part;
  for (int row = 0; row <= cells.y; ++row)
    for (int column = 0; column <= cells.x; ++column) {
      // Runs from 0 to 1 both ways and serves as the place in the picture too, so both halves show
      // the same picture, mirrored.
      const Vec2 at = Vec2(column, row) / Vec2(cells);
      // Bows the sheet backwards: halfway out the sine is near its peak and the wing is already
      // about 0.20 m behind, as far as at its tip, where the sine is almost 0 again.
      const float back = 0.20f * at.x + 0.10f * std::sin(at.x * 3.1f) + 0.05f * at.y;
      Vec3 place = pivot + Vec3(1.05f * at.x, 0.72f - 1.35f * at.y, -back);
      Vec3 normal = Normalized(Vec3(0.35f, 0.1f, -1));
      if (left) place.x = -place.x, normal.x = -normal.x;
      part.vertices.push_back({place, normal, at});
    }
  for (int row = 0; row < cells.y; ++row)
    for (int column = 0; column < cells.x; ++column) {
      // `c` is the vertex below `a`, one row of 9 further: in row 1, column 2, `a` is 11 and `c`
      // is 20.
      const auto a = static_cast<uint32_t>(row * (cells.x + 1) + column),
                 c = a + static_cast<uint32_t>(cells.x) + 1;
      for (const uint32_t corner : {a, a + 1, c, a + 1, c + 1, c}) part.indices.push_back(corner);
      // Mirroring turns the triangles inside out. Swapping the last two corners of both new ones
      // turns them back.
      if (left)
        std::swap(part.indices[part.indices.size() - 5], part.indices[part.indices.size() - 4]),
            std::swap(part.indices[part.indices.size() - 2], part.indices[part.indices.size() - 1]);
    }
  part.ranges = {{0, static_cast<int>(part.indices.size()), texture}};
  return part;
}

struct Wing {
  Color near, far;
};
constexpr Wing wings[]{
    {{0.36f, 0.70f, 0.96f}, {0.80f, 0.62f, 0.98f}}, {{1.00f, 0.46f, 0.50f}, {1.00f, 0.80f, 0.46f}},
    {{0.14f, 0.60f, 0.32f}, {0.66f, 0.94f, 0.52f}}, {{0.98f, 0.20f, 0.08f}, {1.00f, 0.72f, 0.16f}},
    {{0.20f, 0.16f, 0.62f}, {0.56f, 0.30f, 0.92f}}, {{0.96f, 0.93f, 0.86f}, {1.00f, 0.84f, 0.48f}}};
// Ties the item to the second entry of `wings`, since colours are chosen by the distance from
// `seasonWings.first`.
static_assert(practice_items::winterWings == seasonWings.first + 1);

void MakeWings(const ContentFolder& assets) {
  // All wings share one model, whose parts name the picture `painted`. Each row of the table
  // replaces that name with the texture of its own colours.
  const std::string model = HashName(seasonWingFolder, 0, fileDigits, ".gr2"), painted = "ice_wing.tga";
  const auto texture = [](int number) { return HashName(seasonWingTextures, number, fileDigits, ".tga"); };
  for (int number = 0; const auto& [near, far] : wings)
    assets.Write(texture(number++), WriteTga(ClearWing(near, far)));
  assets.Write(model, WriteFigure({.parts = {Half(false, painted), Half(true, painted)}, .seconds = 1}));
  std::string rows;
  // With more ids than colours, the remainder starts again at the first: the seventh id looks like
  // the first.
  for (int id = seasonWings.first; id <= seasonWings.last; ++id)
    for (int race = 0; race < characterRaces; ++race)
      rows += std::to_string(id) + '\t' + std::to_string(race) + '\t' + model + '\t' + painted + '=' +
              texture((id - seasonWings.first) % int(std::size(wings))) + '\n';
  assets.Write("ui/season259/wings.tsv", rows);

  QzSeasonWingRigs259 rigs{seasonSchema, {}};
  // Turns y upwards into z upwards: (4.5, 6, -13) becomes (4.5, 13, 6).
  const auto inFile = [](Vec3 p) { return std::array{p.x, -p.z, p.y}; };
  for (int race = 0; race < characterRaces; ++race) {
    QzSeasonWingRig259& rig = rigs.rigs.emplace_back(QzSeasonWingRig259{.race = race});
    // Twelve numbers for each race, in an order that the reader relies on: the two pivots, scaled
    // from metres by 100, then two directions, which stay of length 1.
    for (const Vec3& vector : {pivot * 100.f, pivot * Vec3(-100, 100, 100), Vec3(0, 1, 0), Vec3(0, 0, 1)})
      for (const float value : inFile(vector)) rig.values.push_back(value);
  }
  assets.Write("ui/season259/wing-rigs.json", WriteRecord(rigs));
}

// ---- Actors: the sleigh with its team, its owner, and a calf

std::string RootOf(int id) { return HashName(seasonActorFolder, id, rootDigits, "/"); }

void Write(const ContentFolder& assets, const std::string& file, const Model& model) {
  assets.Write(file, WriteFigure(model.figure));
  assets.Write(model.texture, WriteTga(model.picture));
}

// Fills two folders from one sleigh. They differ in `wait.gr2` only: the actor flies while it
// waits, the mount stands. Model and run are links to the actor's files, so they are stored once.
void MakeSleigh(const ContentFolder& assets) {
  const std::string folder = RootOf(int{seasonSleigh}), stands = NewMountFolder(sled);
  const Sleigh sleigh = ReindeerSleigh(folder);
  for (const Model& part : sleigh.painted) assets.Write(part.texture, WriteTga(part.picture));
  assets.Write(folder + "model.gr2", WriteFigure(sleigh.figure));
  const SleighMotions clips = SleighClips();
  assets.Write(folder + "wait.gr2", WriteFigure(clips.fly));  // it doesn't run when it is in the air
  assets.Write(folder + "run.gr2", WriteFigure(clips.run));
  assets.Write(stands + "wait.gr2", WriteFigure(clips.wait));
  for (const char* file : {"model.gr2", "run.gr2"}) assets.Write(stands + file, Link(folder + file));
}

void MakeCalf(const ContentFolder& assets) {
  constexpr float size = 0.46f, slower = 0.75f;  // than who is grown up
  const std::string folder = RootOf(reindeerCalf);
  // A copy, so the red nose stays with the calf and the shared look of the team is unchanged.
  HorseLook look = santasReindeer;
  look.redNose = true;
  Model calf = Horse(look, Tack::Harness, folder + "body.tga");
  // Only the figure is resized; the picture stays as it was painted. The clips below need the same
  // two numbers to fit these bones.
  calf.figure = Resized(std::move(calf.figure), size, slower);
  Write(assets, folder + "model.gr2", calf);
  const HorseMotions clips = HorseClips();
  assets.Write(folder + "wait.gr2", WriteFigure(Resized(clips.wait, size, slower)));
  assets.Write(folder + "run.gr2", WriteFigure(Resized(clips.run, size, slower)));
}

void MakeActors(const ContentFolder& assets) {
  const std::string santa = RootOf(santaRace);
  Write(assets, santa + "model.gr2", Santa(santa + "body.tga"));
  // He has no clip of his own here and borrows one from the men, so his bones must go on matching
  // theirs.
  assets.Write(santa + "wait.gr2", Link("appearance/clips/man/general/wait.gr2"));
  QzSeasonActorDocument259 actors{seasonSchema, {}, {}};
  // Both ends of a range belong to it. The entries give folders by `RootOf`, the same way in which
  // the sleigh and the calf find theirs.
  for (const IdRange& range : seasonActors259)
    for (int id = range.first; id <= range.last; ++id)
      actors.entries.push_back({.id = id, .root = RootOf(id), .weights = {100}, .run = true});
  assets.Write("ui/season259/actors.json", WriteRecord(actors));
}

// ---- Clothes

std::string SuitFile(WinterSuit suit, const std::string& thing, int race) {
  // Without an ending, as callers add ".gr2" or ".tga". The coat of suit 0 for race 2 ends in
  // "winter_coat0_2".
  return "appearance/models/v110/winter_" + thing + std::to_string(int(suit)) + '_' + std::to_string(race);
}

void MakeSuits(const ContentFolder& assets, int race) {
  for (int number = 0; number < winterSuits; ++number) {
    const auto suit = WinterSuit(number);
    const std::string coat = SuitFile(suit, "coat", race), cap = SuitFile(suit, "cap", race);
    Write(assets, coat + ".gr2", WinterCoat(suit, race, coat + ".tga"));
    Write(assets, cap + ".gr2", WinterCap(suit, race, cap + ".tga"));
  }
}

// ---- The workshop's catalogue, and what its things are called

struct SeasonNames {
  std::vector<QzSeasonName259> entries;
};

void MakeGifts(const ContentFolder& assets) {
  QzSeasonOffers259 workshop;
  SeasonNames names;
  for (const auto& [category, vnum, price] : practice_items::winterGifts) {
    // Every gift must be in the list of items, because the result is used without a check.
    const PracticeItem& item = *FindPracticeItem(vnum);
    QzSeasonOffer259& offer = workshop.offers.emplace_back();
    // The new offer is counted already, so the first has index 1. This assigns the whole offer,
    // which is why category and values must be set after it.
    offer = {.index = int(workshop.offers.size()),
             .vnum = vnum,
             .price = price,
             .type = item.type,
             .sub = item.sub};
    offer.category = category;
    offer.values = std::vector<int>(6);
    if (item.type == ItemType::costume && item.sub == CostumeType::hair) offer.values[3] = vnum;  // its look
    // Things of the category "gift" are offered but get no entry among the names.
    if (category != "gift")
      names.entries.push_back({vnum, std::string(item.hungarian), std::string(item.english)});
  }
  assets.Write(seasonOffersFile, WriteRecord(workshop));
  assets.Write("ui/season259/names.json", WriteRecord(names));
}

}  // namespace

std::string WinterLooks() {
  // A row has five columns divided by tabs, the last of them empty.
  const auto row = [](const char* kind, int race, int look, const std::string& file) {
    return std::string(kind) + '\t' + std::to_string(race) + '\t' + std::to_string(look) + '\t' + file +
           ".gr2\t\n";
  };
  std::string rows;
  // Two rows for each race and suit, body and cap. Suit 2 has the body 60072.
  for (int race = 0; race < characterRaces; ++race)
    for (int suit = 0; suit < winterSuits; ++suit)
      rows += row("B", race, firstWinterLook + suit, SuitFile(WinterSuit(suit), "coat", race)) +
              row("H", race, practice_items::winterCap + suit, SuitFile(WinterSuit(suit), "cap", race));
  return rows;
}

void MakeSeason(const ContentFolder& assets) {
  std::vector<std::function<void()>> work;
  // Jobs may end in any order, so none may need a file of another or write the same one. `make` is
  // captured by value, as the loop changes it; `assets` may be a reference, because `DoSideBySide`
  // waits for all jobs, even when one fails.
  for (const auto make : {MakeWings, MakeSleigh, MakeCalf, MakeActors, MakeGifts, MakeWinterEffects})
    work.push_back([&assets, make] { make(assets); });
  for (int race = 0; race < characterRaces; ++race)
    work.push_back([&assets, race] { MakeSuits(assets, race); });
  DoSideBySide(work);
}
