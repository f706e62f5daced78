/*
 * Dresses a copy of the player in an item and draws that figure in a panel. Draw goes through Try,
 * which starts over when the item or the player's looks differ from those of the last call, then
 * asks for the preview facts until they come and hands them to Show. What Show returns stays in
 * `state`, so the figure is built once for an item and a set of looks, not in each pass.
 */
#include "actors/item_try_on.h"

#include "actors/optional_appearances.h"
#include "assets/catalogues.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "game/layers.h"
#include "session/world_document.h"

namespace {

using Preview = QzAppearancePreviewV167;

constexpr double longestWait = 8;  // s
constexpr std::string_view kinds[] = {"None", "Body", "Hair", "Weapon", "Mount", "Sash", "Aura"};

// Else the figure would only look as it does anyway.
bool HasModel(Preview::Kind kind, int64_t item, const QzActorSnapshot& wearer, const Catalogues& tables) {
  const ModelLook look = LookOf(wearer, true, tables);
  switch (kind) {
    case Preview::Body:
      return !look.body.empty();
    case Preview::Hair:
      // HumanLook falls back to this same path when the catalogue has no file for the hair, so
      // equal paths mean that nothing was found.
      return look.hair != look.basePath + "hair.gr2";
    case Preview::Weapon:
      return !look.weapon.empty();
    case Preview::Sash:
      return SeasonWing259(tables, static_cast<int>(item), wearer.race);
    default:
      return true;
  }
}

}  // namespace

ItemTryOn::ItemTryOn(QzMorvGame& game)
    : figure(game, tryOnLayer, "Qz felpróbálás", tryOnStudio), game(game), facts(game) {
  figure.angle = 335;
  figure.pause = pause;
}

void ItemTryOn::Release() {
  figure.Release();
  tried = 0;
}

ItemTryOn::State ItemTryOn::Try(int64_t item) {
  const double now = game.GetEngine().clock.Now();
  // Release sets `tried` to 0, so after it the same item starts over with a new waiting time.
  if (tried != item || wearer != ActorLooks(*game.state->main)) {
    Release();
    tried = item;
    wearer = *game.state->main;
    since = now;
    state = State::Waiting;
  }
  // Unknown goes on asking, so facts that come after the 8 s are still shown. The other states
  // hold until the item or the looks change, or Release is called.
  if (state != State::Waiting && state != State::Unknown) return state;
  if (const auto looks = facts.PreviewFactsV167(item))
    state = Show(*looks);
  else if (now > since + longestWait)
    state = State::Unknown;
  return state;
}

bool ItemTryOn::Draw(int64_t item, const Rect& area) {
  if (Try(item) != State::Shown) return false;
  figure.Draw(area, 1, false);
  return figure.Ready();
}

ItemTryOn::State ItemTryOn::Show(const QzPreviewFactsV167& looks) {
  const Preview::Kind kind = Preview::Category(looks);
  if (kind == Preview::None) return State::Unwearable;
  const auto dressed = Preview::Clone(*game.state->main, looks);
  if (!dressed) return State::WrongForm;
  try {
    // LookOf throws too, for a race without a model folder; both cases end as Missing.
    if (!HasModel(kind, tried, *dressed, *game.catalogues)) throw InvalidDataError("PREVIEW_MODEL");
    figure.Show(*dressed, true);
    LogInfo("QZ_V167_MALL_TRYON_READY item=" + std::to_string(tried) + " kind=" + std::string(kinds[kind]) +
            " equipment_mutation=0 purchase=0");
    return State::Shown;
  } catch (const std::exception& failure) {
    figure.Release();
    LogWarning("QZ_V167_MALL_TRYON_FAILED item=" + std::to_string(tried) + " type=" + KindOf(failure));
    return State::Missing;
  }
}
