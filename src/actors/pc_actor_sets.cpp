/*
 * Checks a layer of the actor catalogue and merges it into the paths and tables. A Reader parses
 * the text, compares it with what the set is known to hold, and collects the new actors in its own
 * rows. The two Append functions finish all checks before they write, so a FormatError leaves
 * paths and tables as they were. Read has to come before ReadDefenders, because defenders may only
 * name actors that Read has put into the rows.
 */
#include "actors/pc_actor_sets.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t longestDocument = 1'500'000, longestRemaps = 65'536, longestSource = 2'048;  // UTF-16 units

// What is wrong, as the oldest set says it, the two after it, and the others.
struct Fault {
  const char *oldest, *older, *newer;
};
constexpr Fault size{"Original PC actor catalogue size", "PC actor addition size", "PC actor172 size"};
constexpr Fault schema{"Incomplete original PC actor catalogue", "PC actor addition schema",
                       "PC actor172 schema"};
constexpr Fault registration{"Original PC actor registration", "PC actor addition registration",
                             "PC actor172 registration"};
constexpr Fault idleDistribution{"Original idle distribution", "PC actor idle distribution",
                                 "PC actor172 idle distribution"};
constexpr Fault idleWeight{"Original idle weight", "PC actor idle weight", "PC actor172 idle weight"};
constexpr Fault idleSum{"Original idle weight total", "PC actor idle sum", "PC actor172 idle sum"};
constexpr Fault materials{"Original material remaps", "PC actor material remaps", "PC actor172 materials"};
constexpr Fault materialTarget{"Original material target", "PC actor material target",
                               "PC actor172 material target"};
constexpr Fault materialControl{"Original material control character", "PC actor material control character",
                                "PC actor172 material control"};
constexpr Fault defendingBody{"", "PC actor defending body", "PC actor172 defending body"};
constexpr Fault defendingSphere{"", "PC actor defending sphere", "PC actor172 defending sphere"};
constexpr Fault damageClip{"", "PC actor damage clip", "PC actor172 reaction clip"};
constexpr Fault defendingRegistration{"", "PC actor defending registration",
                                      "PC actor172 defending registration"};
constexpr Fault incompleteDefenders{"", "", "PC actor172 incomplete defending set"};

std::string FolderOf(int revision) { return "actors/pc-v" + std::to_string(revision) + '/'; }

// One set while it is checked.
class Reader {
 public:
  Reader(const ActorPaths& paths, const PcActorSet& set)
      : paths(paths), set(set), folder(FolderOf(set.revision)) {}

  // Picks the wording that fits the set. The newest wording carries the number 172, which is
  // replaced by the set's own revision: for a revision 180, "PC actor172 size" would become "PC
  // actor180 size". Each `newer` text must therefore contain 172, or replace() throws
  // std::out_of_range instead of the FormatError.
  void Require(bool sound, const Fault& fault) const {
    if (sound) return;
    if (set.revision == pcActorsV122.revision) throw FormatError(fault.oldest);
    if (!set.allDefended) throw FormatError(fault.older);
    std::string text = fault.newer;
    throw FormatError(text.replace(text.find("172"), 3, std::to_string(set.revision)));
  }

  QzPcActors Read(const std::string& text) {
    // The length is checked before parsing, so an oversized text costs no parsing.
    Require(!IsLonger(text, longestDocument), size);
    auto document = ReadRecord<QzPcActors>(text);
    Require(document && document->schema == set.revision && document->entries.size() == set.entries, schema);
    for (const QzPcActor& entry : document->entries) {
      // An id must be new to the paths and to this document. The emplace stands last, so a row is
      // added only after the other conditions hold, and its result catches an id that comes twice.
      Require(0 < entry.id && entry.id <= greatestActor && !paths.contains(entry.id) &&
                  IsHashed(entry.root, folder, rootDigits, {"/"}) && !entry.staticBody &&
                  rows.emplace(entry.id, entry.root).second,
              registration);
      CheckWeights(entry.weights);
      CheckRemaps(entry.remaps);
    }
    // *document is no plain local variable, so without std::move the whole list would be copied.
    return std::move(*document);
  }

  std::vector<QzRaceDefenderV125> ReadDefenders(const std::string& text) const {
    Require(!IsLonger(text, longestDocument), size);
    auto document = ReadRecord<QzPcDefenders>(text);
    Require(document && document->schema == set.revision && document->defenders.size() == set.defenders,
            schema);
    std::set<int> defended;
    for (const QzRaceDefenderV125& defender : document->defenders) {
      CheckBody(defender);
      for (int id : defender.ids) {
        const auto entry = rows.find(id);
        // A defender may only cover actors of this set that use the very folder its body was made
        // for, and no actor may be covered twice.
        Require(entry != rows.end() && entry->second == defender.body.root && defended.insert(id).second,
                defendingRegistration);
      }
    }
    // Comparing the counts is enough: each id in `defended` is a different one and has a row, so
    // equal numbers mean that no row is left out.
    Require(!set.allDefended || defended.size() == rows.size(), incompleteDefenders);
    return std::move(document->defenders);
  }

  // Id and folder of each accepted actor. The Append functions merge this into the paths once all
  // is checked.
  ActorPaths rows;

 private:
  // The weights are percentages: 70, 20 and 10 pass, while 70 and 20 fail because they add up to
  // 90.
  void CheckWeights(const std::vector<int>& weights) const {
    Require(!weights.empty() && weights.size() <= mostIdleWeights, idleDistribution);
    Require(std::ranges::all_of(weights, [](int weight) { return 0 <= weight && weight <= 100; }),
            idleWeight);
    Require(std::accumulate(weights.begin(), weights.end(), 0) == 100, idleSum);
  }

  void CheckRemaps(const std::string& remaps) const {
    Require(!IsLonger(remaps, longestRemaps), materials);
    for (std::string_view pair : Split(remaps, '|')) {
      // Empty pieces are allowed, so a text may be empty or end in "|".
      if (pair.empty()) continue;
      const auto sides = Split(pair, '=');
      // The count comes first, as sides[1] exists only if there is exactly one "=". The target has
      // to be a texture of this set or of the older one that it names; the source is only limited
      // in length and characters.
      Require(sides.size() == 2 && !sides[0].empty() && !IsLonger(sides[0], longestSource) &&
                  (IsTexture(sides[1], set.revision) || IsTexture(sides[1], set.olderTextures)),
              materialTarget);
      Require(!HasControl(sides[0]), materialControl);
    }
  }

  static bool IsTexture(std::string_view path, int revision) {
    return IsHashed(path, FolderOf(revision) + "textures/", fileDigits,
                    {".dds", ".tga", ".png", ".jpg", ".jpeg", ".bmp"});
  }

  void CheckBody(const QzRaceDefenderV125& defender) const {
    const auto& spheres = defender.body.spheres;
    Require(!defender.ids.empty() && defender.ids.size() <= set.entries && !spheres.empty() &&
                spheres.size() <= mostDefendingSpheres,
            defendingBody);
    Require(std::ranges::all_of(spheres, &QzDefendingSphere::IsSound), defendingSphere);
    // A hurt clip is optional, but if there is one, it must be the one that belongs to the body's
    // folder.
    Require(defender.damage.empty() || defender.damage == HurtClipIn(defender.body.root), damageClip);
  }

  const ActorPaths& paths;
  const PcActorSet& set;
  const std::string folder;
};

// An alias has the looks and the motions of its source.
void Add(ActorTables& tables, const QzActorAlias267& alias) {
  // The motions are looked up under the alias's folder, which Append has found to be the same as
  // its source's. A source without motions gives the alias none.
  if (auto motion = tables.MotionOf(alias.sourceId, alias.root))
    tables.motions[alias.id] = std::move(*motion);
  if (tables.BindIdle(alias.sourceId)) tables.bindIdle.insert(alias.id);
  tables.remaps[alias.id] = tables.RemapsOf(alias.sourceId);
}

}  // namespace

void AddPcActors(ActorTables& tables, const std::vector<QzPcActor>& entries) {
  for (const QzPcActor& entry : entries) {
    tables.remaps[entry.id] = entry.remaps;
    // An actor that idles in its bind pose gets no entry in `motions`, so its weights and run are
    // not taken over.
    if (entry.bindIdle)
      tables.bindIdle.insert(entry.id);
    else
      tables.motions[entry.id] = {entry.root, entry.weights, entry.run};
  }
}

void QzActorSetV122::Append(ActorPaths& paths, ActorTables& tables, const std::string& text) {
  Reader reader(paths, pcActorsV122);
  const QzPcActors document = reader.Read(text);
  reader.Require(document.aliases.size() == aliasesV122, schema);
  // The sources are looked up in the paths as they were before this document, so an alias can't
  // refer to an actor of the same document or to another new alias. Its own id must be free in
  // both the paths and the rows.
  for (const QzActorAlias267& alias : document.aliases) {
    const auto source = paths.find(alias.sourceId);
    if (source == paths.end() || source->second != alias.root || alias.id < 1 || alias.id > greatestActor ||
        paths.contains(alias.id) || !reader.rows.emplace(alias.id, alias.root).second)
      throw FormatError("Unverified original PC actor alias");
  }
  AddPcActors(tables, document.entries);
  for (const QzActorAlias267& alias : document.aliases) Add(tables, alias);
  // merge() leaves out keys that are already there. The checks have ruled those out, so all rows
  // move over.
  paths.merge(reader.rows);
}

void AppendPcActors(ActorPaths& paths, ActorTables& tables, const PcActorSet& set, const std::string& text,
                    const std::string& defenders) {
  Reader reader(paths, set);
  const QzPcActors document = reader.Read(text);
  // ReadDefenders checks and returns the whole list before the loop's first step, so no table has
  // changed if it throws.
  for (const QzRaceDefenderV125& defender : reader.ReadDefenders(defenders)) {
    // All ids of one defender share a single read-only body.
    const auto body = std::make_shared<const QzDefendingBody>(defender.body);
    for (int id : defender.ids) tables.defenders[id] = body;
    if (!defender.damage.empty()) tables.hurtModels.insert(defender.body.root);
  }
  AddPcActors(tables, document.entries);
  paths.merge(reader.rows);
}
