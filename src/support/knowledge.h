#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "support/guide_book.h"
#include "support/item_sources.h"

class QzMorvGame;

// What the game's guide knows. Each of its files is read when it is first asked for, once in a run.
class Knowledge {
 public:
  explicit Knowledge(QzMorvGame& game) : game(game) {}

  const QzMobileGuideData* EnsureGuide();                       // none: it can't be read
  std::string GuideSourcesText267(int64_t item, bool english);  // begins with an empty line; never empty
  const QzGuideNpc* FindNpc(int race);                          // the first that the guide tells of

 private:
  void EnsureGuideSources267();

  QzMorvGame& game;
  std::optional<QzMobileGuideData> guide;
  std::optional<ItemSources> sources;
  bool guideAttempted = false, guideSourcesTried267 = false;
};
