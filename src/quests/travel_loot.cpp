/*
 * Reads the loot catalogue from JSON, checks it as a whole and then answers which rows belong to a
 * place at a player's level. The constructor does the checking, so the lookups can dereference the
 * optional lists without asking again. The panel's measures are worked out separately, from the
 * safe area alone.
 */
#include "quests/travel_loot.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/base/find.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr int highestLevel = 500;
constexpr size_t longestDocument = 2'000'000, mostEntries = 128, longestKey = 70, mostLevels = 64,
                 mostRows = 4096, longestLabel = 600;

bool IsKey(std::string_view key) {
  return !key.empty() && key.size() <= longestKey && std::ranges::all_of(key, [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_';
  });
}

bool IsLabel(const std::optional<std::string>& label) { return label && Utf16Length(*label) <= longestLabel; }

bool IsSound(const QzTravelLootRow240& row) {
  return row.vnum >= 1 && row.category >= 0 && row.category < QzTravelLoot240::categories &&
         IsLabel(row.hu) && IsLabel(row.en);
}

void Check(const QzTravelLootEntry240& entry) {
  int before = 0;  // the highest level so far
  for (const QzTravelLootLevel240& level : *entry.levels) {
    // Slices must rise without touching: 1–30 and 31–60 pass, 1–30 and 30–60 don't, as 30 isn't
    // above 30. Gaps are allowed, and Rows finds nothing in them.
    Require(level.min > before && level.max >= level.min && level.max <= highestLevel && level.rows &&
                level.rows->size() <= mostRows,
            "Loot level slice");
    Require(std::ranges::all_of(*level.rows, IsSound), "Loot row");
    before = level.max;
  }
}

}  // namespace

QzTravelLoot240::QzTravelLoot240(std::string_view text) {
  Require(Utf16Length(text) <= longestDocument, "Loot catalogue size");
  auto read = ReadRecord<TravelLootDocument>(std::string(text));
  Require(read && read->version == TravelLootDocument::current && read->pcDisplayOnly && read->entries &&
              read->entries->size() <= mostEntries,
          "Loot catalogue");
  // A key may stand once as a map and once as a dungeon. The set holds views into the entries'
  // keys, so the entries must stay put during the loop.
  std::set<std::pair<bool, std::string_view>> known;
  for (const QzTravelLootEntry240& entry : *read->entries) {
    Require(IsKey(entry.key) && known.emplace(entry.dungeon, entry.key).second && entry.levels &&
                entry.levels->size() <= mostLevels,
            "Loot destination");
    Check(entry);
  }
  entries = std::move(*read->entries);
}

const QzTravelLootEntry240* QzTravelLoot240::Find(std::string_view key, bool dungeon) const {
  return FindIf(entries, [&](const auto& entry) { return entry.key == key && entry.dungeon == dungeon; });
}

std::span<const QzTravelLootRow240> QzTravelLoot240::Rows(std::string_view key, bool dungeon,
                                                          int level) const {
  const QzTravelLootEntry240* entry = Find(key, dungeon);
  // A level above 500 is read as 500 below. The span returned points into this catalogue and
  // mustn't outlive it.
  if (!entry || level <= 0) return {};
  for (const QzTravelLootLevel240& slice : *entry->levels)
    if (const int known = std::min(level, highestLevel); known >= slice.min && known <= slice.max)
      return *slice.rows;
  return {};
}

TravelLootLayout::TravelLootLayout(const Rect& s) {
  frame = {s.x + 12, s.y + 8, s.width - 24, s.height - 16};
  list = {frame.x + 18, frame.y + 192, std::floor(frame.width * 0.55f) - 28, frame.height - 265};
  const float left = list.Right() + 14;
  detail = {left, list.y, frame.Right() - 18 - left, list.height};
  // Rows are 61 apart. A safe area 720 high leaves a list of 439, so 7 rows; the count stays
  // within 3 and 8.
  const int room = static_cast<int>(list.height / 61);
  onPage = room < 4 ? 3 : std::min(room, 8);
}
