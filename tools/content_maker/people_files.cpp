/*
 * Writes the models, pictures, clips and tables for players, villagers, animals, the stone and the
 * pouch into one content folder. MakePeople collects the jobs, runs them through DoSideBySide and
 * writes the tables last. Clips are made once for a body and a kind of weapon, and the paths of
 * each race get small files from Link that only name the clip to use. Models and tables meet only
 * through their paths, so both sides build them with the same helpers, such as HeldPath,
 * DyePicture and HairPath, and walk the same heldItems and Starters lists.
 */
#include "people_files.h"

#include <array>
#include <set>

#include "assets/fixed_catalogues.h"
#include "assets/fixed_effects.h"
#include "combat/pushes.h"
#include "companions/item_list.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "kelvor_stone.h"
#include "manner_files.h"
#include "noise.h"
#include "people.h"
#include "people_body.h"
#include "people_gala.h"
#include "people_kinds.h"
#include "people_riding.h"
#include "people_winter.h"
#include "portrait_files.h"
#include "portraits.h"
#include "pouch.h"
#include "side_by_side.h"
#include "skill_arts.h"
#include "starters.h"
#include "tga.h"
#include "wild_dog.h"

namespace {

// Clips are made once for each body and kind of weapon; the paths that the client asks for lead there.
struct HeldItem {
  // The grades above the first have the item numbers that follow it. LooksTable and WriteTables
  // count up from here for as long as the practice item still has the number.
  int item, side;  // of the first grade; side: 0 right hand, 1 left, 2 both
  Kind kind;
  const char* file;
  Make make = Make::Plain;
};
// A row here is enough to get a model from MakeHeldItems and entries in the look and kind tables.
// The file name must differ in every row, or one model would overwrite another.
constexpr HeldItem heldItems[]{{10, 0, sword, "sword"},
                               {1000, 2, daggers, "dagger"},
                               {2000, 1, bow, "bow"},
                               {3000, 0, twoHanded, "greatsword"},
                               {5000, 0, bell, "bell"},
                               {7000, 0, fan, "fan"},
                               {310, 0, sword, "royal_sword", Make::Royal},
                               {1130, 2, daggers, "royal_dagger", Make::Royal},
                               {2150, 1, bow, "royal_bow", Make::Royal},
                               {3160, 0, twoHanded, "royal_greatsword", Make::Royal},
                               {5110, 0, bell, "royal_bell", Make::Royal},
                               {7110, 0, fan, "royal_fan", Make::Royal},
                               {40230, 0, sword, "moonlit_sword", Make::Moonlit},
                               {40233, 2, daggers, "moonlit_dagger", Make::Moonlit},
                               {40234, 1, bow, "moonlit_bow", Make::Moonlit},
                               {40231, 0, twoHanded, "moonlit_greatsword", Make::Moonlit},
                               {40236, 0, bell, "moonlit_bell", Make::Moonlit},
                               {40235, 0, fan, "moonlit_fan", Make::Moonlit}};

// Without an ending, because the model adds .gr2 and its picture .tga to the same stem.
std::string HeldPath(const HeldItem& held) { return std::string("appearance/weapons/") + held.file; }
std::string GildedPath(const HeldItem& held) { return HeldPath(held) + "_gilded"; }
std::string CandyPath(const HeldItem& held) { return HeldPath(held) + "_candy"; }
// One festive weapon of each kind, and one for the winter.
bool HasGala(const HeldItem& held) { return held.make == Make::Plain; }
// The kind's subtype is added to a base number, so a second plain row with the same subtype would
// claim the same item number. The winter weapons count in the same way from their own base.
int GalaWeapon(const HeldItem& held) { return practice_items::galaWeapon + held.kind.subtype; }
int CandyWeapon(const HeldItem& held) { return practice_items::winterWeapon + held.kind.subtype; }

// The picture goes to the path that the model itself names as its texture, so the two can't drift
// apart. Models that name the same texture overwrite each other's picture.
void Write(const ContentFolder& assets, const std::string& file, const Model& model) {
  assets.Write(file, WriteFigure(model.figure));
  assets.Write(model.texture, WriteTga(model.picture));
}

// Ends with a slash, so callers append the clip's name directly. WriteClips fills these folders
// and LinkClips, MakePlayer and the villagers point into them.
std::string ClipFolder(bool woman, const Kind& kind) {
  return std::string("appearance/clips/") + (woman ? "woman/" : "man/") + kind.name + '/';
}
std::string Hurt(int hurt) { return "hurt_" + std::to_string(hurt) + ".gr2"; }

// Clips are made on the bones of one body, hence one set for men and one for women. The names
// written here are the ones that the links use, so a renamed clip must be renamed there too.
void WriteClips(const ContentFolder& assets, bool woman, const Kind& kind) {
  const Skeleton bones = PeopleBones(woman);
  const auto write = [&](const std::string& name, const Figure& clip) {
    assets.Write(ClipFolder(woman, kind) + name, WriteFigure(clip));
  };
  write("wait.gr2", Waiting(bones, kind.weapon));
  write("run.gr2", Going(bones, kind.weapon, 4.5f));
  // With a bow, Striking returns the same shot for each blow. The files are still written under
  // all the names, so that links by number work for every kind.
  for (int blow = 0; blow < blows; ++blow) write(Combo(blow), Striking(bones, kind.weapon, blow));
  for (int hurt = 0; hurt < hurts; ++hurt) write(Hurt(hurt), BeingHit(bones, kind.weapon, hurt));
  // Walking and dying are made only for the kind without a weapon. MakePlayer links both from the
  // folder of `general`, which therefore has to be a kind whose weapon is None.
  if (kind.weapon != Weapon::None) return;
  write("walk.gr2", Going(bones, kind.weapon, 1.5f));
  write("dead.gr2", Dying(bones));
}

// The name is built from just the weapon and the performance, which is what makes arts share:
// weapon 1 with performance 4 gives 1_4.gr2, whatever the skill's id.
std::string PerformanceClip(bool woman, const SkillArt& art) {
  return std::string("appearance/clips/") + (woman ? "woman" : "man") + "/skills/" +
         std::to_string(int(art.weapon)) + '_' + std::to_string(int(art.performance)) + ".gr2";
}

// Skills that are performed alike share a clip.
void MakeSkillClips(const ContentFolder& assets, bool woman) {
  const Skeleton bones = PeopleBones(woman);
  std::set<std::string> written;
  // The insertion succeeds only for a path that is new, so each shared clip is computed and
  // written once, however many arts lead to it.
  for (const SkillArt& art : SkillArts())
    if (const std::string clip = PerformanceClip(woman, art); written.insert(clip).second)
      assets.Write(clip, WriteFigure(Performing(bones, art.weapon, art.performance)));
  // Each race gets a link for the skills of its class. The remainder lets races share skill sets:
  // if there were four sets, race 5 would take set 1.
  for (int race = 0; race < static_cast<int>(classes.size()); ++race)
    for (const SkillArt& art : SkillArts())
      if (IsWoman(race) == woman &&
          classSkills[static_cast<size_t>(race) % classSkills.size()].Contains(art.id))
        assets.Write(SkillClip(race, art.id), Link(PerformanceClip(woman, art)));
}

// Puts links at the paths of one race and kind, all leading to the folder of its body and kind.
// They hold a path and no movement, so they may be written before the clips exist.
void LinkClips(const ContentFolder& assets, int race, const Kind& kind) {
  const std::string folder = ClipFolder(IsWoman(race), kind);
  const std::string own = std::to_string(race) + '/' + kind.name + '/';
  const auto link = [&](const std::string& path, const std::string& clip) {
    assets.Write(path, Link(folder + clip));
  };
  for (const char* clip : {"wait.gr2", "run.gr2"}) link("appearance/motions-v1/" + own + clip, clip);
  link("appearance/motions-v1/" + own + "attack.gr2", Combo(0));
  for (int blow = 0; blow < blows; ++blow) link("appearance/combos-v020/" + own + Combo(blow), Combo(blow));
  for (int hurt = 0; hurt < hurts; ++hurt) link(HurtPath(race, kind, hurt), Hurt(hurt));
  // The plain attack of these two kinds is also wanted under folders of their own; it is the first
  // blow again.
  if (kind.weapon == Weapon::None) link("appearance/combos-v063/" + own + "attack.gr2", Combo(0));
  if (kind.weapon == Weapon::Bow) link("appearance/combos-v067/" + own + "attack.gr2", Combo(0));
}

// What players wear: the first dye is in the class's own folder, the others replace its picture.
std::string ClassFolder(int race) {
  return std::string("models/") + classes[static_cast<size_t>(race)] + '/';
}
// Dye 0 is the picture that the model names itself. The others get numbered files, which
// LooksTable sets in its place, so the model is stored once for all dyes.
std::string DyePicture(int race, int dye) {
  if (dye == 0) return ClassFolder(race) + "body.tga";
  return std::string("appearance/textures/") + classes[static_cast<size_t>(race)] + '_' +
         std::to_string(dye) + ".tga";
}

// The shoulders fade out towards the lower corners.
Image Portrait(const Model& player, const Model& hair) {
  // The hair is a model of its own, so both go into the same picture, aimed a centimetre below the
  // middle of the head.
  Image picture = Take({headMiddle - Vec3(0, 0.01f, 0), 0.44f, portraitSide}, {&player, &hair});
  for (size_t i = 0; i < picture.pixels.size(); ++i) {
    // Pixels are stored row by row: the remainder is the column and the quotient the row, both
    // scaled to run from 0 to just under 1.
    const Vec2 at = Vec2(i % portraitSide, i / portraitSide) / float(portraitSide);
    // Distance from a point above the picture's middle, measured so that 1 lies on an ellipse. A
    // lower corner is at (0.5 / 0.52, 0.7 / 0.7), about 1.39 away and well outside; the middle of
    // the lower edge is at 1.
    const float away = glm::length((at - Vec2(0.5f, 0.3f)) / Vec2(0.52f, 0.70f));
    // Multiplied into the alpha that is there, so what was transparent behind the figure stays so.
    picture.pixels[i].a = uint8_t(float(picture.pixels[i].a) * Smooth(1, 0.82f, away));
  }
  return picture;
}

void MakePlayer(const ContentFolder& assets, int race) {
  const std::string folder = ClassFolder(race);
  const Model player = Player(race, 0, DyePicture(race, 0)), hair = PlayerHair(race, folder + "hair.tga");
  Write(assets, folder + "model.gr2", player);
  Write(assets, folder + "hair.gr2", hair);
  assets.Write(PortraitPath(race), WritePng(Portrait(player, hair)));
  // Starts at 1 because dye 0 was written with the model. Only the picture of a dyed player is
  // kept; the figure is dropped, since the first model serves for every dye.
  for (int dye = 1; dye < dyes; ++dye) {
    const Model dyed = Player(race, dye, DyePicture(race, dye));
    assets.Write(dyed.texture, WriteTga(dyed.picture));
  }
  // The class's own folder has clips under plain names too, all links to those without a weapon;
  // attack and damage stand for the first blow and the first way of being hit.
  const std::string clips = ClipFolder(IsWoman(race), general);
  for (const char* clip : {"wait.gr2", "run.gr2", "walk.gr2", "dead.gr2"})
    assets.Write(folder + clip, Link(clips + clip));
  assets.Write(folder + "attack.gr2", Link(clips + Combo(0)));
  assets.Write(folder + "damage.gr2", Link(clips + Hurt(0)));
  for (const Kind& kind : KindsOf(race)) LinkClips(assets, race, kind);
}

std::string HairPath(bool woman, int style, int color) {
  return std::string("appearance/hair/") + (woman ? "woman_" : "man_") + std::to_string(style) + '_' +
         std::to_string(color);
}

void MakeHair(const ContentFolder& assets, bool woman) {
  for (int style = 0; style < hairStyles; ++style)
    for (int color = 0; color < static_cast<int>(std::size(hairColors)); ++color) {
      // The model and its picture share this stem, and LooksTable builds the same one from style
      // and colour.
      const std::string path = HairPath(woman, style, color);
      Write(assets, path + ".gr2", Hair(woman, HairStyle(style), hairColors[color].color, path + ".tga"));
    }
}

void MakeHeldItems(const ContentFolder& assets) {
  for (const HeldItem& held : heldItems) {
    const std::string path = HeldPath(held), gilded = GildedPath(held);
    Write(assets, path + ".gr2", Held(held.kind.weapon, path + ".tga", held.make));
    // Only plain weapons go on to the gilded and candied versions. LooksTable and WriteTables ask
    // the same question, so they list no festive weapon whose model wasn't written.
    if (!HasGala(held)) continue;
    Write(assets, gilded + ".gr2", Gilded(held.kind.weapon, gilded + ".tga"));
    const std::string candy = CandyPath(held);
    Write(assets, candy + ".gr2", Candied(held.kind.weapon, candy + ".tga"));
  }
}

void MakeVillagers(const ContentFolder& assets) {
  constexpr int smithRace = 20016;
  constexpr std::array races{9004, 9010, 18861, 20009};
  // The place in the list is also the villager's number, given to Villager and IsVillageWoman.
  // This stops the build if the two counts differ.
  static_assert(races.size() == villagers);
  const std::string smith = ActorFolder(smithRace);
  Write(assets, smith + "model.gr2", Smith(smith + "body.tga"));
  // The smith waits with a hammer, so he gets a clip of his own on a man's bones, where the
  // villagers link to the shared one.
  assets.Write(smith + "wait.gr2", WriteFigure(WaitingWithHammer(PeopleBones(false))));
  for (int i = 0; i < villagers; ++i) {
    const std::string folder = ActorFolder(races[static_cast<size_t>(i)]);
    Write(assets, folder + "model.gr2", Villager(i, folder + "body.tga"));
    assets.Write(folder + "wait.gr2", Link(ClipFolder(IsVillageWoman(i), general) + "wait.gr2"));
  }
}

void MakeServicePeople(const ContentFolder& assets) {
  std::vector<std::function<void()>> work;
  // The number is captured by value because the loop has moved on when the job runs. MakePeople
  // runs this function as a job itself, so DoSideBySide is called from within its own work.
  for (int i = 0; i < int(serviceRaces.size()); ++i)
    work.push_back([&assets, i] {
      const std::string folder = ActorFolder(serviceRaces[size_t(i)]);
      Write(assets, folder + "model.gr2", ServicePerson(i, folder + "body.tga"));
      assets.Write(folder + "wait.gr2", Link(ClipFolder(IsServiceWoman(i), general) + "wait.gr2"));
    });
  DoSideBySide(work);
}

void MakeWildDog(const ContentFolder& assets) {
  const std::string folder = ActorFolder(101);
  const DogClips clips = WildDogClips();
  Write(assets, folder + "model.gr2", WildDog(folder + "body.tga"));
  // The list holds pointers so that the clips aren't copied; `clips` has to outlive it. The first
  // pair is written out in full to give the others their type.
  for (const auto& [name, clip] : {std::pair{"wait", &clips.wait},
                                   {"run", &clips.run},
                                   {"attack", &clips.attack},
                                   {"damage", &clips.damage},
                                   {"dead", &clips.dead}})
    assets.Write(folder + name + ".gr2", WriteFigure(*clip));

  const std::string reactions = std::string(knockDownFolder) + "101/";
  // The record and the two writes below take the paths from here, so the catalogue names exactly
  // the files that are written.
  const QzReaction223 thrown{101, reactions + "flying.gr2", reactions + "recover.gr2"};
  assets.Write(thrown.flying, WriteFigure(clips.flying));
  assets.Write(thrown.recover, WriteFigure(clips.recover));
  assets.Write(std::string(knockDownCatalogue), WriteRecord(QzReactionCatalog223{knockDownSchema, {thrown}}));
}

void MakeCub(const ContentFolder& assets, int race, const Coat& coat, const Color& collar) {
  constexpr float size = 0.52f, slower = 0.8f;  // than a dog
  const std::string folder = ActorFolder(race);
  Model cub = Cub(coat, collar, 2.1f, folder + "body.tga");
  // The model and both clips have to be resized by the same numbers: clips of the full-sized dog
  // wouldn't fit the bones of the smaller cub.
  cub.figure = Resized(std::move(cub.figure), size, slower);
  Write(assets, folder + "model.gr2", cub);
  const DogClips clips = WildDogClips();
  assets.Write(folder + "wait.gr2", WriteFigure(Resized(clips.wait, size, slower)));
  assets.Write(folder + "run.gr2", WriteFigure(Resized(clips.run, size, slower)));
}

void MakePolarFox(const ContentFolder& assets) {
  MakeCub(assets, polarFox, {{0.93f, 0.95f, 0.99f}, {0.80f, 0.85f, 0.93f}, {1, 1, 1}}, {0.72f, 0.08f, 0.10f});
}

void MakeKelvorStone(const ContentFolder& assets) {
  const std::string folder = ActorFolder(8001);
  Write(assets, folder + "model.gr2", KelvorStone(folder + "body.tga"));
  assets.Write(folder + "wait.gr2", WriteFigure(StoneWaits()));
  assets.Write(folder + "damage.gr2", WriteFigure(StoneIsHit()));
  assets.Write(folder + "dead.gr2", WriteFigure(StoneBreaks()));
}

void MakePouch(const ContentFolder& assets) {
  Write(assets, "items/ground/model.gr2", Pouch("items/ground/body.tga"));
  assets.Write("items/ground/wait.gr2", WriteFigure({.seconds = 1}));  // it lies still
}

// Looks have numbers: the first are those of armour, each in a dye of its own; others are chosen with a new
// character.
constexpr int armours[]{11200, 11210, 11290};  // of the first grade

// Rows of five columns parted by tabs: the kind (W held, B body, H hair), the hand or the race,
// the look's number, the model, and a picture to replace, written as old=new or left empty.
std::string LooksTable() {
  std::string rows;
  const auto row = [&](const char* kind, int side, int look, const std::string& file,
                       const std::string& overrides) {
    rows += std::string(kind) + '\t' + std::to_string(side) + '\t' + std::to_string(look) + '\t' + file +
            '\t' + overrides + '\n';
  };
  for (const HeldItem& held : heldItems) {
    // Every grade gets a row of its own with the same model. The search always starts from the
    // first grade, and the loop ends at the first number that the item doesn't have.
    for (int item = held.item; FindPracticeItem(held.item)->Has(item); ++item)
      row("W", held.side, item, HeldPath(held) + ".gr2", "");
    if (!HasGala(held)) continue;
    row("W", held.side, GalaWeapon(held), GildedPath(held) + ".gr2", "");
    row("W", held.side, CandyWeapon(held), CandyPath(held) + ".gr2", "");
  }
  const std::vector<Starter> starters = Starters();
  for (int race = 0; race < static_cast<int>(classes.size()); ++race) {
    const auto body = [&](int look, int dye) {
      // Dye 0 replaces nothing, as the model already names that picture. A dye has to stay below
      // `dyes`, because MakePlayer writes no picture beyond that.
      row("B", race, look, ClassFolder(race) + "model.gr2",
          dye == 0 ? "" : DyePicture(race, 0) + '=' + DyePicture(race, dye));
    };
    // Armour looks count from 1 and use the dye of the same number: the third armour is look 3 in
    // dye 3. BodyItems counts the same list in the same order, so the two must change together.
    for (int look = 1; look <= int(std::size(armours)); ++look) body(look, look);
    // Starting bodies and hair are counted separately, and anew for each race, so their order in
    // Starters decides which dye or hair a shape gets.
    for (int dye = 0, hair = 0; const Starter& starter : starters) {
      if (starter.kind == std::string_view("body")) body(starter.shape, dye++);
      if (starter.kind != std::string_view("hair")) continue;
      // The first hair is the class's own. After that the style changes fastest: if there were
      // four styles, number 5 would be style 1 in colour 1. The quotient must stay within
      // hairColors, or the row names a model that MakeHair didn't write.
      const std::string path = hair == 0 ? ClassFolder(race) + "hair"
                                         : HairPath(IsWoman(race), hair % hairStyles, hair / hairStyles);
      row("H", race, starter.shape, path + ".gr2", "");
      ++hair;
    }
  }
  return rows;
}

// The middle number counts the grades after the first, so an armour with ten grades gives 9.
// Starting clothes have no further grades and get 0.
std::string BodyItems() {  // first, how many more, look
  std::string rows;
  for (int look = 1; const int armour : armours)
    rows += std::to_string(armour) + ' ' + std::to_string(FindPracticeItem(armour)->grades - 1) + ' ' +
            std::to_string(look++) + '\n';
  for (const Starter& starter : Starters())
    if (starter.kind == std::string_view("body"))
      rows += std::to_string(starter.item) + " 0 " + std::to_string(starter.shape) + '\n';
  return rows;
}

// The blows of other players, by the numbers under which the server tells them.
std::string ComboTable() {
  // Blow 0 is told as 14, blow 1 as 15 and so on. Blows in the saddle use the same numbers and are
  // told apart by the column with 0 or 1; without a weapon there are none.
  constexpr int firstNumber = 14;
  std::string rows;
  for (int race = 0; race < static_cast<int>(classes.size()); ++race)
    for (const Kind& kind : KindsOf(race))
      for (const bool rides : {false, true})
        for (int blow = 0; blow < (!rides ? blows : kind.weapon == Weapon::None ? 0 : saddleBlows); ++blow)
          rows += std::to_string(race) + '\t' + std::to_string(kind.subtype) + (rides ? "\t1\t" : "\t0\t") +
                  std::to_string(firstNumber + blow) + "\tappearance/combos-v020/" + std::to_string(race) +
                  (rides ? "/horse_" : "/") + kind.name + '/' + Combo(blow) + '\n';
  return rows;
}

void WriteTables(const ContentFolder& assets) {
  assets.Write("appearance/catalog.tsv", LooksTable());
  assets.Write("appearance/items.tsv", BodyItems());
  assets.Write("appearance/remote-combos-v052/catalog.tsv", ComboTable());
  std::string kinds;
  for (const HeldItem& held : heldItems) {
    // The end of a row, the same for all items of this kind, so only the item's number is put
    // before it.
    const std::string kind = '\t' + std::to_string(held.kind.subtype) + '\n';
    for (int item = held.item; FindPracticeItem(held.item)->Has(item); ++item)
      kinds += std::to_string(item) + kind;
    if (HasGala(held))
      kinds += std::to_string(GalaWeapon(held)) + kind + std::to_string(CandyWeapon(held)) + kind;
  }
  // The same text goes to four paths, so the tables can't disagree about an item's kind.
  for (const char* table : {"appearance/motions-v1/items.tsv", "appearance/combos-v020/items.tsv",
                            "appearance/combos-v063/items.tsv", "appearance/weapon-types-v110.tsv"})
    assets.Write(table, kinds);
}

}  // namespace

// A figure with nothing in it but the path of the one to use instead. The path isn't opened here,
// so a link to a file that is never written goes unnoticed.
std::string Link(const std::string& path) { return WriteFigure({.sameAs = path}); }

// The jobs run side by side, so no two may write the same path or wait for another's file. They
// keep a reference to `assets`, which must live until all are done.
void MakePeople(const ContentFolder& assets) {
  std::vector<std::function<void()>> work;
  for (int race = 0; race < static_cast<int>(classes.size()); ++race)
    work.push_back([&assets, race] { MakePlayer(assets, race); });
  for (const bool woman : {false, true}) {
    // The list has to contain every kind that KindsOf can return, or LinkClips would make links to
    // clips that nobody writes.
    work.push_back([&assets, woman] {
      for (const Kind& kind : {general, sword, daggers, bow, twoHanded, bell, fan})
        WriteClips(assets, woman, kind);
    });
    work.push_back([&assets, woman] { MakeHair(assets, woman); });
    work.push_back([&assets, woman] { MakeSkillClips(assets, woman); });
  }
  // These all take just the folder, which lets them stand in one list; a maker that needs more
  // arguments wants a wrapper, as MakePolarFox is for MakeCub.
  for (const auto make : {MakeHeldItems, MakeVillagers, MakeServicePeople, MakeManners, MakeDeaths,
                          MakeWildDog, MakePolarFox, MakeKelvorStone, MakePouch})
    work.push_back([&assets, make] { make(assets); });
  DoSideBySide(work);
  // The tables are built from the lists in the code and read none of the files written before.
  WriteTables(assets);
}
