/*
 * Reads the season's actor catalogue from text and adds it to the tables that the game looks
 * actors up in. Append checks size, schema, every entry and every body first, and gathers the
 * results in local maps. Only then does it fill `tables` and `paths`, so a failed check leaves
 * both as they were. Entries and bodies are joined by their root folder.
 */
#include "actors/season_actors.h"

#include <algorithm>
#include <numeric>

#include "actors/actor_records.h"
#include "actors/pc_actor_sets.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t longestDocument = 1'500'000, longestRemaps = 65'536, longestSource = 2'048;  // UTF-16 units

bool IsRoot(std::string_view root) { return IsHashed(root, seasonActorFolder, rootDigits, {"/"}); }

void CheckWeights(const std::vector<int>& weights) {
  Require(std::ranges::all_of(weights, [](int weight) { return 0 <= weight && weight <= 100; }),
          "Season idle weights");
  // The shares have to make up exactly 100: 70 and 30 pass, 70 and 20 don't.
  Require(std::accumulate(weights.begin(), weights.end(), 0) == 100, "Season actor materials");
}

void CheckRemaps(const std::string& remaps) {
  Require(!IsLonger(remaps, longestRemaps), "Season actor materials");
  for (std::string_view pair : Split(remaps, '|')) {
    // Empty pieces are skipped, so an actor without remaps passes.
    if (pair.empty()) continue;
    // The first '=' parts the source from the texture, so `end` is also the length of the source,
    // which mustn't be empty.
    const size_t end = pair.find('=');
    Require(end != pair.npos && end > 0 && end <= longestSource &&
                IsHashed(pair.substr(end + 1), std::string(seasonActorFolder) + "textures/", fileDigits,
                         {".dds", ".tga", ".png", ".jpg", ".bmp"}),
            "Season actor texture");
  }
}

void CheckBody(const QzDefendingBody& body) {
  Require(IsRoot(body.root) && !body.spheres.empty() && body.spheres.size() <= mostDefendingSpheres,
          "Season defending profile");
  Require(std::ranges::all_of(body.spheres, &QzDefendingSphere::IsSound), "Season defending sphere");
}

}  // namespace

void QzSeasonActors259::Append(ActorPaths& paths, ActorTables& tables, const std::string& text) {
  Require(!text.empty() && !IsLonger(text, longestDocument), "Season actor catalogue size");
  const auto document = ReadRecord<QzSeasonActorDocument259>(text);
  Require(document && document->schema == seasonSchema && document->entries.size() == seasonActorCount &&
              document->bodies.size() <= seasonActorCount,
          "Season actor schema");
  ActorPaths rows;
  for (const QzPcActor& actor : document->entries) {
    // The ranges hold 30 + 1 + 11 = 42 ids and there are exactly 42 entries, so if each id is
    // within them and none comes twice, none is missing either.
    Require(IsInAny(seasonActors259, actor.id) && !paths.contains(actor.id) && IsRoot(actor.root) &&
                !actor.staticBody && !actor.weights.empty() && actor.weights.size() <= mostIdleWeights &&
                rows.emplace(actor.id, actor.root).second,
            "Season actor identity");
    CheckWeights(actor.weights);
    CheckRemaps(actor.remaps);
  }
  std::unordered_map<std::string, std::shared_ptr<const QzDefendingBody>> bodies;
  for (const QzDefendingBody& body : document->bodies) {
    CheckBody(body);
    // A second body for the same root is refused, as it would be unclear which one holds.
    Require(bodies.emplace(body.root, std::make_shared<const QzDefendingBody>(body)).second,
            "Season defending profile");
  }
  AddPcActors(tables, document->entries);
  // Actors with the same root share one body; those without one get no entry.
  for (const auto& [id, root] : rows)
    if (const auto body = bodies.find(root); body != bodies.end()) tables.defenders[id] = body->second;
  // Comes last because merging moves the entries out of `rows`, which the loop above still reads.
  paths.merge(rows);
}
