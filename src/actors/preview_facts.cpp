/*
 * Asks the phone's asset module what an item looks like and keeps the answer per item, with a
 * pause between questions as long as the item isn't ready.
 */
#include "actors/preview_facts.h"

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "game/game.h"

namespace {
constexpr size_t mostKept = 96;
constexpr double tryPause = 0.25;  // s
}  // namespace

std::optional<QzPreviewFactsV167> PreviewFacts::PreviewFactsV167(int64_t item) {
  if (!previewItems.Contains(item)) return QzPreviewFactsV167{.ready = true};
  const int vnum = static_cast<int>(item);
  // A new item that finds the store full empties it altogether. This must happen before the
  // references into the map are taken below.
  if (asked.size() >= mostKept && !asked.contains(vnum)) asked.clear();
  auto& [facts, next] = asked[vnum];
  const double now = game.GetEngine().clock.Now();
  if (!facts.ready && now >= next) {
    // The pause is set before asking, so a failure waits, too: asked at 10 s, an unready item is
    // asked again from 10.25 s on.
    next = now + tryPause;
    facts = Ask(vnum);
  }
  if (!facts.ready) return {};
  return facts;
}

QzPreviewFactsV167 PreviewFacts::Ask(int item) const try {
  const auto module = game.GetEngine().modules.Find("hu.skelna.mobile.MorvAssetsNative");
  const auto text = module->Call<std::string>("previewFacts", PhoneObject::AssetManager, int32_t{item});
  return ReadRecord<QzPreviewFactsV167>(text).value_or(QzPreviewFactsV167());
} catch (const std::exception& failure) {
  LogWarning("QZ_V167_PREVIEW_FACTS_PENDING id=" + std::to_string(item) + " type=" + KindOf(failure));
  return {};
}
