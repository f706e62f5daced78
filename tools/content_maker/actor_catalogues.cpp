/*
 * Writes the lists from which actors, their aliases, bodies and reactions are looked up, as rows
 * parted by tabs or as records in JSON. MakeActorCatalogues decides which file gets which numbers;
 * the helpers turn numbers into rows. Folder names are worked out from folder and number, so files
 * that speak of the same actor agree without sharing any state, as long as both use the same pair.
 * ArcticFoxes only returns its text and writes nothing.
 */
#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "assets/melee_records.h"
#include "catalogues.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "horse.h"
#include "mount_files.h"

namespace {

// Numbers that nobody in the village has.
constexpr int npcs = 1'000'000, originals = 1'001'000, kelvors = 1'002'000, extraKelvors = 1'003'000,
              aliases = 1'004'000, moreAliases = 1'005'000, pcAliases = 1'006'000,
              pcActors = 1'010'000,  // a thousand for each set
    dungeon = 4100;

// Reaches from 90 - 60 = 30 cm to 90 + 60 = 150 cm above the origin.
const QzDefendingSphere wholeBody{.z = 90, .radius = 60};  // cm

std::string Row(int id, const std::string& rest) { return std::to_string(id) + '\t' + rest + '\n'; }
std::string HashedRoot(std::string_view folder, int id) { return HashName(folder, id, rootDigits, "/"); }

// Numbers run on from the first without gaps. What is added goes behind the folder as it stands
// and so brings its own tabs: "\t0\t100" gives number, folder, 0 and 100.
std::string HashedRows(std::string_view folder, int first, size_t count, const std::string& more = "") {
  std::string rows;
  for (int id = first; id < first + int(count); ++id) rows += Row(id, HashedRoot(folder, id) + more);
  return rows;
}

// Here the folder carries the plain number instead of a hashed name.
std::string NumberedRows(std::string_view folder, std::span<const int32_t> ids) {
  std::string rows;
  for (int32_t id : ids) rows += Row(id, std::string(folder) + std::to_string(id) + '/');
  return rows;
}

std::string KnownRows(std::string_view folder, std::span<const KnownActor> actors) {
  std::string rows;
  for (const KnownActor& actor : actors) rows += Row(actor.id, actor.Root(folder));
  return rows;
}

// All of them look like the first NPC.
std::string AliasRows(int first, size_t count) {
  std::string rows;
  // Each row has the alias, the number of the first NPC and that NPC's folder, which must be the
  // one the NPC's own catalogue gives.
  for (int id = first; id < first + int(count); ++id)
    rows += Row(id, std::to_string(npcs) + '\t' + HashedRoot(npcFolderV054, npcs));
  return rows;
}

std::string ExtraCreatures() {
  QzExtraCreatureData creatures;
  for (int32_t id : extraCreaturesV101) {
    // Both textures lie below the creature's own folder. The pairs of old and new name are joined
    // by '|'.
    const std::string root = HashedRoot(creatureFolderV101, id), textures = root + "textures/material";
    creatures.entries.push_back(
        {id,
         root,
         "dovra work/body.dds=" + textures + "0.dds|dovra work/head.dds=" + textures + "1.dds",
         {100}});
  }
  return WriteRecord(creatures);
}

// There are as many models as bodies, and each model serves several actors.
void MakePcActors(const ContentFolder& assets, const PcActorSet& set, int first) {
  const std::string revision = std::to_string(set.revision), folder = "actors/pc-v" + revision + '/';
  // A set without defenders has a model for each entry. With 3 defenders and 7 entries, entries 0,
  // 3 and 6 would share model 0.
  const int models = int(set.defenders ? set.defenders : set.entries);
  QzPcActors actors{set.revision, {}, {}};
  QzPcDefenders bodies{set.revision, std::vector<QzRaceDefenderV125>(set.defenders)};
  for (int i = 0; i < int(set.entries); ++i) {
    const std::string root = HashedRoot(folder, i % models);
    actors.entries.push_back({.id = first + i, .root = root, .weights = {100}});
    // Without defenders the list of bodies is empty and must not be indexed below.
    if (set.defenders == 0) continue;
    QzRaceDefenderV125& body = bodies.defenders[i % models];
    // A body collects the numbers of all actors that wear its model. The root is set again each
    // time but is the same, as it depends only on i % models.
    body.ids.push_back(first + i);
    body.body = {root, {wholeBody}};
  }
  // A set has either bodies or aliases: only one without defenders gets the aliases, and all of
  // these stand for the first NPC.
  if (set.defenders > 0)
    assets.Write("combat/v" + revision + "/actors.json", WriteRecord(bodies));
  else
    for (int id = pcAliases; id < pcAliases + int(aliasesV122); ++id)
      actors.aliases.push_back({id, npcs, HashedRoot(npcFolderV054, npcs)});
  assets.Write(folder + "catalog.json", WriteRecord(actors));
}

// Of one model each
std::string Defenders(int schema, std::string_view folder, int id) {
  // The folder and number have to be those of the actor's catalogue, or the body would belong to a
  // root that no actor has.
  return WriteRecord(QzAdditionalDefenders{schema, {{HashedRoot(folder, id), {wholeBody}}}});
}
std::string PcDefenders() {
  // The folder is hashed from index 0, not from the actor's number, just as MakePcActors does for
  // the first entry of a set.
  QzCombatActorDocumentV125 document{
      125, {{{pcActors}, {HashedRoot("actors/pc-v122/", 0), {wholeBody}}, ""}}, {}};
  for (int32_t mount : mountsV108) document.runs.push_back({mount, NewMountFolder(mount), gallop});
  return WriteRecord(document);
}

}  // namespace

void MakeActorCatalogues(const ContentFolder& assets) {
  assets.Write("actors/catalog-v054.txt", HashedRows(npcFolderV054, npcs, 1));
  std::string pairs;
  for (const ActorAlias& pair : npcAliasesV055) pairs += Row(pair.alias, std::to_string(pair.source));
  assets.Write("actors/catalog-v055.txt", pairs);
  assets.Write("actors/catalog-v057.txt", KnownRows(npcFolderV057, npcsV057));
  assets.Write("actors/catalog-v058.txt", NumberedRows(mountFolderV058, mountsV058));
  assets.Write("actors/catalog-v061.txt", NumberedRows(dragonFolderV061, dragonsV061));
  assets.Write("actors/aliases-v085.tsv", AliasRows(aliases, aliasesV085));
  assets.Write("actors/catalog-v086.tsv", HashedRows(originalsFolderV086, originals, originalsV086));
  assets.Write("actors/catalog-v088.tsv", KnownRows(originalsFolderV088, originalsV088));
  assets.Write("actors/catalog-v093.tsv", HashedRows(kelvorFolderV093, kelvors, kelvorsV093));
  assets.Write("actors/catalog-v093-extra.tsv", HashedRows(kelvorFolderV093, extraKelvors, extraKelvorsV093));
  assets.Write("actors/aliases-v100.tsv", AliasRows(moreAliases, aliasesV100));
  assets.Write("actors/catalog-v100.tsv",
               HashedRows(dungeonFolderV100, dungeon, fewestDungeonActorsV100, "\t0\t100"));
  assets.Write("actors/extra-v101.json", ExtraCreatures());
  MakePcActors(assets, pcActorsV122, pcActors);
  // The first set has the numbers from 1,010,000, so these begin at 1,011,000 and go on in
  // thousands. More than a thousand entries in a set would run into the next one's numbers.
  for (size_t i = 0; i < std::size(pcActorSets); ++i)
    MakePcActors(assets, pcActorSets[i], pcActors + 1000 * int(i + 1));
  assets.Write("ui/qz67/actor-aliases.json", WriteRecord(QzActorAliasCatalogue267{farmSchema, {}}));

  // One body each, for the first actor of the dungeon and of the originals. The schema is that of
  // the combat file, while the folder is that of the actors' catalogue.
  assets.Write("combat/v102/defenders.json", Defenders(102, dungeonFolderV100, dungeon));
  assets.Write("combat/v109/defenders.json", Defenders(109, originalsFolderV086, originals));
  assets.Write("combat/v125/actors.json", PcDefenders());

  assets.Write("actors/reactions-v067.tsv", "actors/base/101/\tactors/base/101/damage.gr2\n");
  // These two are there but have no rows, only a line end.
  assets.Write("actors/reactions-v088.tsv", "\n");
  assets.Write("actors/reactions-v102.tsv", "\n");
}

std::string ArcticFoxes() {
  QzArcticFoxCatalogue268 foxes{arcticFoxSchema, {}};
  // The last number belongs to the range. All foxes share one folder, its remaps and its weights,
  // and differ only by number.
  for (int32_t id = arcticFoxes268.first; id <= arcticFoxes268.last; ++id)
    foxes.entries.push_back({id,
                             std::string(arcticFolder),
                             std::string(arcticFoxRemaps),
                             {arcticFoxWeights.begin(), arcticFoxWeights.end()},
                             true});
  return WriteRecord(foxes);
}
