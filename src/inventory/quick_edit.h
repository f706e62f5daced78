#pragma once
#include <cstdint>
#include <optional>

#include "game/server_request.h"
#include "session/quick_slots_document.h"

// One change of a quick slot, made from what the server last told. It is sent only while that still holds,
// and once.
class QzQuickEdit256 {
 public:
  // None: it can't be changed, or holds that already. `content` tells nothing of its place; type 0 empties
  // it.
  static std::optional<QzQuickEdit256> Plan(const QzQuickSnapshot* told, int index,
                                            const QzQuickSlot& content);

  bool CanSubmit(const QzQuickSnapshot* told) const;
  ServerRequest::Answer Observe(const QzQuickSnapshot* told) const;  // once it was sent
  const QzQuickSlot& Desired() const { return desired; }
  bool operator==(const QzQuickEdit256&) const = default;

 private:
  QzQuickEdit256(const QzQuickSnapshot& told, const QzQuickSlot& before, const QzQuickSlot& desired);

  int64_t owner, worldEpoch;
  int revision;
  QzQuickSlot before, desired;
};

// Both hold the same thing, wherever they are.
bool SameContent(const QzQuickSlot& one, const QzQuickSlot& other);
