/*
 * Takes the progression plan from its first gifts through levels 50, 75 and 99, one named moment
 * after another. The setters press buttons by their English text, and many of those buttons stand
 * on a panel that an earlier moment opened, so an entry can't be moved or taken out alone. Levels
 * are reached by sending a chat command, after which the setters wait for the plan to follow
 * before they press on.
 */
#include <algorithm>

#include "gallery/moments.h"
#include "game/game.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_use.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/panels.h"

namespace {

constexpr double serverAnswers = 1.5, planFollows = 6;  // s

void Say(const QzMorvGame& game, std::string_view line) {
  game.session->SendChatRaw(0, {reinterpret_cast<const uint8_t*>(line.data()), line.size()});
}

// The inventory must hold an item of this vnum, since what find returns is dereferenced at once;
// of several, the first is used. It is captured first because UseChosen is not told which item is
// meant.
void Use(const QzMorvGame& game, int64_t item) {
  game.items->chosen->CaptureItem(*std::ranges::find(game.inventory->items, item, &QzItemState::vnum));
  game.items->use->UseChosen();
  Wait(game, serverAnswers);
}

// What is worn becomes the equipment of that level.
void Convert(const QzMorvGame& game, std::string_view action) {
  Press(game, action);
  Wait(game, 1);  // it is read first
  Press(game, "Yes, convert it");
}

// Membership is pretended, not bought, so it lasts until the server's next document. It stands
// last in the list, where no later moment relies on it.
void JoinVip(QzMorvGame& game) {
  Pretend(game,
          [](QzSystems& systems) { systems.account267.vipKnown = systems.account267.vipActive = true; });
}

const Moment moments[] = {
    {"plan-gifts", [](QzMorvGame&) {}, 3},
    {"plan-hint", [](QzMorvGame&) {}, 9},
    {"plan-gift-in-bag", [](QzMorvGame& game) { Press(game, "Show where to activate"); }, 0.5},
    {"plan-step",
     [](QzMorvGame& game) {
       DropPanel();
       Wait(game, 1);
       Press(game, "Later");
       Press(game, "+  ");
     }},
    {"plan-way", [](QzMorvGame& game) { Press(game, "Progression guide"); }},
    {"plan-first-item", [](QzMorvGame&) { OpenPanel("Első tárgyad"); }, 1},  // it is read first
    {"plan-royal",
     [](QzMorvGame& game) {
       DropPanel();
       // Use waits 1.5 s itself, the level gets 6 s, and the moment's own wait adds 6 s more: at
       // least 13.5 s before the picture.
       Use(game, 11203);
       Say(game, "/level 50");
       Wait(game, planFollows);
       Press(game, "Choose later");  // the branch of skills
     },
     planFollows},
    {"plan-royal-review", [](QzMorvGame& game) { Press(game, "Convert my worn armour"); }},
    {"plan-royal-armour",
     [](QzMorvGame& game) {
       // The moment before has already opened this review for its own picture, so Convert, which
       // would press the opening button again, doesn't fit here.
       Wait(game, 1);
       Press(game, "Yes, convert it");
     },
     4},
    {"plan-royal-weapon",
     [](QzMorvGame& game) {
       Press(game, "Continue my adventure");
       Say(game, "/level 75");
       Wait(game, planFollows);
       Convert(game, "Upgrade to my next weapon");
     },
     4},
    {"plan-upgrade",
     [](QzMorvGame& game) {
       Press(game, "Continue my adventure");
       Wait(game, 1);
       Press(game, "Upgrade your weapon further");
     }},
    {"plan-last-set",
     [](QzMorvGame& game) {
       DropPanel();
       Say(game, "/level 99");
       Wait(game, planFollows);
       Press(game, "Equip my level-99 set");
     },
     4},
    {"plan-bonuses",
     [](QzMorvGame&) {
       DropPanel();
       OpenPanel("Rang és VIP");
     }},
    {"plan-bonuses-vip", JoinVip},
};

}  // namespace

std::span<const Moment> PlanMoments() { return moments; }
