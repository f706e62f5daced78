/*
 * Makes the horses, their motions and the motions of riders, and writes the tables that tie races
 * to folders, speeds and strikes. Clips are stored once in a shared folder; the folders of single
 * horses and classes get links to them. MakeMounts collects the heavy work as jobs, lets
 * DoSideBySide run them, and then writes the tables, which are built from constants and need
 * nothing from the jobs. `stables` feeds the models, the links and the tables alike, so a new
 * horse is one more row there.
 */
#include "mount_files.h"

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "catalogues.h"
#include "content_folder.h"
#include "dragon_files.h"
#include "engine/json/record.h"
#include "horse.h"
#include "people_body.h"
#include "people_files.h"
#include "people_kinds.h"
#include "people_riding.h"
#include "riding_wolves.h"
#include "side_by_side.h"
#include "tga.h"

namespace {

const std::string strikeClips = "combat/v070/mount-clips/";
constexpr int firstStrike = 14, strikes = 3;  // motions of riders

struct Stable {
  int race;
  const char* folder;
  HorseLook look;
};
// The order matters in one place: MakeMotions takes the third row, the festive horse, as the look
// of other mounts.
constexpr Stable stables[]{{horse, "horse/", {}},
                           {greyHorse,
                            "grey/",
                            {.coat = {0.62f, 0.61f, 0.60f},
                             .points = {0.24f, 0.23f, 0.24f},
                             .cloth = {0.13f, 0.30f, 0.17f},
                             .dapples = 0.9f}},
                           {festiveHorse,
                            "festive/",
                            {.coat = {0.80f, 0.56f, 0.28f},
                             .points = {0.95f, 0.90f, 0.80f},
                             .cloth = {0.10f, 0.17f, 0.42f},
                             .dapples = 0.35f}},
                           {frostReindeer,
                            "frostdeer/",
                            {.coat = {0.72f, 0.80f, 0.90f},
                             .points = {0.44f, 0.54f, 0.70f},
                             .cloth = {0.12f, 0.30f, 0.62f},
                             .dapples = 0.5f,
                             .reindeer = true}},
                           {reindeer, "reindeer/", santasReindeer}};

std::string FolderOf(const Stable& stable) { return std::string(stableFolder) + stable.folder; }

void MakeHorse(const ContentFolder& assets, const std::string& folder, const HorseLook& look) {
  // The figure is given the path of its texture here, and the picture is written to that path
  // below.
  const Model model = Horse(look, Tack::Saddle, folder + "body.tga");
  assets.Write(folder + "model.gr2", WriteFigure(model.figure));
  assets.Write(model.texture, WriteTga(model.picture));
}

// All horses share them.
void MakeMotions(const ContentFolder& assets) {
  // The `clips` must outlive the loop, which holds pointers into it rather than copies.
  const HorseMotions clips = HorseClips();
  const std::string folder = std::string(stableFolder) + "clips/";
  for (const auto& [name, clip] : {std::pair{"wait.gr2", &clips.wait},
                                   {"run.gr2", &clips.run},
                                   {"attack.gr2", &clips.stamp},
                                   {"dead.gr2", &clips.dead}}) {
    assets.Write(folder + name, WriteFigure(*clip));
    for (const Stable& stable : stables) assets.Write(FolderOf(stable) + name, Link(folder + name));
  }
  // Not linked into the horses' folders: Strikes names this one file for all of them.
  assets.Write(strikeClips + "rears.gr2", WriteFigure(clips.rear));
  // Any number but the sled's gives the folder that the other mounts share. The sled's own folder
  // is not filled here.
  const std::string others = NewMountFolder(0);
  for (const char* file : {"model.gr2", "wait.gr2", "run.gr2", "attack.gr2", "dead.gr2"})
    assets.Write(others + file, Link(FolderOf(stables[2]) + file));
}

// ---- Riders

void MakeRiders(const ContentFolder& assets, bool woman) {
  // The clips depend on the bones of a man or a woman and on the weapon, not on the class. So they
  // are made once for each pair, and the classes that fit get links.
  const Skeleton bones = PeopleBones(woman);
  for (const Kind& kind : {general, sword, daggers, bow, twoHanded, bell, fan}) {
    const std::string folder =
        std::string("appearance/clips/") + (woman ? "woman" : "man") + "/horse_" + kind.name + '/';
    const auto write = [&](const std::string& name, const Figure& clip) {
      assets.Write(folder + name, WriteFigure(clip));
    };
    write("wait.gr2", Riding(bones, kind.weapon));
    write("run.gr2", Galloping(bones, kind.weapon));
    for (int blow = 0; blow < saddleBlows; ++blow)
      write(Combo(blow), StrikingFromSaddle(bones, kind.weapon, blow));
    // These races are the classes of players, not the mounts of the tables below.
    for (int race = 0; race < static_cast<int>(classes.size()); ++race) {
      const auto kinds = KindsOf(race);
      // Leaves out classes of the other sex and those that cannot carry this kind of weapon.
      if (IsWoman(race) != woman || std::ranges::find(kinds, kind.subtype, &Kind::subtype) == kinds.end())
        continue;
      // With empty hands the weapon's folder is left out: race 3 waits in
      // "attachments/v2/rider/3/wait.gr2". With a weapon, "horse_" and its name come between the
      // race and the file.
      const auto link = [&](const std::string& to, const std::string& name, const std::string& clip) {
        assets.Write(to + std::to_string(race) +
                         (kind.weapon == Weapon::None ? "/" : std::string("/horse_") + kind.name + '/') +
                         name,
                     Link(folder + clip));
      };
      const bool bare = kind.weapon == Weapon::None;
      const std::string loops = bare ? "attachments/v2/rider/" : "appearance/motions-v1/";
      for (const char* clip : {"wait.gr2", "run.gr2"}) link(loops, clip, clip);
      // Empty hands get links for waiting and running only, though their blows were written above.
      if (bare) continue;
      // The first blow of the combo also serves as the single attack.
      link(loops, "attack.gr2", Combo(0));
      if (kind.weapon == Weapon::Bow) link("appearance/combos-v067/", "attack.gr2", Combo(0));
      for (const char* combos : {"appearance/combos-v020/", "appearance/combos-v063/"})
        for (int blow = 0; blow < saddleBlows; ++blow) link(combos, Combo(blow), Combo(blow));
    }
  }
}

// ---- Tables

// What nobody rides in the village looks like the festive horse.
std::string Registrations() {
  std::string rows;
  for (int32_t mount : mountsV108)
    rows +=
        std::to_string(mount) + '\t' + NewMountFolder(mount) + "\t1\t" + (mount == sled ? "" : "100") + '\n';
  return rows;
}

std::string Runs() {
  QzMountRunData runs{.schema = 1};
  // Each race gets the speed that belongs to its run clip, so a change to that clip's stride needs
  // a change here as well.
  for (const Stable& stable : stables) runs.profiles.push_back({stable.race, FolderOf(stable), gallop});
  // A wolf is a dog made larger and slowed down: size lengthens its way, and the slower clip
  // divides it.
  for (int32_t wolf : mountsV058)
    runs.profiles.push_back({wolf, std::string(mountFolderV058) + std::to_string(wolf) + '/',
                             dogRun * ridingWolfSize / ridingWolfSlower});
  for (const auto& [race, folder] : StabledDragons()) runs.profiles.push_back({race, folder, dragonFlight});
  return WriteRecord(runs);
}

// The last blow of a combo lets the horse rear.
std::string Strikes() {
  QzMountStrikes all{.schema = 1};
  for (const Stable& stable : stables)
    all.profiles.push_back(
        {stable.race, firstStrike + strikes - 1, FolderOf(stable), strikeClips + "rears.gr2", rearSeconds});
  return WriteRecord(all);
}

}  // namespace

std::string StableRows() {
  std::string rows;
  // Separated by a space, while the rows of Registrations use tabs.
  for (const Stable& stable : stables) rows += std::to_string(stable.race) + ' ' + FolderOf(stable) + '\n';
  return rows;
}

std::string NewMountFolder(int32_t mount) {
  // The comparison gives 0 or 1, so there are just two folders: one for the sled and one for all
  // the rest.
  return HashName(mountFolderV108, mount == sled, rootDigits, "/");
}

void MakeMounts(const ContentFolder& assets) {
  std::vector<std::function<void()>> work;
  // `stable` refers to an entry of the constant table, which outlives the loop, so the job may
  // hold it by reference. `wolf` and `woman` below end with each turn and have to be copied.
  for (const Stable& stable : stables)
    work.push_back([&] { MakeHorse(assets, FolderOf(stable), stable.look); });
  for (int wolf = 0; wolf < static_cast<int>(std::size(ridingWolves)); ++wolf)
    work.push_back([&assets, wolf] { MakeRidingWolf(assets, wolf); });
  for (const bool woman : {false, true}) work.push_back([&assets, woman] { MakeRiders(assets, woman); });
  work.push_back([&] { MakeMotions(assets); });
  // Links need only the path of a clip, not the clip itself, so the order in which horses, riders
  // and motions are made does not matter.
  DoSideBySide(work);
  assets.Write("actors/catalog-v108-complete.tsv", Registrations());
  assets.Write("actors/movement-v088.json", Runs());
  assets.Write("combat/mounts-v088.json", Strikes());
}
