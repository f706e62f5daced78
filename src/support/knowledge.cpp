/*
 * Loads the guide's catalogue and the item sources from the assets and answers from them. The two
 * are independent: if one can't be read, the other still works. Each load sets its flag before it
 * reads, so a failure is logged once, leaves the optional empty, and later calls go straight to
 * the answer for missing data.
 */
#include "support/knowledge.h"

#include <algorithm>
#include <utility>

#include "assets/native_assets.h"
#include "engine/base/log.h"
#include "engine/base/require.h"
#include "engine/json/record.h"
#include "game/game.h"
#include "support/controls_guide.h"
#include "ui/language_pick.h"

namespace {

constexpr size_t shortestBook = 64, longestBook = 4'194'304, mostSourcesShown = 12;

QzMobileGuideData ReadGuide(const std::string& text) {
  // The size is checked before parsing; both limits are themselves allowed.
  Require(text.size() >= shortestBook && text.size() <= longestBook, "Guide size");
  auto book = ReadRecord<QzMobileGuideData>(text);
  Require(book && book->Valid(), "Guide");
  return std::move(*book);
}

}  // namespace

const QzMobileGuideData* Knowledge::EnsureGuide() {
  if (!std::exchange(guideAttempted, true)) {
    try {
      guide = ReadGuide(game.assets->Text("ui/guide-v065/catalog.json"));
    } catch (const std::exception& failure) {
      LogWarning("QZ_V065_GUIDE_DATA_UNAVAILABLE " + KindOf(failure));
    }
    // This has a try of its own, so that a failing extension doesn't cost the guide: the
    // assignment is then never reached and guide still holds a book.
    if (guide) try {
        guide = QzMobileControlsGuide254::Extend(*guide);
      } catch (const std::exception&) {
        LogWarning("QZ_CONTROLS254_GUIDE_EXTENSION_UNAVAILABLE");
      }
  }
  // The guide isn't assigned again after the first call, so callers may keep pointers into it
  // while this object lives.
  return guide ? &*guide : nullptr;
}

const QzGuideNpc* Knowledge::FindNpc(int race) {
  const QzMobileGuideData* book = EnsureGuide();
  if (!book) return nullptr;
  // Topics are searched in the guide's order, so a race that stands in several topics gives the
  // earliest entry.
  for (const QzGuideTopic& topic : book->topics)
    for (const QzGuideNpc& npc : topic.npcs)
      if (npc.race == race) return &npc;
  return nullptr;
}

void Knowledge::EnsureGuideSources267() {
  if (std::exchange(guideSourcesTried267, true)) return;
  try {
    sources.emplace(game.assets->Text("ui/qz67/item-sources.json"));
  } catch (const std::exception& failure) {
    LogWarning("QZ67_GUIDE_SOURCES_UNAVAILABLE " + KindOf(failure));
  }
}

std::string Knowledge::GuideSourcesText267(int64_t item, bool english) {
  EnsureGuideSources267();
  // Sources that couldn't be loaded look the same as an item without rows: both lead to the advice
  // to ask support.
  const auto rows = sources ? sources->Of(item) : std::vector<const QzGuideSourceRow267*>();
  std::string text = "\n\n";
  if (rows.empty())
    return text +=
           LL("Ehhez a tárgyhoz még nincs ellenőrzött beszerzési hely a katalógusban. Kérj segítséget az "
              "ügyintézőtől; ne költs kitalált lelőhelyre.",
              "This item has no verified acquisition source in the catalogue yet. Ask support instead "
              "of spending resources on an unverified location.",
              english);
  text += LL("HOL SZEREZHETŐ MEG?", "WHERE CAN I GET IT?", english);
  for (size_t i = 0; i < std::min(rows.size(), mostSourcesShown); ++i) {
    const QzGuideSourceRow267& row = *rows[i];
    text += "\n\n";
    text += LL(row.titleHu, row.titleEn, english);
    text += '\n';
    text += LL(row.detailHu, row.detailEn, english);
  }
  // With 12 rows all are written and this line stays away; with 15 the first 12 are written and it
  // follows.
  if (rows.size() > mostSourcesShown) {
    text += '\n';
    text += LL("További ellenőrzött lehetőségek is szerepelnek a PC-útmutatóban.",
               "More verified sources are listed in the PC guide.", english);
  }
  return text;
}
