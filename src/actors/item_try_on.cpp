#include "actors/item_try_on.h"

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "game/game.h"
#include "game/layers.h"
#include "session/world_document.h"

ItemTryOn::ItemTryOn(QzMorvGame& game) : game(game), facts(game), figure(game, tryOnLayer, "Qz felpróbálás") {
  figure.angle = 335;
}

void ItemTryOn::Release() {
  figure.Release();
  shown = 0;
}

bool ItemTryOn::Draw(int64_t item, const Rect& area) {
  if (shown != item) {
    const auto looks = facts.PreviewFactsV167(item);
    if (!looks) return false;
    shown = item;
    Show(*looks);
  }
  figure.Draw(area, 1, false);
  return figure.Ready();
}

void ItemTryOn::Show(const QzPreviewFactsV167& looks) {
  figure.Release();
  const auto wearer = QzAppearancePreviewV167::Clone(*game.state->main, looks);
  if (!wearer) return;
  try {
    figure.Show(*wearer, true);
  } catch (const std::exception& failure) {
    LogWarning("QZ_MALL_PREVIEW_FAILED item=" + std::to_string(shown) + " type=" + KindOf(failure));
  }
}
