/*
 * Reads a table with one model a line, its path and a string of flags parted by a tab, and answers
 * from it whether a part has holes. The flags 010 stand for three parts, of which the middle one
 * has them. The constructor throws at the first bad row, so an object that exists holds only
 * checked rows.
 */
#include "world/world_materials.h"

#include "engine/base/errors.h"
#include "engine/text/pattern.h"
#include "engine/text/split.h"
#include "engine/text/utf8.h"

namespace {
constexpr size_t longestText = 2'000'000, mostModels = 10'000, mostParts = 2048;
}

QzWorldMaterialCatalogue::QzWorldMaterialCatalogue(std::string_view text) {
  static const Pattern model(
      R"(world/(?:models|static/all|dungeon-v101/static|patch-v103/static)/[a-f0-9]{64}\.qzs)");
  if (IsLonger(text, longestText)) throw ArgumentError("World material catalogue size");
  for (std::string_view line : Lines(text)) {
    const auto fields = Split(line, '\t');
    // A model listed twice is refused too, rather than letting one row win.
    if (fields.size() != 2 || !model.Matches(fields[0]) || fields[1].empty() ||
        fields[1].size() > mostParts || flags.contains(fields[0]))
      throw ArgumentError("World material mapping");
    if (fields[1].find_first_not_of("01") != std::string_view::npos)
      throw ArgumentError("World material flag");
    flags.emplace(fields[0], fields[1]);
    if (flags.size() > mostModels) throw ArgumentError("World material count");
  }
  if (flags.empty()) throw ArgumentError("Empty world material catalogue");
}

std::optional<bool> QzWorldMaterialCatalogue::TryCutout(std::string_view model, size_t part,
                                                        size_t parts) const {
  const auto found = flags.find(model);
  if (found == flags.end()) return std::nullopt;
  // Were the counts to differ, flags would fall on the wrong parts.
  if (part >= parts || found->second.size() != parts)
    throw ArgumentError("World material/mesh group mismatch");
  return found->second[part] == '1';
}
