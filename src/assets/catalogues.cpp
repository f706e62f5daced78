#include "assets/catalogues.h"

#include <optional>

#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"

namespace {

using Fields = std::vector<std::string_view>;

// Calls `take` with the number that a row begins with, and with all its fields.
template <class Id, class Take>
void ForEachRow(const std::string& text, size_t leastFields, Take take) {
  for (std::string_view line : Lines(text)) {
    const Fields fields = Split(line, '\t');
    if (fields.size() < leastFields) continue;
    if (const auto id = ParseInteger<Id>(fields[0])) take(*id, fields);
  }
}

// The same for tables whose fields are words.
template <class Take>
void ForEachWordRow(const std::string& text, Take take) {
  for (std::string_view line : Lines(text)) {
    const Fields words = SplitWords(Trim(line));
    if (words.size() < 2) continue;
    if (const auto id = ParseInteger<int32_t>(words[0])) take(*id, words[1]);
  }
}

std::string FieldOr(const Fields& fields, size_t index) {
  return index < fields.size() ? std::string(fields[index]) : std::string();
}

float Pixels(std::string_view field) {
  const auto number = ParseFloat(field);
  if (!number) throw FormatError("Skill icon");
  return *number;
}

}  // namespace

void Catalogues::Load(QzMorvNativeAssets& assets) {
  *this = {};
  ForEachRow<int32_t>(assets.Text("items/mob-names.tsv"), 2, [&](int32_t id, const Fields& fields) {
    if (fields.size() == 2) mobNames[id] = fields[1];
  });
  ReadActors(assets);
  ReadItems(assets);
  ReadAppearances(assets);
  ReadSkills(assets);
  ReadAttachments(assets);
  LoadItemIconsV069(assets);
}

void Catalogues::ReadActors(QzMorvNativeAssets& assets) {
  ForEachWordRow(assets.Text("actors/catalog.txt"),
                 [&](int32_t id, std::string_view path) { actorPaths[id] = path; });
}

void Catalogues::ReadItems(QzMorvNativeAssets& assets) {
  ForEachRow<int64_t>(assets.Text("items/catalog.tsv"), 4, [&](int64_t id, const Fields& fields) {
    items[id] = {std::string(fields[1]), std::string(fields[2]), std::string(fields[3])};
  });
}

void Catalogues::ReadAppearances(QzMorvNativeAssets& assets) {
  for (const std::string text = assets.Text("appearance/catalog.tsv"); std::string_view line : Lines(text)) {
    const Fields fields = Split(line, '\t');
    const auto side = fields.size() >= 4 ? ParseInteger<int32_t>(fields[1]) : std::nullopt;
    if (!side) continue;
    std::string key = std::string(fields[0]) + ':';
    if (fields[0] != "W") key += std::string(fields[1]) + ':';
    appearances[key + std::string(fields[2])] = {std::string(fields[3]), FieldOr(fields, 4), *side};
  }
  for (const std::string text = assets.Text("appearance/items.tsv"); std::string_view line : Lines(text)) {
    const Fields words = SplitWords(line);
    if (words.size() < 3) continue;
    const auto a = ParseInteger<int64_t>(words[0]), b = ParseInteger<int64_t>(words[1]),
               c = ParseInteger<int64_t>(words[2]);
    if (a && b && c) shapes.push_back({*a, *b, *c});
  }
}

void Catalogues::ReadSkills(QzMorvNativeAssets& assets) {
  ForEachRow<int32_t>(assets.Text("skills/morv-names.tsv"), 3, [&](int32_t id, const Fields& fields) {
    const auto duration = ParseFloat(fields[2]);
    if (!duration) return;
    skillNames[id] = fields[1];
    skillDurations[id] = *duration;
    if (fields.size() < 8) return;
    const float left = Pixels(fields[4]), top = Pixels(fields[5]), right = Pixels(fields[6]),
                bottom = Pixels(fields[7]);
    skillIcons[id] = {std::string(fields[3]), {left, top, right - left, bottom - top}};
    if (fields.size() == 10) skillMotions[std::string(fields[8]) + ':' + std::string(fields[9])] = id;
  });
}

void Catalogues::ReadAttachments(QzMorvNativeAssets& assets) {
  ForEachRow<int32_t>(assets.Text("attachments/v2/wings.tsv"), 2, [&](int32_t id, const Fields& fields) {
    wings[id] = {std::string(fields[1]), FieldOr(fields, 2)};
  });
  ForEachWordRow(assets.Text("attachments/v2/auras.tsv"),
                 [&](int32_t id, std::string_view effect) { auras[id] = effect; });
}

void Catalogues::LoadItemIconsV069(QzMorvNativeAssets& assets) {
  ForEachRow<int64_t>(assets.Text("items/icons-v069.tsv"), 2, [&](int64_t id, const Fields& fields) {
    const auto item = items.find(id);
    if (fields.size() == 2 && item != items.end() && fields[1].starts_with("items/icons/v069/") &&
        fields[1].find("..") == std::string_view::npos)
      item->second.icon = fields[1];
  });
}
