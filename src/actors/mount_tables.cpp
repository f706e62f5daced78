/*
 * Reads three catalogues about mounts into the actor tables: the folders of the newest mounts, the
 * clips they play during a rider's strikes, and how fast mounts run. Each Append checks the size
 * of the text first, then each row, and gathers the rows in a local table. The shared tables are
 * touched at the end, so a document that throws halfway leaves them as they were.
 */
#include "actors/mount_tables.h"

#include <algorithm>

#include "actors/actor_records.h"
#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {

// UTF-16 units
constexpr size_t longestSet = 32'768, longestStrikes = 1'000'000, longestRuns = 2'000'000;
constexpr int mostWeight = 1000;  // of all clips for waiting together
constexpr int schema = 1;
constexpr size_t mostStrikes = 1000, mostRuns = 512;
constexpr int firstStrike = 14, lastStrike = 16;       // motions
constexpr float shortestStrike = 0.02f, longest = 10;  // s, neither of them

// The sled must come without weights. Other mounts need weights of at most 100 each that add up to
// 1 to 1000: "60,40" gives 100 and passes, "0,0" doesn't.
void CheckWeights(int32_t mount, std::string_view weights) {
  if (mount == sled) {
    if (!weights.empty()) throw FormatError("Original sled has no WAIT registration");
    return;
  }
  int sum = 0;
  for (std::string_view piece : Split(weights, ',')) {
    const auto weight = ParseDigits<int32_t>(piece);
    if (!weight || *weight > 100) throw FormatError("Original mount idle weight");
    // Held at 1001, which is enough to fail the check below however many pieces follow.
    sum = std::min(sum + *weight, mostWeight + 1);
  }
  if (sum < 1 || sum > mostWeight) throw FormatError("Original mount relative weights");
}

}  // namespace

int QzMountActorSetV108::Append(ActorPaths& paths, ActorTables& tables, std::string_view text) {
  if (text.empty() || IsLonger(text, longestSet)) throw FormatError("Original mount catalogue size");
  ActorPaths rows;
  for (std::string_view line : Lines(text, SkipLines::White)) {
    const auto fields = Split(line, '\t');
    const auto id = fields.size() == 4 ? ParseDigits<int32_t>(fields[0]) : std::nullopt;
    // `emplace` stands last, so a row is stored only when its other fields have passed; it also
    // refuses a mount that comes twice in the text.
    if (!id || std::ranges::find(mountsV108, *id) == std::end(mountsV108) || paths.contains(*id) ||
        !IsHashed(fields[1], mountFolderV108, rootDigits, {"/"}) || fields[2] != "1" ||
        !rows.emplace(*id, fields[1]).second)
      throw FormatError("Unverified original mount registration");
    CheckWeights(*id, fields[3]);
  }
  // Each row is a different mount out of `mountsV108`, so the same count means that none is left
  // out.
  if (rows.size() != std::size(mountsV108)) throw FormatError("Incomplete original mount catalogue");
  // Nothing is lost in the merge, as rows whose number `paths` already had were refused above.
  paths.merge(rows);
  tables.bindIdle.insert(sled);
  return static_cast<int>(std::size(mountsV108));
}

void QzMountCombatCatalogue::Append(ActorTables& tables, const std::string& text) {
  Require<ArgumentError>(!text.empty() && !IsLonger(text, longestStrikes), "Mount motion catalogue size");
  const auto document = ReadRecord<QzMountStrikes>(text);
  Require<ArgumentError>(document && document->schema == schema && !document->profiles.empty() &&
                             document->profiles.size() <= mostStrikes,
                         "Mount motion catalogue");
  // Takes its type from the table it will replace, so the two can't drift apart.
  decltype(tables.mountStrikes) rows;
  std::unordered_set<int64_t> seen;
  for (const QzMountStrike& strike : document->profiles) {
    const auto isSafe = [](const std::string& path, std::string_view folder, std::string_view ending) {
      return IsInFolder(path, folder) && path.ends_with(ending) && path.find(':') == path.npos;
    };
    Require<ArgumentError>(strike.id > 0 && firstStrike <= strike.index && strike.index <= lastStrike &&
                               isSafe(strike.root, "actors/", "/") &&
                               isSafe(strike.clip, "combat/v070/mount-clips/", ".gr2") &&
                               strike.duration > shortestStrike && strike.duration < longest,
                           "Mount motion profile");
    // Motions are at most 16, so 32 places for each mount keep the keys apart: mount 5 with motion
    // 14 gives 174. The root isn't in this key, so a second root for the same mount and motion is
    // refused too.
    Require<ArgumentError>(seen.insert(int64_t{strike.id} * 32 + strike.index).second,
                           "Duplicate mount motion");
    rows[{strike.id, strike.index, strike.root}] = strike.clip;
  }
  // Replaces all earlier strikes, while the runs below are added to those already there.
  tables.mountStrikes = std::move(rows);
}

void QzMountMovementCatalogue::Append(ActorTables& tables, const std::string& text) {
  static const Pattern folder(
      "actors/(?:morv_mount|mounts_v2|custom_mounts_v1|mounts-v058|originals-v086|originals-v088)/"
      "[a-z0-9]+/");
  Require<ArgumentError>(!text.empty() && !IsLonger(text, longestRuns), "Mount movement size");
  const auto document = ReadRecord<QzMountRunData>(text);
  // Unlike the strikes, a document without profiles is accepted here and changes nothing.
  Require<ArgumentError>(document && document->schema == schema && document->profiles.size() <= mostRuns,
                         "Mount movement schema");
  decltype(tables.mountRuns) rows;
  std::unordered_set<int> seen;
  for (const QzMountRunProfile& run : document->profiles) {
    // A mount may come once in a document, even with another root.
    Require<ArgumentError>(1 <= run.id && run.id <= greatestActor && folder.Matches(run.root) &&
                               IsMountSpeed(run.speed) && seen.insert(run.id).second,
                           "Mount movement profile");
    rows[{run.id, run.root}] = run.speed;
  }
  // The merge keeps what is there: for a mount and root already in the table the earlier speed
  // stays.
  tables.mountRuns.merge(rows);
}
