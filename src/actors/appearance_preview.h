#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "assets/id_range.h"
#include "session/world_document.h"

inline constexpr IdRange previewItems{1, 2'000'000};  // others look like nothing

// What an item looks like on somebody, as the phone's asset module tells it.
struct QzPreviewFactsV167 {
  bool ready = false;  // it is known
  int vnum = 0;
  int type = 0, sub = 0;
  int mountRace = 0;        // of the mount that it summons
  std::vector<int> values;  // 3: a hair's look, 4: a mount's

  int Value(int index) const;
};

// People in panels, who wear what somebody has or might have.
struct QzAppearancePreviewV167 {
  enum Kind { None, Body, Hair, Weapon, Mount, Sash, Aura };  // of what one tries on
  static Kind Category(const QzPreviewFactsV167& item);
  static std::optional<QzActorSnapshot> Clone(const QzActorSnapshot& source, const QzPreviewFactsV167& item);
  // Somebody of the character list. The facts are those of their costumes.
  static std::optional<QzActorSnapshot> Selection(const QzCharacterSlot& character,
                                                  const QzPreviewFactsV167& body,
                                                  const QzPreviewFactsV167& hair,
                                                  const QzPreviewFactsV167& weapon);
  static std::string SelectionKey(const QzCharacterSlot& character);  // another text for another preview
};
