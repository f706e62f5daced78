/*
 * Fills MeleeTables with the player's strikes and the bodies they can hit, and works out how a
 * strike moves and reaches. Parse checks the main document, which AddSweptCombat then moves into
 * the tables. Further bodies go through AddDefenders, which gathers them aside and merges them
 * once all have passed. Their limits include the bodies already known, so the order of loading
 * matters. RootAt and ForwardReach count on the rising key times and filled lists that Parse
 * demands.
 */
#include "combat/melee_catalogue.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <unordered_set>

#include "assets/content_path.h"
#include "engine/base/find.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/utf8.h"
#include "models/motion_folders.h"

namespace {

constexpr int schema = 1;
constexpr size_t longestText = 4'000'000, longestAddition = 400'000;  // UTF-16 units
constexpr size_t mostBodies = 512, mostGroups = 8, mostSamples = 512, fewestKeys = 2, mostKeys = 1500;
constexpr float longestStrike = 10;                   // s
constexpr float groupSlack = 0.02f, slack = 0.01f;    // s that times may lie outside
constexpr float thickest = 500;                       // cm
constexpr float farthest = 20;                        // m that a strike carries
constexpr float leastReach = 0.5f, surePart = 0.15f;  // m
constexpr int reachParts = 24;                        // of a weapon, to find where it reaches

template <class Rows>
bool IsCount(const Rows& rows, size_t fewest, size_t most) {
  return fewest <= rows.size() && rows.size() <= most;
}

void CheckRoot(const QzSweepClip& clip) {
  // Times have to rise strictly, since RootAt divides by the gap between two neighbours. Starting
  // from -1 lets the first key be at 0.
  float last = -1;
  for (const QzMotionRoot& key : clip.root) {
    Require<ArgumentError>(
        key.t >= 0 && key.t > last && key.t <= clip.duration + slack && glm::length(key.Point()) <= farthest,
        "Melee root");
    last = key.t;
  }
}

void CheckGroups(const QzSweepClip& clip) {
  for (const QzSweepGroup& group : clip.groups) {
    // A group may run 0.02 s past its clip and a sample may lie 0.01 s outside its group, which
    // leaves room for rounded times.
    Require<ArgumentError>(group.start >= 0 && group.end >= group.start &&
                               group.end <= clip.duration + groupSlack &&
                               IsCount(group.samples, 1, mostSamples),
                           "Melee group");
    for (const QzSweepSample& sample : group.samples)
      Require<ArgumentError>(sample.radius > 0 && sample.radius <= thickest &&
                                 sample.t >= group.start - slack && sample.t <= group.end + slack,
                             "Melee sample");
  }
}

void CheckSpheres(const QzDefendingBody& body, const std::string& fault, const std::string& sphereFault) {
  Require<ArgumentError>(IsCount(body.spheres, 1, mostDefendingSpheres), fault);
  Require<ArgumentError>(std::ranges::all_of(body.spheres, &QzDefendingSphere::IsSound), sphereFault);
}

// One document of further bodies. Its faults begin with `name`.
struct Addition {
  int schema;
  size_t mostBodies;  // with those that are known
  std::string_view folders[2];
  std::string name;
};

void AddDefenders(MeleeTables& tables, const std::string& text, const Addition& addition) {
  Require<ArgumentError>(!IsLonger(text, longestAddition), addition.name + " catalogue size");
  auto document = ReadRecord<QzAdditionalDefenders>(text);
  // The limit is for known and new bodies together: with 500 known and a limit of 512, up to 12
  // may come. The subtraction is unsigned, so the tables must not hold more than the limit
  // beforehand. An empty document is refused.
  Require<ArgumentError>(document && document->schema == addition.schema &&
                             IsCount(document->bodies, 1, addition.mostBodies - tables.sweptBodies.size()),
                         addition.name + " catalogue");
  // Gathered here first, so that a fault in a later body leaves the tables as they were.
  std::unordered_map<std::string, QzDefendingBody> bodies;
  for (QzDefendingBody& body : document->bodies) {
    const std::string& root = body.root;
    const bool placed = std::ranges::any_of(
        addition.folders, [&](std::string_view folder) { return IsInFolder(root, folder); });
    // The folder must end with a slash, and must be new both to the tables and to this document.
    Require<ArgumentError>(placed && root.ends_with('/') && root.find_first_of(":\\") == root.npos &&
                               !tables.sweptBodies.contains(root) && !bodies.contains(root),
                           addition.name + " body");
    CheckSpheres(body, addition.name + " body", addition.name + " sphere");
    bodies.emplace(root, std::move(body));
  }
  // The names were checked against the tables, so every body moves over and none is left behind.
  tables.sweptBodies.merge(bodies);
}

}  // namespace

QzSweepData QzSweptCombat::Parse(const std::string& text) {
  Require<ArgumentError>(!text.empty() && !IsLonger(text, longestText), "Melee catalogue size");
  auto data = ReadRecord<QzSweepData>(text);
  Require<ArgumentError>(
      data && data->schema == schema && data->clips.size() == meleeClips && data->bodies.size() <= mostBodies,
      "Melee catalogue");
  // Holds views of names inside `data`, which therefore must not change while the checks run.
  // Clips and bodies share the set, so a name can't serve twice.
  std::unordered_set<std::string_view> seen;
  for (const QzSweepClip& clip : data->clips) {
    Require<ArgumentError>(QzPcCombatPresentation::ClipAllowed(clip.clip) && seen.insert(clip.clip).second &&
                               clip.duration > 0 && clip.duration <= longestStrike &&
                               IsCount(clip.groups, 1, mostGroups) &&
                               IsCount(clip.root, fewestKeys, mostKeys),
                           "Melee profile");
    CheckRoot(clip);
    CheckGroups(clip);
  }
  for (const QzDefendingBody& body : data->bodies) {
    Require<ArgumentError>(IsInFolder(body.root, "actors/") && seen.insert(body.root).second,
                           "Defending body");
    CheckSpheres(body, "Defending body", "Defending sphere");
  }
  // Moves the record out of its holder instead of copying the many samples. The views in `seen`
  // aren't used after this.
  return std::move(*data);
}

void AddSweptCombat(MeleeTables& tables, const std::string& text) {
  QzSweepData data = QzSweptCombat::Parse(text);
  // Strikes are replaced as a whole, while bodies are only added: a folder that the tables already
  // know keeps its old body.
  tables.sweptClips = std::move(data.clips);
  for (QzDefendingBody& body : data.bodies) {
    // The name is copied before the body is moved from, as it is needed for the key.
    const std::string root = body.root;
    tables.sweptBodies.emplace(root, std::move(body));
  }
}

void AddOriginalDefenders(MeleeTables& tables, const std::string& text) {
  AddDefenders(tables, text,
               {102, 512, {"actors/originals-v100/", "actors/originals-v101/"}, "Additional defending"});
}

void AddMissingDefenders(MeleeTables& tables, const std::string& text) {
  // Its limit of 768 is above the 512 of the other document, so load this one second; otherwise
  // the tables may already hold more than that one allows.
  AddDefenders(tables, text,
               {109, 768, {"actors/originals-v086/", "actors/kelvors-v093/"}, "Missing defending"});
}

const QzSweepClip* MeleeTables::FindClip(std::string_view file) const {
  return FindIn(sweptClips, file, &QzSweepClip::clip);
}

const QzSweepClip* MeleeTables::FirstStrike(int race, int subtype, bool mounted) const {
  return FindIf(sweptClips, [&](const QzSweepClip& each) {
    // Step 0 is the strike that opens a combo, so later steps of the same weapon don't match.
    return each.race == race && each.subtype == subtype && each.mounted == mounted && each.step == 0;
  });
}

Vec3 QzSweptCombat::RootAt(const QzSweepClip& clip, float t) {
  // Finds the first key at or after t. Times beyond either end get the nearest key's point, which
  // also means that next[-1] exists below.
  const auto next = std::ranges::lower_bound(clip.root, t, {}, &QzMotionRoot::t);
  if (next == clip.root.end()) return clip.root.back().Point();
  if (next == clip.root.begin()) return next->Point();
  const QzMotionRoot& last = next[-1];
  // Goes straight from key to key: between 0 s at z = 0 and 0.5 s at z = 1, a time of 0.2 is a
  // share of 0.4 and gives z = 0.4.
  return glm::mix(last.Point(), next->Point(), (t - last.t) / (next->t - last.t));
}

float QzSweptCombat::ForwardReach(const QzSweepClip& clip, float defenderRadius, float extra) {
  float best = 0;
  for (const QzSweepGroup& group : clip.groups)
    for (const QzSweepSample& sample : group.samples) {
      // The sample's points are relative to who strikes, so the way covered by then is added.
      const Vec3 holder = RootAt(clip, sample.t);
      // The radius of a sample is in cm and the rest in m, hence the 100.
      const float touch = sample.radius / 100 + defenderRadius + extra;
      for (int part = 0; part <= reachParts; ++part) {
        const float share = static_cast<float>(part) / reachParts;
        const Vec3 at = holder + glm::mix(sample.A(), sample.B(), share);
        // Finds the farthest centre straight ahead (x = 0) that this point still touches; height
        // is left out. With a touch of 0.5, a point at x = 0.3 and z = 1.2 reaches 1.2 + 0.4 =
        // 1.6. The condition keeps the root from being taken of a negative number.
        if (touch >= std::abs(at.x)) best = std::max(best, at.z + std::sqrt(touch * touch - at.x * at.x));
      }
    }
  // Takes off 0.15 m so that the strike surely touches at the distance returned: 1.6 becomes 1.45.
  // If nothing comes near the line ahead, the answer is 0.5.
  return std::max(leastReach, best - surePart);
}
