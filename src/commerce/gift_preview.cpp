/*
 * Puts a turning figure of a season gift on a stage while the player is still choosing. Draw()
 * runs in each interface pass and calls Show(), which rebuilds the figure only when its key
 * changes. Model() decides what stands there: the player's own actor with the gift applied, or a
 * pet by itself. As long as the figure isn't ready, the item's icon and a line of text take its
 * place. The fingers' orbit is shared by dragging and by the two turn buttons.
 */
#include "commerce/gift_preview.h"

#include "actors/appearance_preview.h"
#include "actors/looks.h"
#include "commerce/season_offers.h"
#include "engine/base/log.h"
#include "game/game.h"
#include "game/layers.h"
#include "inventory/inventory.h"
#include "ui/phrase.h"
#include "ui/ui.h"

namespace {

constexpr double pictures = 24;               // a second
constexpr float buttons = 50;                 // units
constexpr float facing = 330, turnStep = 30;  // degrees
constexpr int plainSword = 19;
constexpr LinearColor ground{0.018f, 0.035f, 0.045f};

// Who comes with an item
constexpr int polarSeal = 190410, polarPet = 15255, otherPet = 31326;
constexpr int frostSeal = 183055, frostMount = 18534, otherMount = 18535;

}  // namespace

GiftPreview::GiftPreview(QzMorvGame& game)
    : game(game), figure(game, tryOnLayer, "Qz ajándékelőnézet", tryOnStudio), fingers(game) {
  // 24 pictures a second make a pause of about 0.042 s.
  figure.pause = 1 / pictures;
  figure.angle = facing;
}

void GiftPreview::Release() {
  figure.Release();
  // An empty key makes the next Show() build again, even for the same gift.
  shown.clear();
  seasonFailure259 = {};
}

// Pets get an actor of their own. Mounts and other items are handed to a clone of the player, and
// a shine needs a weapon to be seen on.
std::optional<QzActorSnapshot> GiftPreview::Model(const QzSeasonOffer259& gift) const {
  QzPreviewFactsV167 item{
      .ready = true, .vnum = gift.vnum, .type = gift.type, .sub = gift.sub, .values = gift.values};
  const QzActorSnapshot& main = *game.state->main;
  if (gift.category == "pet")
    return QzActorSnapshot{.id = -6,
                           .race = gift.vnum == polarSeal ? polarPet : otherPet,
                           .type = ActorType::npc,
                           .name = game.items->ItemName(gift.vnum)};
  if (gift.category == "mount") item.mountRace = gift.vnum == frostSeal ? frostMount : otherMount;
  if (gift.category != "shine") return QzAppearancePreviewV167::Clone(main, item);
  // With empty hands the clone gets the plain sword, as the shine would otherwise have nothing to
  // lie on.
  const int held = Part(main.parts, weaponPart);
  auto armed =
      QzAppearancePreviewV167::Clone(main, {.ready = true, .vnum = held > 0 ? held : plainSword, .type = 1});
  if (armed) {
    armed->shiningKnown = true;
    armed->shining = {gift.vnum, 0, 0, 0, 0};
  }
  return armed;
}

void GiftPreview::Show(const QzSeasonOffer259& gift) {
  const std::string key = Phrase("{}:{}:{}", game.state->worldEpoch, game.state->main->race, gift.index);
  if (key == shown) return;
  Release();
  // Set after Release(), which clears it, and before building, so a gift that fails isn't tried
  // and logged again in each pass.
  shown = key;
  fingers.Enter();
  try {
    if (const auto model = Model(gift))
      figure.Show(*model, gift.category != "pet");
    else
      seasonFailure259 = LL("Tárgyjutalom · a részletek lent láthatók.", "Item reward · details below.");
  } catch (const std::exception& failure) {
    // Show() may have stopped halfway. Releasing the figure leads Draw() to the icon and the
    // message.
    figure.Release();
    seasonFailure259 = LL("A modelladat még nem elérhető.", "Model data is not available yet.");
    LogWarning("QZ_SEASON259_PREVIEW_PENDING item=" + std::to_string(gift.vnum) +
               " reason=" + KindOf(failure));
  }
}

void GiftPreview::Draw(const QzSeasonOffer259& gift, const Rect& stage) {
  Show(gift);
  Fill(stage, ground);
  if (!figure.Ready()) {
    game.items->ItemIcon(gift.vnum, {stage.Center().x - 38, stage.y + 18, 76, 76});
    return Text({stage.x + 10, stage.y + 104, stage.width - 20, 55}, seasonFailure259, 14, Anchor::UpperLeft);
  }
  // The lowest 50 units are kept from dragging, since the turn buttons stand there, from 46 to 4
  // units above the edge.
  fingers.Stand({stage.x, stage.y, stage.width, stage.height - buttons});
  figure.Draw(stage, fingers.orbit);
  const float y = stage.Bottom() - 46;
  if (UiButtonV158({stage.x + 5, y, 48, 42}, "‹")) fingers.orbit.Turn(-turnStep, 0);
  if (UiButtonV158({stage.Right() - 53, y, 48, 42}, "›")) fingers.orbit.Turn(turnStep, 0);
}
