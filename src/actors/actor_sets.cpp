/*
 * Checks the text of a catalogue layer row by row and writes to the shared tables after the last
 * check, so a throw leaves them as they were. Rows are first gathered in local maps or sets, which
 * also catch numbers that occur twice; a count at the end then tells whether some are missing. The
 * aliases borrow folder and motion from actors that are in the tables already, so their sources
 * have to be loaded before them. The foxes are the exception among the actors: they are written
 * over what is there.
 */
#include "actors/actor_sets.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

// UTF-16 units
constexpr size_t longestNpcs = 4'096, longestOriginals = 131'072, longestCreatures = 32'768,
                 longestFoxes = 8'192, longestRemaps = 16'000, longestReactions = 262'144, longestRoot = 240;
// The bounds themselves still pass: 2 and 64 remaps are fine, 1 and 65 are not, and the 513th
// reaction is refused.
constexpr size_t fewestRemaps = 2, mostRemaps = 64, mostReactions = 512;

// Adds what has been checked.
void Add(ActorPaths& paths, ActorTables& tables, NpcMotions motions) {
  for (auto& [id, motion] : motions) {
    // The folder is copied before the motion is moved away in the next step; the other way round
    // it would be read from an emptied entry.
    paths[id] = motion.Root;
    tables.motions[id] = std::move(motion);
  }
}

// Assigns by key, so an actor that is there already gets a new folder, motion and remaps together.
// The arctic foxes depend on that; the extra creatures have been checked to be new.
void Add(ActorPaths& paths, ActorTables& tables, const std::vector<QzExtraCreature>& creatures) {
  for (const QzExtraCreature& creature : creatures) {
    paths[creature.id] = creature.root;
    tables.motions[creature.id] = {creature.root, creature.weights, creature.run};
    tables.remaps[creature.id] = creature.remaps;
  }
}

bool AreShares(const std::vector<int>& weights) {
  // The range is checked before the sum is taken, so that a negative share can't make up for one
  // that is too great: {150, -50} adds up to 100 but is refused. {70, 30} and {100} pass, {60, 50}
  // fails with 110.
  return !weights.empty() && weights.size() <= mostIdleWeights &&
         std::ranges::all_of(weights, [](int weight) { return 0 <= weight && weight <= 100; }) &&
         std::accumulate(weights.begin(), weights.end(), 0) == 100;
}

// Turns "70,30" into {70, 30}. A piece that is no number and shares that don't add up to 100 have
// errors of their own.
std::vector<int> ReadWeights(std::string_view text) {
  std::vector<int> weights;
  for (std::string_view piece : Split(text, ',')) {
    const auto weight = ParseDigits<int32_t>(piece);
    if (!weight) throw FormatError("Invalid original idle weights");
    weights.push_back(*weight);
  }
  if (!AreShares(weights)) throw FormatError("Invalid original idle distribution");
  return weights;
}

// Needs a root that has been checked already, as the targets are measured by it. With the root
// "actors/x/" a target may be "actors/x/textures/material3.dds". A source may occur once, while
// two sources may share a target.
void CheckRemaps(const QzExtraCreature& creature) {
  static const Pattern target(R"(textures/material[0-9]+\.dds)");
  // The views point into creature.remaps, which outlives this set.
  std::set<std::string_view> sources;
  for (std::string_view pair : Split(creature.remaps, '|')) {
    const auto sides = Split(pair, '=');
    // The order counts: the number of sides is checked before they are read, and starts_with comes
    // before substr, which would throw its own exception if the root were longer than the target.
    const bool sound = sides.size() == 2 &&
                       (IsInFolder(sides[0], "dovra work/") || IsInFolder(sides[0], "d:/dovra work/")) &&
                       !HasControl(sides[0]) && sides[1].starts_with(creature.root) &&
                       target.Matches(sides[1].substr(creature.root.size()));
    if (!sound || !sources.insert(sides[0]).second) throw FormatError("Unverified original material remap");
  }
  if (sources.size() < fewestRemaps || sources.size() > mostRemaps)
    throw FormatError("Incomplete original material paths");
}

void ReadAliases(const ActorPaths& paths, const ActorTables& tables, std::string_view text, ActorPaths& rows,
                 NpcMotions& motions) {
  // A row is the new number, the number of the source and the folder of the source. Sources are
  // looked up in `paths`, which doesn't change here, so an alias can't borrow from another alias
  // of the same text.
  for (std::string_view line : Lines(text, SkipLines::Empty)) {
    const auto fields = Split(line, '\t');
    const auto id = fields.size() == 3 ? ParseDigits<int32_t>(fields[0]) : std::nullopt;
    const auto source = id ? ParseDigits<int32_t>(fields[1]) : std::nullopt;
    // A wrong count of fields or a bad number ends up here as paths.end(). The condition below
    // tests that first, and so never reads an empty id or a missing field.
    const auto known = source ? paths.find(*source) : paths.end();
    if (known == paths.end() || fields[2] != known->second || *id < 1 || *id > greatestActor ||
        paths.contains(*id) || !rows.emplace(*id, known->second).second)
      throw FormatError("Unverified PC actor alias");
    // The motion is copied under the new number. If the source has none, the alias gets its folder
    // alone.
    if (auto motion = tables.MotionOf(*source, known->second)) motions[*id] = std::move(*motion);
  }
  // At this point `rows` holds nothing but aliases. ReadDungeon counts on this exact number, so it
  // has to run second.
  if (rows.size() != aliasesV100) throw FormatError("Incomplete original alias set");
}

// A row is number, folder, "0" or "1" for a clip for running, and the weights. As `rows` has the
// aliases already, a number that is also an alias fails at emplace.
void ReadDungeon(const ActorPaths& paths, std::string_view text, ActorPaths& rows, NpcMotions& motions) {
  for (std::string_view line : Lines(text, SkipLines::Empty)) {
    const auto fields = Split(line, '\t');
    const auto id = fields.size() == 4 ? ParseDigits<int32_t>(fields[0]) : std::nullopt;
    if (!id || !dungeonActorsV100.Contains(*id) || paths.contains(*id) ||
        !IsHashed(fields[1], dungeonFolderV100, rootDigits, {"/"}) ||
        (fields[2] != "0" && fields[2] != "1") || !rows.emplace(*id, fields[1]).second)
      throw FormatError("Unverified original dungeon actor");
    motions[*id] = {std::string(fields[1]), ReadWeights(fields[3]), fields[2] == "1"};
  }
  // The aliases are taken off, as both kinds share `rows`. This can't go below zero, because
  // ReadAliases has made sure of their number.
  const size_t count = rows.size() - aliasesV100;
  if (count < fewestDungeonActorsV100 || count > mostDungeonActorsV100)
    throw FormatError("Incomplete original dungeon set");
}

}  // namespace

void AppendNpcsV057(ActorPaths& paths, ActorTables& tables, std::string_view text) {
  if (IsLonger(text, longestNpcs)) throw FormatError("Hibás eredeti NPC-katalógus.");
  NpcMotions rows;
  for (std::string_view line : Lines(text)) {
    const auto fields = Split(line, '\t');
    const auto id = fields.size() == 2 ? ParseDigits<int32_t>(fields[0]) : std::nullopt;
    if (!id) throw FormatError("Hibás NPC-azonosító.");
    // The folder isn't taken on trust from the text: it must be the one that follows from the
    // table's own entry for this number.
    const auto* known = FindIn(npcsV057, *id, &KnownActor::id);
    if (!known || fields[1] != known->Root(npcFolderV057) || paths.contains(*id) ||
        !rows.emplace(*id, QzNpcMotionPolicy::MotionOf(*known, fields[1])).second)
      throw FormatError("Nem igazolt NPC-útvonal vagy ütközés.");
  }
  // Unknown and repeated numbers have been refused by now, so a smaller count means that somebody
  // is missing.
  if (rows.size() != std::size(npcsV057)) throw FormatError("Hiányos NPC-katalógus.");
  Add(paths, tables, std::move(rows));
}

void QzOriginalActorSetV100::Append(ActorPaths& paths, ActorTables& tables, std::string_view aliases,
                                    std::string_view dungeon) {
  if (IsLonger(aliases, longestOriginals) || IsLonger(dungeon, longestOriginals))
    throw FormatError("Original actor input size");
  ActorPaths rows;
  NpcMotions motions;
  ReadAliases(paths, tables, aliases, rows, motions);
  ReadDungeon(paths, dungeon, rows, motions);
  // merge moves over what isn't there yet. The numbers are new to `paths`, so all rows go in; a
  // motion that the tables have for such a number would stay, unlike with Add.
  paths.merge(rows);
  tables.motions.merge(motions);
}

void QzExtraCreatureCatalogue::Append(ActorPaths& paths, ActorTables& tables, const std::string& text) {
  if (IsLonger(text, longestCreatures)) throw FormatError("Extra creature metadata size");
  // A document without a result counts as an empty one. The loop then has nothing to do, and the
  // count below refuses it.
  const auto document = ReadRecord<QzExtraCreatureData>(text).value_or(QzExtraCreatureData());
  std::set<int> seen;
  for (const QzExtraCreature& creature : document.entries) {
    const bool known = std::ranges::find(extraCreaturesV101, creature.id) != std::end(extraCreaturesV101);
    if (!known || !seen.insert(creature.id).second || paths.contains(creature.id) ||
        !IsHashed(creature.root, creatureFolderV101, rootDigits, {"/"}) || !AreShares(creature.weights) ||
        IsLonger(creature.remaps, longestRemaps))
      throw FormatError("Unverified original extra creature");
    CheckRemaps(creature);
  }
  if (seen.size() != std::size(extraCreaturesV101))
    throw FormatError("Incomplete original extra creature set");
  Add(paths, tables, document.entries);
}

void QzArcticFoxSet268::Append(ActorPaths& paths, ActorTables& tables, const std::string& text) {
  if (IsLonger(text, longestFoxes)) throw FormatError("Arctic fox catalogue size");
  const auto document = ReadRecord<QzArcticFoxCatalogue268>(text);
  if (!document || document->schema != arcticFoxSchema || document->entries.size() != arcticFoxes268.Count())
    throw FormatError("Arctic fox catalogue version");
  std::set<int> seen;  // as many as there must be, and all different: none is missing
  // paths.contains isn't asked here, since these may take the place of others. The remaps are
  // compared with one fixed text, which makes CheckRemaps needless.
  for (const QzExtraCreature& fox : document->entries)
    if (!arcticFoxes268.Contains(fox.id) || !seen.insert(fox.id).second || fox.root != arcticFolder ||
        fox.remaps != arcticFoxRemaps || !fox.run || !std::ranges::equal(fox.weights, arcticFoxWeights))
      throw FormatError("Unverified original arctic fox");
  Add(paths, tables, document->entries);
}

void QzCombatReactionCatalogue::Append(ActorTables& tables, std::string_view text) {
  if (IsLonger(text, longestReactions)) throw ArgumentError("Reaction catalogue size");
  std::unordered_set<std::string> rows;
  for (std::string_view line : Lines(text)) {
    const auto fields = Split(line, '\t');
    const std::string root(fields[0]);
    // The length 4 makes the zero character one of those searched for; without it the view would
    // end before it. The second field must be the folder with "damage.gr2" after it, so keeping
    // the folder is enough to name the clip later. As the limit of 240 is for the whole clip path,
    // 230 are left for the folder.
    if (fields.size() != 2 || rows.size() == mostReactions || !IsInFolder(root, "actors/") ||
        !root.ends_with('/') || root.find_first_of(std::string_view(":\\\r\0", 4)) != root.npos ||
        fields[1] != HurtClipIn(root) || IsLonger(fields[1], longestRoot) || !rows.insert(root).second)
      throw ArgumentError("Reaction catalogue row");
  }
  if (rows.empty()) throw ArgumentError("Empty reaction catalogue");
  tables.hurtModels.merge(rows);
}
