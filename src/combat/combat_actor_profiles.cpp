/*
 * Reads a document of defending bodies and mount speeds into the actor tables. Append checks its
 * size and schema, then each row against the known actor paths, and gathers everything in local
 * tables. These are merged at the very end, so a row that fails leaves the caller's tables as they
 * were.
 */
#include "combat/combat_actor_profiles.h"

#include <algorithm>

#include "actors/actor_records.h"
#include "actors/mount_tables.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"

namespace {

constexpr int schema = 125;
constexpr size_t longestText = 1'500'000;  // UTF-16 units
constexpr size_t mostRows = 512, mostActors = 2048;

void Check(const QzRaceDefenderV125& defender) {
  const QzDefendingBody& body = defender.body;
  // The root must be a hashed folder of this set, and a body needs at least one sphere, as it
  // could not be hit without any.
  Require<ArgumentError>(!defender.ids.empty() && defender.ids.size() <= mostRows &&
                             IsHashed(body.root, "actors/pc-v122/", rootDigits, {"/"}) &&
                             !body.spheres.empty() && body.spheres.size() <= mostDefendingSpheres,
                         "Original race defending body");
  Require<ArgumentError>(std::ranges::all_of(body.spheres, &QzDefendingSphere::IsSound),
                         "Original race defending sphere");
  // A hurt clip is optional, but if it is named, it must be the very one that belongs to the
  // body's root.
  Require<ArgumentError>(defender.damage.empty() || defender.damage == HurtClipIn(body.root),
                         "Original race damage motion");
}

void Check(const QzMountRunProfile& run, const ActorPaths& paths) {
  const auto path = paths.find(run.id);
  // The path is tested for being found before it is read; keep that order.
  Require<ArgumentError>(run.id > 0 && path != paths.end() && path->second == run.root &&
                             IsHashed(run.root, mountFolderV108, rootDigits, {"/"}) &&
                             IsMountSpeed(run.speed),
                         "Original mount run registration");
}

}  // namespace

void QzCombatActorProfilesV125::Append(const ActorPaths& paths, ActorTables& tables,
                                       const std::string& text) {
  // Before the parsing, so that a text that is too long costs nothing more than this check.
  Require<ArgumentError>(!IsLonger(text, longestText), "Original combat actor data size");
  const auto document = ReadRecord<QzCombatActorDocumentV125>(text);
  // The number of runs must equal that of mountsV108. As a repeated pair is refused below, a
  // document can't make up for a missing mount by naming another one twice.
  Require<ArgumentError>(document && document->schema == schema && !document->defenders.empty() &&
                             document->defenders.size() <= mostRows &&
                             document->runs.size() == std::size(mountsV108),
                         "Original combat actor data schema");
  std::unordered_map<int32_t, std::shared_ptr<const QzDefendingBody>> bodies;
  std::unordered_set<std::string> hurtModels;
  for (const QzRaceDefenderV125& defender : document->defenders) {
    Check(defender);
    // One body is shared by all ids of the row: a row with ids 3 and 7 gives two entries that
    // point to the same object.
    const auto body = std::make_shared<const QzDefendingBody>(defender.body);
    for (int id : defender.ids) {
      const auto path = paths.find(id);
      // The emplace stands last, so nothing is added unless the other tests hold. It gives false
      // for an id that an earlier row has taken, which makes a duplicate an error rather than an
      // overwrite.
      Require<ArgumentError>(0 < id && id <= greatestActor && path != paths.end() &&
                                 path->second == body->root && bodies.size() < mostActors &&
                                 bodies.emplace(id, body).second,
                             "Original race/body registration");
    }
    if (!defender.damage.empty()) hurtModels.insert(body->root);
  }
  decltype(tables.mountRuns) runs;
  for (const QzMountRunProfile& run : document->runs) {
    Check(run, paths);
    Require<ArgumentError>(runs.emplace(std::pair(run.id, run.root), run.speed).second,
                           "Original mount run registration");
  }
  // A merge doesn't replace: a key that the tables have already keeps its old value.
  tables.mountRuns.merge(runs);
  tables.defenders.merge(bodies);
  tables.hurtModels.merge(hurtModels);
}
