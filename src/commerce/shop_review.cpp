/*
 * Holds one change of the player's shop until it is sent, replaced or forgotten. Open stamps it
 * with the time and a key of the data it rests on; each drawing makes the key anew, and the button
 * works only while both still agree and the time isn't over. Send hands the change to PlayerShops,
 * marks it as sent and runs the caller's next step.
 */
#include "commerce/shop_review.h"

#include "commerce/player_shops.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/inventory_document.h"
#include "ui/ui.h"

namespace {
constexpr std::string_view panel = "Bolt jóváhagyása", shopPanel = "Játékosboltok";
}

std::optional<std::string> ShopReview::KeyOf(const QzMobileShopPlan& change) const {
  auto key = shops.Key();
  // The revision of the bags counts only for a change that names their cells; others stay valid
  // when something moves there.
  if (key && change.ofBags) *key += std::to_string(game.inventory->revision);
  return key;
}

void ShopReview::Open(QzMobileShopPlan change, std::function<void()> then) {
  const auto key = KeyOf(change);
  // Without a key nothing could tell later whether the data has changed, so the panel isn't opened
  // at all.
  if (!key) return;
  change.key = *key;
  change.created = game.GetEngine().clock.Now();
  OpenPanel(panel);
  shopPlan = std::move(change);
  whenSent = std::move(then);
}

void ShopReview::Forget() {
  shopPlan.reset();
  confirmation.Forget();
  scroll = {};
}

PanelRow ShopReview::Row() {
  return {.names = {panel}, .draw = [this] { ShopReviewGUI(); }, .gone = [this] { Forget(); }};
}

bool ShopReview::Fresh() const {
  return shopPlan && shopPlan->Fresh(KeyOf(*shopPlan), game.GetEngine().clock.Now());
}

std::string_view ShopReview::StateText() const {
  // Asked first, because a sent change isn't fresh either and would otherwise be reported as
  // expired.
  if (shopPlan && shopPlan->sent)
    return LL("Elküldve. A készletet és a széfet kizárólag a szerver módosítja.",
              "Sent. Only the server changes what is in shops and safeboxes.");
  return Fresh()
             ? LL("A jóváhagyás egyszer küldhető el. Az egész tárgycsomag kerül a boltba vagy a leltárba.",
                  "It is sent once. The whole stack goes into the shop or into your inventory.")
             : LL("Megváltoztak az adatok, vagy lejárt a 30 másodperces jóváhagyás. Ellenőrizd újra.",
                  "Something has changed, or the 30 seconds to confirm it are over. Check it again.");
}

void ShopReview::Send() {
  if (shops.Manage(*shopPlan)) {
    // The change is kept, so that the panel can say it was sent, and the mark keeps it from being
    // fresh again.
    shopPlan->sent = true;
    whenSent();
    return SetMessage(
        LL("Elküldve; szerveres visszaigazolásra várunk.", "Sent; waiting for the server to confirm."));
  }
  Forget();
  SetMessage(
      LL("Nem indult el. Frissítsd a bolti adatokat.", "It didn't start. Refresh the shop information."));
}

void ShopReview::ShopReviewGUI() {
  const std::string change =
      shopPlan ? shopPlan->description
               : std::string(LL("Nincs ellenőrizhető művelet.", "There is nothing to confirm."));
  Description207({282, 158, 742, 286}, change, scroll, 18);
  Text({282, 456, 742, 65}, StateText(), 14, Anchor::UpperLeft);
  if (confirmation.Button({282, 528, 742, 46}, LL("Jóváhagyom", "Confirm"), change, Fresh())) return Send();
  if (UiButtonV158({282, 582, 742, 43}, LL("Vissza a bolthoz", "Back to the shop"))) OpenPanel(shopPanel);
}
