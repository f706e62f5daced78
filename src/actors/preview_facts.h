#pragma once
#include <cstdint>
#include <optional>
#include <unordered_map>

#include "actors/appearance_preview.h"

class QzMorvGame;

// What items look like, asked from the phone's asset module and kept.
class PreviewFacts {
 public:
  explicit PreviewFacts(const QzMorvGame& game) : game(game) {}

  // None: it isn't known yet; ask again in a later frame. Nothing (0) is known to look like nothing.
  std::optional<QzPreviewFactsV167> PreviewFactsV167(int64_t item);

 private:
  struct Entry {
    QzPreviewFactsV167 facts;
    double next = 0;  // s; when to ask again, unless it is known
  };
  QzPreviewFactsV167 Ask(int item) const;

  const QzMorvGame& game;
  std::unordered_map<int, Entry> asked;
};
