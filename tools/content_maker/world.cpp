/*
 * Writes the textures, the plants, the meadow and the maps as four jobs handed to DoSideBySide.
 * Textures and plants come from tables that pair a file name with what makes its content. The
 * three maps share one Models object and so form a single job, which ends with the model tables
 * and the text files that list and name the maps.
 */
#include "world.h"

#include "content_folder.h"
#include "cove.h"
#include "jungle.h"
#include "meadow.h"
#include "model_writer.h"
#include "models.h"
#include "side_by_side.h"
#include "surfaces.h"
#include "tga.h"
#include "trees.h"
#include "village.h"

namespace {

void WriteTextures(const ContentFolder& assets) {
  // Holds functions rather than pictures, so each texture is painted only when the loop reaches it
  // and is dropped once written.
  const struct {
    const char* name;
    Image (*paint)();
  } textures[] = {{"textures/grass", GrassTexture},         {"textures/meadow", MeadowTexture},
                  {"textures/woods", WoodsTexture},         {"textures/earth", EarthTexture},
                  {"textures/sand", SandTexture},           {"textures/rock", RockTexture},
                  {"textures/paving", PavingTexture},       {"textures/plaster", PlasterTexture},
                  {"textures/whitewash", WhitewashTexture}, {"textures/wood", WoodTexture},
                  {"textures/weathered", WeatheredTexture}, {"textures/stone", StoneTexture},
                  {"textures/tiles", TileTexture},          {"textures/thatch", ThatchTexture},
                  {"textures/shingles", ShingleTexture},    {"textures/window", WindowTexture},
                  {"textures/canvas", CanvasTexture},       {"textures/paint", PaintTexture},
                  {"textures/iron", IronTexture},           {"vegetation/bark", BarkTexture},
                  {"vegetation/leaves", LeafTexture},       {"vegetation/needles", NeedleTexture},
                  {"vegetation/reeds", ReedsTexture}};
  for (const auto& [name, paint] : textures)
    assets.Write(std::string("world/") + name + ".tga", WriteTga(paint()));
}

void WritePlants(const ContentFolder& assets) {
  // Unlike the textures, all the plants are built right here, before the first is written. The
  // name becomes the file name.
  const struct {
    const char* name;
    std::vector<QzTreePart> parts;
  } plants[] = {{"oak-1", BroadTree(5)}, {"oak-2", BroadTree(8)}, {"poplar", Poplar(3)}, {"pine-1", Pine(4)},
                {"pine-2", Pine(6)},     {"bush", Bush(7)},       {"reeds", Reeds(9)}};
  for (const auto& [name, parts] : plants)
    assets.Write(std::string("world/vegetation/") + name + ".qzt", TreeModelFile(parts));
}

void MakeMaps(const ContentFolder& assets) {
  // Passed to all three map makers, so its tables are written only after the last of them has run.
  // A further map belongs before WriteTables.
  Models models(assets);
  MakeVillage(assets, models);
  MakeCove(assets, models);
  MakeJungle(assets, models);
  models.WriteTables();
  // Each line ends with a line break, so another name can simply be appended, as is done for
  // natural_map below.
  const std::string lively = "kelvor2_map_a1\nkelvor2_map_a3\n";  // with barriers and effects
  for (const char* index : {"world/bridge-v119/index.txt", "skills/effects/world-v118/maps/index.txt"})
    assets.Write(index, lively);
  // The full list has three maps, while the two indexes above leave out natural_map.
  assets.Write("world/maps/index.txt", lively + "natural_map\n");
  // The keys under "map" repeat the names in the index, so a renamed map must change in both. The
  // names hold letters beyond ASCII, so this source has to stay UTF-8 for the JSON to be valid.
  assets.Write("world/map-names-v120.json",
               R"({"schema":120,"rows":[{"map":"kelvor2_map_a1","key":"capital","name":"Főváros"},
                                        {"map":"kelvor2_map_a3","key":"javorn","name":"Javorn"},
                                        {"map":"natural_map","key":"jungle","name":"Dzsungelbirodalom"}]})");
  // The village once more, for a party of its own.
  assets.Write("world/maps/instances-v056.txt",
               "QZMAPINSTANCES\t1\nkelvor2_map_a1\t2048000\t512000\t3\t3\t200\n");
}

}  // namespace

void MakeWorld(const ContentFolder& assets) {
  // The jobs may not count on each other's files being there. Splitting MakeMaps into a job per
  // map would have several jobs use the same Models.
  DoSideBySide({[&] { WriteTextures(assets); }, [&] { WritePlants(assets); }, [&] { MakeMeadow(assets); },
                [&] { MakeMaps(assets); }});
}
