// What becomes the player's own after a while: membership, treasures, and pets.
#include "gallery/moments.h"
#include "game/game.h"
#include "ui/panels.h"

namespace {

constexpr double reading = 1, serverAnswers = 2.5, figureComes = 1.5;  // s

// Waits before both presses, once for the panel just opened and once for its review, which makes 2
// s. It doesn't wait for the server afterwards: the caller gives that as the moment's wait.
void Confirm(const QzMorvGame& game, std::string_view review, std::string_view confirm) {
  Wait(game, reading);
  Press(game, review);
  Wait(game, reading);
  Press(game, confirm);
}

// Answers the conversation that the moment before has begun. The server's reply is awaited in
// here, so the entry needs no wait of its own.
void Borrow(QzMorvGame& game) {
  Press(game, "1.   What is a permanent VIP?");
  Wait(game, serverAnswers);
}

// Purchase is confirmed twice, before the conversation with Kloé and after it, and the entries
// from vip-farms on follow the second one. They press what their forerunners left open, so their
// order matters.
const Moment vip[] = {
    {"vip-membership", [](QzMorvGame&) { OpenPanel("VIP tagság"); }, serverAnswers},
    {"vip-review", [](QzMorvGame& game) { Press(game, "Buy VIP · 50,000"); }, reading},
    {"vip-too-poor", [](QzMorvGame& game) { Press(game, "Confirm · 50,000"); }, serverAnswers},
    {"vip-pirate",
     [](QzMorvGame& game) {
       // The panel goes first, as the walk and the conversation take place in the world.
       DropPanel();
       Visit(game, "Kloé");
     }},
    {"vip-explained", Borrow},
    {"vip-member",
     [](QzMorvGame& game) {
       Press(game, "1.   Would you help me out?");
       Wait(game, reading);
       Press(game, "Finish");
       // The membership panel was dropped for the walk, so it is opened afresh once the
       // conversation is finished, and the purchase is reviewed again from the beginning.
       OpenPanel("VIP tagság");
       Confirm(game, "Buy VIP · 50,000", "Confirm · 50,000");
     },
     serverAnswers},
    {"vip-farms", [](QzMorvGame&) { OpenPanel("VIP farmok"); }},
    {"vip-badge", [](QzMorvGame&) { DropPanel(); }, reading},
    {"vip-people", [](QzMorvGame& game) { Press(game, "VIP  ·  NPC"); }, serverAnswers},
    {"vip-people-pirate", [](QzMorvGame& game) { Press(game, "Kloé · Farming"); }, figureComes},
    {"vip-people-uriel", [](QzMorvGame& game) { Press(game, "Uriel"); }, figureComes},
    {"vip-people-opened", [](QzMorvGame& game) { Press(game, "Open conversation / shop"); }, serverAnswers},
    {"vip-archive", [](QzMorvGame& game) { Press(game, "2.   Show me your old treasures!"); }, serverAnswers},
    {"vip-archive-review",
     [](QzMorvGame& game) {
       Press(game, "Uriel's golden wings");
       Wait(game, reading);
       Press(game, "Review exchange");
     }},
    {"vip-archive-done",
     [](QzMorvGame& game) {
       // The review was opened by the moment before and pictured there; it stands for another
       // second before it is confirmed.
       Wait(game, reading);
       Press(game, "Confirm exchange");
     },
     serverAnswers},
};

// The first two entries picture the same panel: right after it opens, and 2.5 s later, untouched,
// when the server has had time to answer.
const Moment treasury[] = {
    {"treasury-far", [](QzMorvGame&) { OpenPanel("Kincstár"); }},
    {"treasury-mounts", [](QzMorvGame&) {}, serverAnswers},
    {"treasury-hair", [](QzMorvGame& game) { Press(game, "Hairstyles"); }},
    {"treasury-weapons", [](QzMorvGame& game) { Press(game, "Weapons"); }},
    {"treasury-review",
     [](QzMorvGame& game) {
       // The weapons were shown last, so the mounts have to be chosen again before the review;
       // otherwise it would concern what stands under the weapons.
       Press(game, "Mounts");
       Wait(game, reading);
       Press(game, "Review purchase");
     }},
    {"treasury-bought",
     [](QzMorvGame& game) {
       Wait(game, reading);
       Press(game, "Confirm · single purchase");
     },
     serverAnswers},
};

// Begins as the treasury does, with one panel pictured before and after the wait for the server.
// From pets-new on, the entries follow a single purchase and then the pet itself.
const Moment pets[] = {
    {"pets-waiting", [](QzMorvGame&) { OpenPanel("Kispetek"); }},
    {"pets-own", [](QzMorvGame&) {}, serverAnswers},
    {"pets-new", [](QzMorvGame& game) { Press(game, "New pet"); }},
    {"pets-more", [](QzMorvGame& game) { Press(game, "Next ›"); }},
    {"pets-review", [](QzMorvGame& game) { Press(game, "Review purchase"); }},
    {"pets-bought",
     [](QzMorvGame& game) {
       Wait(game, reading);
       Press(game, "Confirm · send one request");
       // Two waits of 2.5 s: one for the answer to the request, before it is left with Back, and
       // one before the player's own pets are opened.
       Wait(game, serverAnswers);
       Press(game, "Back");
       Wait(game, serverAnswers);
       Press(game, "Your pets");
     }},
    {"pets-grows", [](QzMorvGame& game) { Press(game, "Raise its level"); }},
    {"pets-beside",
     [](QzMorvGame& game) {
       Press(game, "Back to the pets");
       Wait(game, reading);
       Press(game, "Call / send home");
       Wait(game, reading);
       // The panel is dropped so that the world can be seen, and the news are dismissed last, as
       // they would cover it.
       DropPanel();
       DismissNews(game);
     }},
};

}  // namespace

std::span<const Moment> VipMoments() { return vip; }
std::span<const Moment> TreasuryMoments() { return treasury; }
std::span<const Moment> PetMoments() { return pets; }
