/*
 * Turns the text of the content's tables into the members of `Catalogues`. The Read functions pass
 * over rows that don't fit, and where a key comes twice the later row replaces the earlier. The
 * Load functions throw instead, also at a repeated key, and what they had entered until then stays
 * in the tables.
 */
#include "assets/catalogues.h"

#include <optional>

#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "session/character_policy.h"
#include "session/starter_choices.h"

namespace {

constexpr float shortestFlap = 0.5f, longestFlap = 20;  // s, neither of them
constexpr int32_t greatestShape = 2'000'000;

using Fields = std::vector<std::string_view>;

// Calls `take` with the number that a row begins with, and with all its fields.
template <class Take>
void ForEachRow(std::string_view text, size_t leastFields, Take take) {
  for (std::string_view line : Lines(text)) {
    const Fields fields = Split(line, '\t');
    // Longer rows go through; a `take` that wants an exact number of fields has to test it itself.
    // A heading is passed over because its first field is no number.
    if (fields.size() < leastFields) continue;
    if (const auto id = ParseInteger<int32_t>(fields[0])) take(*id, fields);
  }
}

// The same for tables whose fields are words.
template <class Take>
void ForEachWordRow(std::string_view text, Take take) {
  for (std::string_view line : Lines(text)) {
    const Fields words = SplitWords(Trim(line));
    if (words.size() < 2) continue;
    // Only the second word is handed on, and whatever follows it in the row is ignored.
    if (const auto id = ParseInteger<int32_t>(words[0])) take(*id, words[1]);
  }
}

std::string FieldOr(const Fields& fields, size_t index) {
  // For columns that a row may leave out: a missing one reads as empty.
  return index < fields.size() ? std::string(fields[index]) : std::string();
}

float Pixels(std::string_view field) {
  const auto number = ParseFloat(field);
  if (!number) throw FormatError("Skill icon");
  return *number;
}

bool ValidWing267(const QzWingBinding267& wing) {
  // Static, so that the pattern is built at the first binding and not again for each.
  static const Pattern remap(R"(d:/dovra work/qz_wings_r244/[a-z_]+/detail_surface\.tga=)"
                             R"(appearance/textures/v267/[a-f0-9]{64}\.dds)");
  // The model's path is put together again from the binding's own hash and compared, so the two
  // can't disagree.
  return fittedWings.Contains(wing.id) && playerRaces.Contains(wing.race) && wing.bones == fittedWingBones &&
         wing.sourceSha256.size() == fileDigits && IsLowerHex(wing.sourceSha256) &&
         wing.model == std::string(wingFolder) + wing.sourceSha256 + ".gr2" && remap.Matches(wing.remap) &&
         wing.animationSeconds > shortestFlap && wing.animationSeconds < longestFlap;
}

}  // namespace

int Catalogues::StarterShape(int64_t item) const {
  const auto known = starterShapes.find(static_cast<int32_t>(item));
  return known != starterShapes.end() ? known->second : 0;
}

void ReadMobNames(Catalogues& tables, std::string_view text) {
  ForEachRow(text, 2, [&](int32_t id, const Fields& fields) {
    if (fields.size() == 2) tables.mobNames[id] = fields[1];
  });
}

void ReadActors(Catalogues& tables, std::string_view text) {
  ForEachWordRow(text, [&](int32_t id, std::string_view path) { tables.actorPaths[id] = path; });
}

void ReadAppearances(Catalogues& tables, std::string_view text) {
  for (std::string_view line : Lines(text)) {
    const Fields fields = Split(line, '\t');
    // The number of fields is tested first, as fields[1] to fields[3] are used without another
    // test.
    const auto side = fields.size() >= 4 ? ParseInteger<int32_t>(fields[1]) : std::nullopt;
    if (!side) continue;
    std::string key = std::string(fields[0]) + ':';
    // Weapons leave the side out of the key: kind W and id 19 give "W:19", while another kind K
    // with side 1 gives "K:1:19". Their side must still be a number and is kept in the value, so
    // weapon rows that differ only in side replace each other.
    if (fields[0] != "W") key += std::string(fields[1]) + ':';
    tables.appearances[key + std::string(fields[2])] = {std::string(fields[3]), FieldOr(fields, 4), *side};
  }
}

void ReadShapes(Catalogues& tables, std::string_view text) {
  for (std::string_view line : Lines(text)) {
    const Fields words = SplitWords(line);
    if (words.size() < 3) continue;
    const auto a = ParseInteger<int64_t>(words[0]), b = ParseInteger<int64_t>(words[1]),
               c = ParseInteger<int64_t>(words[2]);
    // Appended in the file's order; rows that repeat are all kept.
    if (a && b && c) tables.shapes.push_back({*a, *b, *c});
  }
}

void ReadSkills(Catalogues& tables, std::string_view text) {
  ForEachRow(text, 3, [&](int32_t id, const Fields& fields) {
    // Parsed before anything is stored, so a skill never gets a name without a duration.
    const auto duration = ParseFloat(fields[2]);
    if (!duration) return;
    tables.skillNames[id] = fields[1];
    tables.skillDurations[id] = *duration;
    // Rows of three to seven fields are complete too: they give a name and a duration but no icon.
    if (fields.size() < 8) return;
    const float left = Pixels(fields[4]), top = Pixels(fields[5]), right = Pixels(fields[6]),
                bottom = Pixels(fields[7]);
    // The file gives edges, the crop wants a corner and a size: 32, 64, 64, 96 become {32, 64, 32,
    // 32}.
    tables.skillIcons[id] = {std::string(fields[3]), {left, top, right - left, bottom - top}};
    // Only rows of exactly ten fields name a motion. Skills that share one leave the last of them
    // in the table.
    if (fields.size() == 10) tables.skillMotions[std::string(fields[8]) + ':' + std::string(fields[9])] = id;
  });
}

void ReadWings(Catalogues& tables, std::string_view text) {
  ForEachRow(text, 2, [&](int32_t id, const Fields& fields) {
    tables.wings[id] = {std::string(fields[1]), FieldOr(fields, 2)};
  });
}

void ReadAuras(Catalogues& tables, std::string_view text) {
  ForEachWordRow(text, [&](int32_t id, std::string_view effect) { tables.auras[id] = effect; });
}

void LoadWings267(Catalogues& tables, const std::string& text) {
  const auto document = ReadRecord<QzWingCatalogue267>(text);
  // The count has to match exactly. As repeated keys are refused below, that many different pairs
  // of wing and race are there at the end.
  if (!document || document->schema != fittedWingSchema || document->entries.size() != fittedWingCount)
    throw FormatError("Fitted wing catalogue");
  for (const QzWingBinding267& wing : document->entries) {
    if (!ValidWing267(wing)) throw FormatError("Fitted wing binding");
    const std::string key = WingKey(wing.id, wing.race);
    // emplace leaves an existing entry alone and reports false, which is how a repeated pair is
    // noticed.
    if (!tables.fittedWings267.emplace(key, Appearance{wing.model, wing.remap}).second)
      throw DuplicateKeyError(key);
  }
}

void LoadStarterChoices(Catalogues& tables, std::string_view text) {
  for (std::string_view line : Lines(text, SkipLines::White)) {
    const Fields fields = Split(line, '\t');
    const auto item = fields.size() == 3 ? ParseInteger<int32_t>(fields[1]) : std::nullopt;
    // There is a shape only if there was an item, so the test below may read *item once `shape`
    // has passed.
    const auto shape = item ? ParseInteger<int32_t>(fields[2]) : std::nullopt;
    if (!shape || *shape < 1 || *shape > greatestShape || !QzStarterChoices::Contains(fields[0], *item) ||
        !tables.starterShapes.emplace(*item, *shape).second)
      throw FormatError("STARTER_CATALOGUE");
  }
  // No item can be counted twice, so a smaller table means that a choice has no row.
  if (tables.starterShapes.size() != starterCount) throw FormatError("STARTER_CATALOGUE_INCOMPLETE");
}
