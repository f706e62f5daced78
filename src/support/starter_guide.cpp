/*
 * Leads the player through cards one at a time, lights up the place each one speaks of, and opens
 * a panel or uses an item when its button is pressed. GuidePoll226 decides each frame whether the
 * guide begins, goes on or stops; the overlay from Row draws it, and its buttons lead to
 * GuideOpen226, GuideUse226 and GuideMove226. They share guideIndex226, which picks the card, its
 * panel and its item. The number of the next card is kept in the preferences by player id, so an
 * interrupted guide takes up the same card again.
 */
#include "support/starter_guide.h"

#include <algorithm>

#include "actors/actors.h"
#include "actors/mount_requests.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/bag_pages.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_column.h"
#include "inventory/item_texts.h"
#include "quests/quests.h"
#include "session/inventory_slots.h"
#include "session/item_facts.h"
#include "session/session.h"
#include "session/world_document.h"
#include "social/messenger_layout.h"
#include "social/messenger_window.h"
#include "social/social.h"
#include "support/player_tour.h"
#include "support/quiet_moment.h"
#include "support/starter_rules.h"
#include "support/tour_layout.h"
#include "support/tour_rules.h"
#include "ui/ui.h"

namespace {

using Layout = QzPlayerTourLayoutV165;
using Rules = QzStarterGuide226;

// The first three are pauses before the guide may begin again: after a change of player, a loss of
// life and an interruption. The last two keep the buttons dead after a new card and after a
// request, so a quick second tap doesn't press what has just changed under the finger.
constexpr double settling = 1.5, calm = 15, interrupted = 2, glance = 0.3, answering = 0.6;  // s
constexpr std::string_view bags = "Leltár", mounts = "Hátasok", friends = MessengerWindow::panel;
constexpr Rect bagPage{316, 138, 500, 522};
constexpr LinearColor ground{0.025f, 0.045f, 0.065f, 0.99f}, accent{0.96f, 0.77f, 0.39f};
// At full height the action button ends at 243 + 42 = 285 and the step buttons begin at 348 - 49 =
// 299. One row is measured from the top and the other from the bottom, so a lower card brings them
// together.
constexpr Vec2 largest{464, 348};
constexpr float gap = 20, edge = 16, narrowest = 400;

// Of the friends' window
struct Page {
  std::string_view name;
  Circle circle;
  int tab;
};
// Indexed by guideIndex226 on the cards before Rules::Bags, so the order must be that of
// Rules::Card. The tab is not the index: the third page lies on tab 3.
constexpr Page pages[] = {
    {"Friends", Circle::Friends, 0}, {"Guild", Circle::Guild, 1}, {"Support", Circle::Staff, 3}};

struct Card {
  std::string_view hu, en, bodyHu, bodyEn;
};
// Indexed by guideIndex226 as well; a card that moves here has to move in Rules::Card too, or its
// text and its item no longer belong together.
constexpr Card cards[Rules::Count] = {
    {"Barátlista", "Friends",
     "A Barátok gombbal eléred a barátaidat, a céhtagokat és a támogatást. Kereshetsz névre, küldhetsz "
     "barátfelkérést, vagy privát beszélgetést nyithatsz.",
     "Friends opens your friends, guild members and support. Search by name, send a friend request or open a "
     "private conversation."},
    {"A céhed tagjai", "Your guild members",
     "A Céh fülön saját céhed tagjait, szintjüket és online állapotukat látod. Válassz nevet, majd nyiss "
     "privát beszélgetést. Ha még nincs céhed, a lista üres lehet.",
     "Guild shows members of your guild, their level and online status. Select a name to open a private "
     "conversation. This list may be empty if you have not joined a guild."},
    {"Támogatás · elérhető GM-ek", "Support · available GMs",
     "A Támogatás fül a szerver szerint elérhető GM-eket és csatornájukat mutatja. Jelölj ki egy GM-et az "
     "üzenethez. A lista frissülhet; elküldés előtt ellenőrizd az állapotot.",
     "Support shows GMs reported as online by the server and their channel. Select a GM to contact them. "
     "Results refresh; check their current status before messaging."},
    {"Nyisd meg a leltárt", "Open your inventory",
     "A leltárban találod a felszerelésedet és használati tárgyaidat. Egy érintésre oldalt megjelenik a "
     "leírás; a Használat gomb vagy két koppintás használja a tárgyat.",
     "Your inventory contains equipment and usable items. Tap once to see details beside the bag. The Use "
     "button or a double tap uses the selected item."},
    {"TP-elixír · életerő", "HP elixir · health",
     "A TP-elixír automatikusan pótolja a hiányzó életerőt, amíg van benne tartalék. Nyisd meg és aktiváld a "
     "leltárból. Ha már aktív, nem kapcsoljuk ki újra.",
     "The HP elixir automatically restores missing health while it has reserves. Open and activate it from "
     "inventory. An already active elixir is never toggled off by this guide."},
    {"MP-elixír · mana", "MP elixir · mana",
     "Az MP-elixír a képességeidhez szükséges manát tölti vissza, amíg tart a készlete. A használat után az "
     "aktív hatások között is ellenőrizheted.",
     "The MP elixir restores the mana needed for skills while its reserves last. After use, you can check it "
     "among active effects."},
    {"Hívd elő a kisállatodat", "Summon your pet",
     "A kisállatot a saját pecsétjével hívhatod elő. Elkísér és a leírásában szereplő bónuszokkal segít. A "
     "használat után nézd meg a karaktered mellett; nem vásárolunk vagy fejlesztünk helyetted.",
     "Use your own pet seal to summon your companion. It follows you and provides the bonuses in its "
     "description. Check beside your character after use; this guide never buys or upgrades a pet."},
    {"Bátorságköpeny", "Bravery cape",
     "A bátorságköpeny a közeledben lévő szörnyeket magadra vonja. Előbb készülj fel a harcra! A próba nem "
     "kötelező, és darabos köpenyből felhasználhat egyet.",
     "The bravery cape attracts nearby monsters to you. Be ready for combat! Trying it is optional and may "
     "consume one cape from a stack."},
    {"Végül: a hátasod", "Finally: your mount",
     "A saját hátaspecséted használatával felszállhatsz a hátasodra. A felszállást a szerver igazolja. "
     "Leszállni a hátas menüjéből tudsz; a bemutató nem kapcsol le automatikusan.",
     "Use your own mount seal to ride. The server confirms mounting. You can dismount from the mount menu; "
     "this guide never dismounts you automatically."},
};

}  // namespace

double StarterGuide::Now() const { return game.GetEngine().clock.Now(); }

// ---- When

void StarterGuide::Stop(double pause) {
  guideRunning226 = false;
  // The later time wins. After a hit at 100 s the guide waits until 115; a Stop(settling) at 101
  // asks only for 102.5 and changes nothing.
  guideReady226 = std::max(guideReady226, Now() + pause);
  spotlight.Release();
}

void StarterGuide::ForgetPlayer() { Stop(settling); }

void StarterGuide::BeginAnew() {
  Stop(0);
  // Stop(0) leaves an earlier pause in force. The poll reads this 0 and begins at the first card
  // once the tour is over.
  game.GetEngine().preferences.SetInt(Rules::Key(moment.Owner()), 0);
}

void StarterGuide::GuidePoll226(bool offers) {
  // Stands before the test for a running guide, so a loss of life also puts off one that is still
  // waiting to begin.
  if (moment.Hurt()) {
    if (guideRunning226) game.LetGo();
    return Stop(calm);
  }
  if (guideRunning226) {
    // A running guide no longer asks for `offers`, idleness or a safe place; those count only for
    // the beginning. Stop leaves the stored card alone, so the guide returns to it after the
    // pause, as soon as the conditions below hold again.
    if (!moment.PlayerTourOwnReadyV165() || game.quests->DialogueShows() || !InCapital(game))
      Stop(interrupted);
    return;
  }
  if (!offers || Now() < guideReady226 || tour.Running() || !moment.PlayerTourOwnReadyV165() || !tour.Over())
    return;
  // A negative stored number would be no index, hence the max. Count or more means that the guide
  // is over, and it stays so until BeginAnew writes 0.
  const int next = std::max(0, game.GetEngine().preferences.GetInt(Rules::Key(moment.Owner())));
  if (next >= Rules::Count || !moment.PlayerTourIdleV165() || !moment.SafeTourOffer245()) return;
  guideIndex226 = next;
  guideRunning226 = true;
  guideSent226 = false;
  guideStatus226 = {};
  guideButtonAt226 = Now() + glance;
  game.LetGo();
}

void StarterGuide::GuideMove226(int card) {
  // Count itself passes the clamp: Skip and the Next of the last card hand it in, and storing it
  // marks the guide as over.
  guideIndex226 = std::clamp(card, 0, Rules::Count);
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(Rules::Key(moment.Owner()), guideIndex226);
  preferences.Save();
  guideSent226 = false;
  guideStatus226 = {};
  guideButtonAt226 = Now() + glance;
  // The choice made for the card before is dropped and its panel closed, so the action button of
  // the new card starts again with opening.
  game.items->chosen->Forget();
  DropPanel();
  game.LetGo();
  // The index now lies one past the last card. Stop clears guideRunning226, and with that
  // GuideVisible226 keeps cards[] from being read there.
  if (guideIndex226 == Rules::Count) Stop(0);
}

// ---- What the card is about

bool StarterGuide::Matches(const QzItemState& item) const {
  const QzItemFact* fact = game.items->Fact(item);
  switch (guideIndex226) {
    case Rules::HpElixir:
      return Rules::Hp(item.vnum);
    case Rules::MpElixir:
      return Rules::Mp(item.vnum);
    case Rules::Pet:
      return game.items->texts->IsPetSeal(item.vnum);
    case Rules::BraveryCape:
      return Rules::Cape(item.vnum);
    case Rules::Mount:
      // Without a fact the item counts as no mount. A journal dragon seal is left out even if its
      // fact names a mount race.
      return fact && fact->mountRace > 0 && !Quests::IsJournalDragonSeal(item.vnum);
    default:
      return false;
  }
}

const QzItemState* StarterGuide::GuideItem226() const {
  const QzItemState* first = nullptr;
  // The cards up to Bags are about no single item, so they get none even with full bags.
  if (guideIndex226 <= Rules::Bags || !game.inventory) return first;
  // The lowest cell wins, whatever the order of the list: matches in cells 12, 7 and 30 give 7.
  // Matches is asked last, only for an item that would replace the one found. The result points
  // into the inventory's own list, so it is looked up anew each time instead of being kept.
  for (const QzItemState& item : game.inventory->items)
    if (item.window == ItemWindow::carried && item.count > 0 && QzInventorySlots::BagOf(item.cell) >= 0 &&
        (!first || item.cell < first->cell) && Matches(item))
      first = &item;
  return first;
}

bool StarterGuide::GuideActive226() const {
  // Being on any mount is enough, not just on that of the seal found. RecoveryActive knows only
  // the elixirs, so the pet and the cape never count as active; for them guideSent226 alone holds
  // back a second use.
  if (guideIndex226 == Rules::Mount) return game.state->main->mountVnum != 0;
  return Rules::RecoveryActive(guideIndex226, GuideItem226(), game.state->affects);
}

bool StarterGuide::Chosen(const QzItemState* item) const {
  const QzItemState* chosen = game.items->chosen->Chosen();
  // Compared by cell and vnum instead of by address, so the choice ends when an item of another
  // vnum takes the cell.
  return item && chosen && chosen->cell == item->cell && chosen->vnum == item->vnum;
}

bool StarterGuide::InPanel() const {
  // Returning here also keeps the index into pages[] below within its three entries. For those
  // cards an open friends' window isn't enough; it must show the circle of the card.
  if (guideIndex226 >= Rules::Bags) return game.panel == bags;
  return game.panel == friends && game.social->ShownCircle() == pages[guideIndex226].circle;
}

// Where the player finds it, wherever the elements of the screen lie.
Rect StarterGuide::GuideTarget226() const {
  const bool aboutBags = guideIndex226 >= Rules::Bags;
  if (game.panel != (aboutBags ? bags : friends)) {
    // If the HUD doesn't draw the button, an empty box in the middle stands in for it, and
    // Layout::Focus widens that to 24 by 24.
    const Vec2 center = SafeCanvas().Center();
    return game.hud->Drawn(aboutBags ? "inventory" : "friends").value_or(Rect{center.x, center.y, 0, 0});
  }
  if (!aboutBags) return QzMessenger238::Tab(pages[guideIndex226].tab, SafeCanvas());
  // Once the item is chosen, the light moves from the bag page to ItemColumn::useWide.
  return Chosen(GuideItem226()) ? ItemColumn::useWide : bagPage;
}

// ---- What the player does

void StarterGuide::GuideOpen226() {
  if (guideIndex226 < Rules::Bags) return OpenPanel(pages[guideIndex226].name);
  OpenPanel(bags);
  game.items->pages->inventoryLarge207 = true;
  const QzItemState* item = GuideItem226();
  if (!item) return;
  // The page with the cell is shown before the item is captured, so the player sees what was
  // chosen. Nothing is used here; after this Chosen holds, and the next press of the action button
  // leads to GuideUse226.
  game.items->pages->ShowCell(item->cell);
  game.items->chosen->CaptureItem(*item);
}

void StarterGuide::GuideUse226(const QzItemState& item) {
  // Checked again right before the request, whatever the button allowed. Chosen ties the use to
  // the item that the player has selected, not to just any match in the bags.
  if (guideSent226 || GuideActive226() || moment.Unfinished() || !Chosen(&item)) return;
  // True blocks further requests until the card changes or the guide begins again. False leaves
  // the way open for another try, and the status below tells the player so.
  guideSent226 =
      guideIndex226 == Rules::Mount
          ? game.actors->riding->UseMountSeal(item)
          : game.session->UseItemChecked(game.inventory->revision, item.window, item.cell, item.vnum);
  guideStatus226 =
      guideSent226
          ? Wording{"A kérés elküldve. Ellenőrizd az aktív hatást vagy a megjelent kísérőt; nem küldjük el újra "
                  "automatikusan.",
                  "Request sent. Check the active effect or summoned companion; it is never repeated "
                  "automatically."}
          : Wording{"A tárgy vagy az állapot megváltozott. Válaszd ki újra; a bemutató nem erőlteti a használatot.",
                  "The item or character state changed. Select it again; the guide will not force its use."};
  guideButtonAt226 = Now() + answering;
}

// ---- The card

OverlayRow StarterGuide::Row() {
  // These functions keep `this`, so the row must not outlive the guide.
  return {.place = Overlay::Tour,
          .there = [this] { return GuideVisible226(); },
          .draw = [this] { GuideGUI226(); },
          .holdsPlayer = true,
          .context = [] { return std::string("starter"); }};
}

bool StarterGuide::GuideVisible226() const {
  // Hiding is not stopping: under another panel the card disappears while guideRunning226 stays
  // set, and it returns when that panel closes. The mounts panel is let through, so the last card
  // stays while the player looks at the menu it speaks of.
  return guideRunning226 && game.WorldShows() && !game.state->main->dead && !game.quests->DialogueShows() &&
         !moment.Attacks() &&
         (game.panel.empty() || game.panel == friends || game.panel == bags || game.panel == mounts);
}

void StarterGuide::GuideGUI226() {
  const Rect safe = SafeCanvas(), focus = Layout::Focus(GuideTarget226(), FullCanvas());
  // The wider side of the focus sets the width of the card. With a safe area from 0 to 1280 and
  // the bag page, widened to 304 to 828, the right side has 452, less 20 and 16 gives 416, and the
  // card fits exactly. With 1200 only 336 would be left, less than `narrowest`, so the card takes
  // its full width and may cover part of the focus.
  const float beside = std::max(focus.x - safe.x, safe.Right() - focus.Right()) - gap - edge;
  const Vec2 most{beside < narrowest ? largest.x : std::min(beside, largest.x), largest.y};
  const Rect card = Layout::Card(focus, safe, most, gap);
  spotlight.Draw(focus, 1);
  DrawCard(card);
  const bool can = Now() >= guideButtonAt226 && !CanvasInputBlocked();
  ActionButton({card.x + 16, card.y + 243, card.width - 32, 42}, can);
  StepButtons(card, can);
}

void StarterGuide::DrawCard(const Rect& card) const {
  // The card's own surface and text only matter when painting; the buttons are called in the other
  // passes too, as they take the input.
  if (!gui::Repainting()) return;
  const Card& shown = cards[guideIndex226];
  const float x = card.x + 16, width = card.width - 32;
  Fill(card, ground);
  Fill({card.x, card.y, card.width, 3}, accent);
  Text({x, card.y + 10, card.width - 84, 32}, LL(shown.hu, shown.en), 20);
  Text({card.Right() - 70, card.y + 12, 54, 28}, Phrase("{} / {}", guideIndex226 + 1, Rules::Count), 13,
       Anchor::MiddleRight);
  Text({x, card.y + 50, width, 130}, LL(shown.bodyHu, shown.bodyEn), 16, Anchor::UpperLeft);
  const Wording& status = guideStatus226.hungarian.empty()
                              ? Wording{"A használat nem kötelező. Hiányzó tárgynál továbbléphetsz.",
                                        "Use is optional. You can continue if the item is missing."}
                              : guideStatus226;
  Text({x, card.y + 184, width, 55}, LL(status), 12, Anchor::UpperLeft);
}

void StarterGuide::ActionButton(const Rect& rect, bool can) {
  const QzItemState* item = GuideItem226();
  const bool there = InPanel(), active = GuideActive226(), chosen = Chosen(item);
  // The first case that fits names the button, so a working effect is told before a sent request,
  // and a missing item only when neither holds.
  const std::string_view does = !there                         ? LL("Megnyitom ›", "Open ›")
                                : guideIndex226 <= Rules::Bags ? LL("Megnyitva ✓", "Opened ✓")
                                : active                       ? LL("Már aktív ✓", "Already active ✓")
                                : guideSent226 ? LL("Kérés elküldve ✓", "Request sent ✓")
                                : !item        ? LL("Nincs ilyen tárgy nálad", "Item not in inventory")
                                : chosen       ? LL("Használat · saját tárgy", "Use your own item")
                                               : LL("Tárgy kiválasztása", "Select item");
  // The cards up to Bags have no item, so their button goes dead once the panel is open. Selecting
  // is allowed while something is unfinished; using is not.
  const bool useful = !there || (item && !active && !guideSent226 && (!chosen || !moment.Unfinished()));
  if (!PagedButton(rect, does, can && useful)) return;
  // Chosen is false for null, so the item exists here. If the panel is closed, a chosen item is
  // first shown again and not used.
  if (there && chosen) return GuideUse226(*item);
  GuideOpen226();
}

void StarterGuide::StepButtons(const Rect& card, bool can) {
  const float y = card.Bottom() - 49;
  // On the last card the index is 8, so Next hands in 9, the same as Skip.
  const bool last = guideIndex226 + 1 == Rules::Count;
  if (PagedButton({card.x + 16, y, 82, 36}, LL("‹ Vissza", "‹ Back"), can && guideIndex226 > 0))
    return GuideMove226(guideIndex226 - 1);
  // On a card 464 wide, Back spans 16 to 98, this button 106 to 346 and Skip 354 to 448. Only this
  // one shrinks with the card.
  if (PagedButton({card.x + 106, y, card.width - 224, 36},
                  last ? LL("Befejezés ✓", "Finish ✓") : LL("Tovább ›", "Next ›"), can))
    return GuideMove226(guideIndex226 + 1);
  if (PagedButton({card.Right() - 110, y, 94, 36}, LL("Kihagyás", "Skip"), can)) GuideMove226(Rules::Count);
}
