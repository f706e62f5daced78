#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

// The game's systems as the compass desk offers them: one card each, by category, to be searched.

enum class SystemCategory { Character, Progress, Social, Journals, Settings };

struct QzPcSystemEntryV156 {
  std::string_view route;  // the panel that it opens
  SystemCategory category;
  std::string_view hu, en;
  std::string_view hintHu, hintEn;
  std::string_view icon;  // a classic interface sprite
};

struct QzPcSystemsV156 {
  static std::span<const QzPcSystemEntryV156> Entries();
  // In their order. Accents and capitals don't matter; nothing finds everything.
  static std::vector<const QzPcSystemEntryV156*> Find(std::optional<SystemCategory> category,
                                                      std::string_view query);
};
