#pragma once
#include <cstdint>
#include <optional>

#include "session/quick_slots_document.h"

// One change of a quick slot, made from what the server last told. It is sent only while that still holds,
// once, and then watched until the server has done it or something else.
class QzQuickEdit256 {
 public:
  enum class Result { Waiting, Confirmed, Uncertain, Ended, Rejected };

  // None: it can't be changed, or holds that already. `content` tells nothing of its place; type 0 empties
  // it.
  static std::optional<QzQuickEdit256> Plan(const QzQuickSnapshot* told, int index,
                                            const QzQuickSlot& content);

  bool CanSubmit(const QzQuickSnapshot* told) const;
  Result Observe(const QzQuickSnapshot* told, int64_t owner, int64_t worldEpoch, double elapsed) const;
  const QzQuickSlot& Desired() const { return desired; }

 private:
  QzQuickEdit256(const QzQuickSnapshot& told, const QzQuickSlot& before, const QzQuickSlot& desired);
  bool SameSituation(const QzQuickSnapshot& told) const;

  int64_t owner, worldEpoch;
  int revision;
  QzQuickSlot before, desired;
};

// Both hold the same thing, wherever they are.
bool SameContent(const QzQuickSlot& one, const QzQuickSlot& other);
