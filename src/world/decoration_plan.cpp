/*
 * Picks decorations in one pass over the entries, keeping those whose distance from the centre is
 * within their own reach, then sorts them and cuts the list to its limit. It holds no state: the
 * caller passes in what is live and what has failed, and gets back ids alone.
 */
#include "world/decoration_plan.h"

#include <algorithm>

namespace {

using Entry = QzDecorationStreamPlan::Entry;

constexpr float activeMargin = 35;  // m, so that nothing comes and goes at an edge
constexpr float leastRadius = 1, mostRadius = 500, mostExtent = 2000;

bool IsSound(const Entry& entry) {  // a value that is no number isn't within the limits either
  return IsFinite(entry.Position) && entry.Radius >= leastRadius && entry.Radius <= mostRadius &&
         entry.Extent >= 0 && entry.Extent <= mostExtent;
}

}  // namespace

std::vector<int> QzDecorationStreamPlan::Select(std::span<const Entry> entries, Vec3 center,
                                                const Ids& active, const Ids& unavailable) {
  if (!IsFinite(center)) return {};
  struct Wanted {
    double distance;  // squared
    int id;
    auto operator<=>(const Wanted&) const = default;
  };
  std::vector<Wanted> wanted;
  Ids seen;
  seen.reserve(entries.size());
  for (const Entry& entry : entries) {
    // The id is noted before the other checks, so a later entry with the same id is skipped even
    // if the first was rejected.
    if (entry.Id < 0 || !seen.insert(entry.Id).second || !IsSound(entry) || unavailable.contains(entry.Id))
      continue;
    // With radius 180 and extent 5, one is made at 185 m but kept until 220 m.
    const double reach = double{entry.Radius} + entry.Extent + (active.contains(entry.Id) ? activeMargin : 0);
    const glm::dvec3 away = glm::dvec3(entry.Position) - glm::dvec3(center);
    const double distance = glm::dot(away, away);
    if (distance <= reach * reach) wanted.push_back({distance, entry.Id});
  }
  // Equal distances are ordered by id, so the cut at the limit is repeatable.
  std::ranges::sort(wanted);
  wanted.resize(std::min(wanted.size(), MaximumActive));
  std::vector<int> ids;
  for (const Wanted& each : wanted) ids.push_back(each.id);
  return ids;
}
