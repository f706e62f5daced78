/*
 * Walks through the bags, the quick slots and the chat as one routine, with items made up from the
 * catalogue. The first two steps only stay open for some seconds, while the chat waits for
 * somebody to type and then to close the editor. Those waits are bounded in frames, so the routine
 * ends even if nobody touches the phone. Each step logs its line when it is reached, and the last
 * line found shows where it stopped.
 */
#include "platform/interaction_probe.h"

#include <algorithm>

#include "assets/catalogues.h"
#include "engine/base/log.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/inventory.h"
#include "inventory/quick_desk.h"
#include "session/inventory_document.h"
#include "social/public_chat.h"
#include "social/social.h"
#include "ui/panels.h"

namespace {

constexpr int entryFrames = 1800, typingFrames = 2400;  // at most
constexpr double looking = 4;                           // s
constexpr size_t itemCount = 6, socketCount = 6, attributeCount = 7;

// Waits for the condition, but for no more than so many checks: 1800 are 30 s at 60 a second. The
// pause doesn't tell which of the two ended it, so callers test the condition again afterwards.
// The count lives in the lambda's own copy, hence mutable.
template <class Condition>
Pause Within(int frames, Condition condition) {
  return Until([condition, frames]() mutable { return condition() || --frames <= 0; });
}

// The first ones that have a picture.
QzInventory SomeItems(const Catalogues& catalogues) {
  std::vector<int64_t> known;
  for (const auto& [item, info] : catalogues.items)
    if (!info.icon.empty()) known.push_back(item);
  // Sorted before the cut, so the choice doesn't depend on the order in which the catalogue is
  // walked.
  std::ranges::sort(known);
  // Without the minimum, a short catalogue would be filled up with items numbered 0.
  known.resize(std::min(known.size(), itemCount));
  QzInventory inventory{.revision = 1};
  // The cell is the number of items so far, so they lie in cells 0, 1, 2 and on without gaps.
  for (const int64_t item : known)
    inventory.items.push_back({.window = ItemWindow::carried,
                               .cell = static_cast<int>(inventory.items.size()),
                               .vnum = item,
                               .count = 1,
                               .sockets = std::vector<int>(socketCount),
                               .attributes = std::vector<QzAttribute>(attributeCount)});
  return inventory;
}

}  // namespace

Routine InteractionProbeV182(QzMorvGame& game) {
  co_await Within(entryFrames, [&game] { return game.WorldShows(); });
  if (!game.offline || !game.WorldShows()) co_return;

  game.StandInDocuments().inventory = std::make_shared<const QzInventory>(SomeItems(*game.catalogues));
  game.items->pages->ShowMainBag();
  OpenPanel("Leltár");
  LogInfo("QZ_INTERACTION_182_INVENTORY_READY");
  co_await Seconds(looking);

  game.items->quickDesk->OpenQuickDesk256(0);
  LogInfo("QZ_INTERACTION_182_QUICK_READY");
  co_await Seconds(looking);

  Social& social = *game.social;
  // A reference, not a copy: the waits below have to see what is typed later.
  const std::string& draft = social.publicChat->publicDraft;
  // A draft left from before would otherwise pass for typed text.
  social.publicChat->publicDraft.clear();
  OpenPanel("Csevegés");
  LogInfo("QZ_INTERACTION_182_CHAT_READY");
  social.publicChat->Write();
  if (social.Typing()) LogInfo("QZ_INTERACTION_182_EDITOR_OPENED");
  // Ends at the first text, so the length logged is that of the draft at this moment, in UTF-16
  // units.
  co_await Within(typingFrames, [&draft] { return !draft.empty(); });
  if (!draft.empty())
    LogInfo("QZ_INTERACTION_182_DRAFT_RETAINED characters=" + std::to_string(Utf16Length(draft)));
  co_await Within(typingFrames, [&social] { return !social.Typing(); });
  // The draft is tested once more because closing the editor might have emptied it.
  if (!social.Typing() && !draft.empty()) LogInfo("QZ_INTERACTION_182_COMPLETE network_requests=0");
}
