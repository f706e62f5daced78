/*
 * Makes what players wear, which is wings, festive clothes for each race, auras and glows, and
 * writes models, effects and pictures with the tables that lead from items to files. MakeAttire
 * gathers independent jobs, runs them through DoSideBySide and then writes the table of wings.
 * WornEffects and GalaLooks write nothing: they return text for other tables, built from the same
 * paths and item numbers as the files, so a path changed in one place stays right in the other.
 */
#include "attire_files.h"

#include "assets/aura_file.h"
#include "assets/content_path.h"
#include "assets/effect_records.h"
#include "assets/fixed_effects.h"
#include "attire_pictures.h"
#include "catalogues.h"
#include "companions/asset_library/effect_file.h"
#include "container_writer.h"
#include "content_folder.h"
#include "effect_pictures.h"
#include "engine/json/record.h"
#include "people_gala.h"
#include "session/character_policy.h"
#include "side_by_side.h"
#include "tga.h"
#include "wings.h"

namespace {

const std::string glowPicture = "skills/effects/items/glow.tga",
                  flamePicture = "skills/effects/items/flames.tga",
                  emberGlow = "skills/effects/items/ember.qzs";
constexpr int emberShine = 18019, shining = 2;  // the item, and an RGB scale that outshines the day

// ---- Wings

constexpr struct {
  int item;
  Plumage plumage;
} plumages[]{{85001, {{0.93f, 0.92f, 0.90f}, {0.86f, 0.66f, 0.30f}, {0.97f, 0.95f, 0.90f}}},
             {85070, {{0.10f, 0.16f, 0.30f}, {0.82f, 0.36f, 0.22f}, {0.95f, 0.93f, 0.90f}}},
             {85121, {{0.24f, 0.16f, 0.30f}, {0.86f, 0.16f, 0.22f}, {0.14f, 0.10f, 0.17f}}},
             {85301, {{0.96f, 0.97f, 1.00f}, {0.62f, 0.78f, 0.94f}, {0.90f, 0.95f, 1.00f}}},
             {85303, {{0.95f, 0.76f, 0.32f}, {0.98f, 0.93f, 0.80f}, {0.86f, 0.58f, 0.20f}}},
             {85305, {{0.10f, 0.12f, 0.26f}, {0.46f, 0.36f, 0.78f}, {0.07f, 0.08f, 0.16f}}}};

std::string WingFile(int item) { return "attachments/v2/wings/" + std::to_string(item); }

// ---- Clothes

std::string GalaFile(const std::string& name) { return "appearance/models/v110/gala_" + name + ".gr2"; }

// Runs as one job for each race. The race's number is part of every name, so jobs that run at the
// same time don't write to the same file.
void MakeClothes(const ContentFolder& assets, int race) {
  const auto write = [&](const std::string& name, Model (*make)(int race, const std::string& texture)) {
    // The maker is given the picture's path and the model carries it as `texture`, which is also
    // where the picture is written, so model and file agree.
    const Model model = make(race, "appearance/textures/gala_" + name + ".tga");
    assets.Write(GalaFile(name), WriteFigure(model.figure));
    assets.Write(model.texture, WriteTga(model.picture));
  };
  write("body_" + std::to_string(race), Gala);
  write("cap_" + std::to_string(race), GalaCap);
}

// ---- Auras

constexpr int ringFrames = 8;

using Curve = QzAuraEmitter::Curve;

// Appends one emitter as bare values. The order and type of each value are the format itself, with
// no names or padding between them, so neither can change without the reader. Each list follows
// its own count, and an empty one is just a zero.
void WriteEmitter(std::string& file, const QzAuraEmitter& emitter) {
  // Metres become hundredths, and the axes change as well: y and z swap places and z turns its
  // sign. The halo's {0, 0.04, -0.16} is written as 0, 16, 4.
  const Vec3 place = emitter.position * 100.f;
  for (const float value : {emitter.start, 0.f, emitter.life, emitter.rate, place.x, -place.z, place.y,
                            emitter.size.x * 100, emitter.size.y * 100})
    AppendBytes(file, value);
  for (const int value : {emitter.max, emitter.src, emitter.dest, emitter.mode, int{emitter.random}})
    AppendBytes(file, value);
  AppendBytes(file, emitter.delay);
  AppendBytes(file, static_cast<int>(emitter.textures.size()));
  for (const std::string& texture : emitter.textures) {
    AppendBytes(file, static_cast<int>(texture.size()));
    file += texture;
  }
  for (const Curve& curve : emitter.curves) {
    AppendBytes(file, static_cast<int>(curve.size()));
    for (const auto& [time, value] : curve) {
      AppendBytes(file, time);
      AppendBytes(file, value);
    }
  }
}

struct Aura {
  int item;
  Color color;
};
constexpr Aura auras[]{{62101, {1, 0.78f, 0.36f}},
                       {62161, {0.46f, 0.66f, 1}},
                       {62150, {0.46f, 1, 0.50f}},
                       {62155, {1, 0.46f, 0.66f}}};
const std::string auraFolder = "attachments/v2/auras/";

std::string AuraFile(const Aura& aura) {
  // Six curves in a fixed order: two equal ones that grow from `from` to `to`, a constant for each
  // of red, green and blue, and one that climbs to `most` by 0.3, holds it until 0.7 and is back
  // at 0 by 1. Because the last begins and ends at 0, nothing appears or vanishes abruptly.
  const auto curves = [&](float most, float from, float to) {
    const auto still = [](float value) { return Curve{{0, value}}; };
    const Curve grows{{0, from}, {1, to}}, comes{{0, 0}, {0.3f, most}, {0.7f, most}, {1, 0}};
    return std::array<Curve, 6>{grows, grows, still(aura.color.r), still(aura.color.g), still(aura.color.b),
                                comes};
  };
  QzAuraEmitter halo{
      .life = 2.6f, .rate = 0.8f, .position = {0, 0.04f, -0.16f}, .size = {0.95f, 0.95f}, .max = 3};
  halo.src = 5;
  halo.dest = 2;  // it adds light
  // Copied once position, `max`, `src` and `dest` are set but before the halo has textures or
  // curves, so both share the former and fill in the latter themselves. Changes made to the halo
  // further down don't reach them.
  QzAuraEmitter ring = halo, rays = halo;
  halo.textures = {auraFolder + "halo.tga"};
  halo.curves = curves(0.26f, 0.9f, 1.1f);
  ring.size = Vec2(0.78f);
  ring.life = 4;
  ring.rate = 0.5f;
  ring.mode = 1;
  ring.delay = 0.09f;
  for (int i = 0; i < ringFrames; ++i)
    ring.textures.push_back(auraFolder + "ring" + std::to_string(i) + ".tga");
  ring.curves = curves(0.85f, 0.94f, 1.04f);
  rays.size = Vec2(0.70f);
  rays.life = 1.4f;
  rays.rate = 2;
  rays.max = 4;
  rays.random = true;
  for (int i = 0; i < 3; ++i) rays.textures.push_back(auraFolder + "rays" + std::to_string(i) + ".tga");
  rays.curves = curves(0.14f, 0.5f, 1.2f);
  // The length has to be given, since without it the string would stop before the zero, which is
  // the eighth byte of the header.
  std::string file("QZAURA1\0", 8);
  // The number of emitters in the list below; the two have to change together.
  AppendBytes(file, 3);
  for (const QzAuraEmitter& emitter : {halo, ring, rays}) WriteEmitter(file, emitter);
  return file;
}

// The pictures are the same for every item: each aura's file names the same textures and sets its
// own colour through its curves.
void MakeAuras(const ContentFolder& assets) {
  assets.Write(auraFolder + "halo.tga", WriteTga(Glow()));
  // `turn` goes from 0 to 7/8 and stops short of 1, where the ring looks as it does at 0 and the
  // repeating pictures would show one frame twice.
  for (int i = 0; i < ringFrames; ++i)
    assets.Write(auraFolder + "ring" + std::to_string(i) + ".tga",
                 WriteTga(TulipRing(float(i) / ringFrames)));
  for (int i = 0; i < 3; ++i)
    assets.Write(auraFolder + "rays" + std::to_string(i) + ".tga", WriteTga(Rays(i)));
  std::string rows;
  for (const Aura& aura : auras) {
    const std::string file = auraFolder + std::to_string(aura.item) + ".qza";
    assets.Write(file, AuraFile(aura));
    rows += std::to_string(aura.item) + ' ' + file + '\n';
  }
  assets.Write("attachments/v2/auras.tsv", rows);
}

// ---- Glows

constexpr Color hues[]{{1, 0.46f, 0.12f}, {0.36f, 0.72f, 1}, {0.46f, 1, 0.42f},
                       {0.80f, 0.40f, 1}, {1, 0.84f, 0.36f}, {1, 0.26f, 0.30f},
                       {0.40f, 1, 0.92f}, {1, 0.56f, 0.86f}, {0.92f, 0.96f, 1}};

EffectColor Faded(const Color& color, float opaque) { return {color.r, color.g, color.b, opaque}; }

// Small flames lick along the blade, and sparks fly off.
EffectFile BurningBlade(const Color& color) {
  const Color pale = Lerp(color, {1, 1, 1}, 0.55f);
  // Rate times the longest life, 60 * 0.65 = 39, stays below the capacity of 48. The other layers
  // keep such a margin too, as the sparks with 14 * 1.1 = 15.4 against 20, so a higher rate or
  // longer life calls for a larger capacity.
  EffectLayer fire{.texture = flamePicture,
                   .pictures = flames,
                   .scale = shining,
                   .capacity = 48,
                   .rate = 60,
                   .life = {0.35f, 0.65f}};
  fire.place = {0, 0.48f, 0};
  fire.area = {0.015f, 0.40f, 0.015f};
  fire.pull = {0, 0.5f, 0};
  fire.size = {0.10f, 0.18f};
  fire.growth = {0.5f, 1, 0.3f};
  // Opacity is 0 at both ends, so flames fade in and out, and they pass from the pale tone to the
  // full hue as they age.
  fire.colors = {Faded(pale, 0), Faded(pale, 0.75f), Faded(color, 0.55f), Faded(color, 0)};
  EffectLayer shine{
      .texture = glowPicture, .scale = shining, .capacity = 10, .rate = 12, .life = {0.7f, 0.8f}};
  shine.place = {0, 0.45f, 0};
  shine.area = {0, 0.34f, 0};
  shine.size = {0.30f, 0.42f};
  shine.colors = {Faded(color, 0), Faded(color, 0.30f), Faded(color, 0)};
  shine.flicker = 0.3f;
  EffectLayer sparks{
      .texture = glowPicture, .scale = shining, .capacity = 20, .rate = 14, .life = {0.6f, 1.1f}};
  // Taken from the flames, so that sparks leave from the same stretch of the blade; the flames'
  // values have to be set before this.
  sparks.place = fire.place;
  sparks.area = fire.area;
  sparks.spread = {0.25f, 0.25f, 0.25f};
  sparks.pull = {0, 0.3f, 0};
  sparks.sway = 0.1f;
  sparks.size = {0.018f, 0.035f};
  sparks.colors = {Faded(pale, 1), Faded(color, 0.9f), Faded(color, 0)};
  return {.duration = 1, .layers = {shine, fire, sparks}};
}

// Glints rise around the body.
EffectFile ShiningArmour(const Color& color) {
  const Color pale = Lerp(color, {1, 1, 1}, 0.5f);
  EffectLayer halo{
      .texture = glowPicture, .scale = shining, .capacity = 3, .rate = 1.4f, .life = {1.8f, 1.8f}};
  halo.place = {0, 0.15f, 0};
  halo.size = {1.5f, 1.7f};
  halo.colors = {Faded(color, 0), Faded(color, 0.20f), Faded(color, 0)};
  EffectLayer glints{.texture = glowPicture, .scale = shining, .capacity = 40, .rate = 22, .life = {1, 1.7f}};
  glints.area = {0.34f, 0.55f, 0.34f};
  glints.velocity = {0, 0.35f, 0};
  glints.sway = 0.12f;
  glints.size = {0.03f, 0.07f};
  glints.growth = {0.3f, 1, 0.2f};
  glints.colors = {Faded(color, 0), Faded(pale, 0.95f), Faded(color, 0)};
  glints.flicker = 0.4f;
  return {.duration = 1, .layers = {halo, glints}};
}

void MakeGlows(const ContentFolder& assets) {
  assets.Write(glowPicture, WriteTga(Glow()));
  assets.Write(flamePicture, WriteTga(Flames()));
  assets.Write(emberGlow, WriteEffect(BurningBlade(hues[0])));
  // Writes a file for each id, both ends of the range included, and starts the hues anew after
  // nine: the tenth id has offset 9, and 9 % 9 = 0 gives the first hue again.
  const auto write = [&](const IdRange& ids, EffectFile (*make)(const Color& color)) {
    for (int id = ids.first; id <= ids.last; ++id)
      assets.Write(HashName(glowFolder, id, fileDigits, ".qzs"),
                   WriteEffect(make(hues[size_t(id - ids.first) % std::size(hues)])));
  };
  write(weaponGlows, BurningBlade);
  write(armourGlows, ShiningArmour);
}

}  // namespace

// Names the effect by the path under which MakeGlows writes it. `loopLayers` has three entries, as
// many as BurningBlade has layers.
std::string WornEffects() {
  std::vector<QzItemFxEntry> entries{
      {.kind = "shining", .id = emberShine, .particles = emberGlow, .loopLayers = {1, 1, 1}}};
  return WriteRecord(QzItemFxCatalog{0, entries});
}

// Gives two rows for each race, the body and the cap. The names are put together as in MakeClothes
// and have to stay the same there. Each row ends in a tab, which leaves its last column empty.
std::string GalaLooks() {
  const auto row = [](const char* kind, int side, int item, const std::string& name) {
    return std::string(kind) + '\t' + std::to_string(side) + '\t' + std::to_string(item) + '\t' +
           GalaFile(name) + "\t\n";
  };
  std::string rows;
  for (int race = 0; race < characterRaces; ++race)
    rows += row("B", race, galaBody, "body_" + std::to_string(race)) +
            row("H", race, galaCap, "cap_" + std::to_string(race));
  return rows;
}

// The jobs refer to `assets` and to the table of plumages, so all of them have to be done before
// this returns.
void MakeAttire(const ContentFolder& assets) {
  std::vector<std::function<void()>> work{[&] { MakeAuras(assets); }, [&] { MakeGlows(assets); }};
  for (int race = 0; race < characterRaces; ++race)
    work.push_back([&assets, race] { MakeClothes(assets, race); });
  std::string rows;
  for (const auto& [item, plumage] : plumages) {
    const std::string file = WingFile(item);
    // Rows are gathered here and not in the jobs, so their order is that of the table and no two
    // threads touch the string.
    rows += std::to_string(item) + '\t' + file + ".gr2\n";
    // `file` is copied because it ends with this turn of the loop, long before the job may run;
    // `plumage` can be a reference, since its table lasts as long as the program.
    work.push_back([&assets, &plumage, file] {
      const Model wings = FeatherWings(plumage, file + ".tga");
      assets.Write(file + ".gr2", WriteFigure(wings.figure));
      assets.Write(wings.texture, WriteTga(wings.picture));
    });
  }
  DoSideBySide(work);
  assets.Write("attachments/v2/wings.tsv", rows);
}
