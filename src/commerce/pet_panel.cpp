/*
 * Shows the player's pets and those on offer, and lets the player call a pet, buy one or raise its
 * level. Everything is drawn from the server's pet record, which Told hands out only when it is
 * complete and idle. Buying and raising go through the system review; once that reports the
 * request as sent, Await notes what is expected, and Observe compares later records with it until
 * the request is confirmed or refused. Calling a pet skips the review and the waiting, since the
 * record doesn't say whether a pet is out.
 */
#include "commerce/pet_panel.h"

#include <algorithm>
#include <array>

#include "commerce/commerce.h"
#include "commerce/system_review.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Kispetek";
constexpr int schema = 1;
constexpr double callingPause = 1, patience = 12;  // s

// Rows are known by their pets, so a press doesn't end on another one's; their places are the canvas's.
constexpr Rect canvas{0, 0, 1280, 720};

const Pager::Look plain{PagedButton, [](const Rect& rect, std::string_view text, int size) {
                          Text(rect, text, size, Anchor::UpperLeft);
                        }};
const Pager pager{{282, 586, 180, 39}, {282, 548, 742, 36}, {844, 586, 180, 39}, Pager::Next, 14, plain};

struct Payment {
  int item;
  int64_t price, held;
  bool available;
};

// The two chest payments are available only when the server allows them and all three prices are
// the same and above zero. Prices of 5, 5 and 5 open both; 5, 5 and 6 close both, even the one
// that matches. The first payment is always marked available, so PetPaymentGUI still has to check
// its price.
std::array<Payment, 3> PaymentsFor(const QzPetMorv& pets, const QzPetOwned& pet) {
  const bool chests =
      pets.chestPayments && pet.price > 0 && pet.price == pet.chest1Price && pet.price == pet.chest2Price;
  return {{{170085, pet.price, pets.points, true},
           {170824, pet.chest1Price, pets.chest1, chests},
           {170825, pet.chest2Price, pets.chest2, chests}}};
}

// A pet that is being bought is awaited by family, because the purchase names a family and no item
// id.
const QzPetOwned* OfFamily(const QzPetMorv& pets, int family) {
  return FindIn(pets.owned, family, &QzPetOwned::family);
}

}  // namespace

// Going back first closes an open pet: exchange sets petDetailId to 0 and reports whether one was
// open. With none open it returns false, so the panel has not used up the step itself.
PanelRow PetPanel::Row() {
  return {.names = {panel},
          .draw = [this] { PetPanelGUI(); },
          .opened =
              [this](std::string_view) {
                if (CanAsk()) game.session->SystemAction("pet_refresh");
              },
          .back = [this] { return std::exchange(petDetailId, 0) != 0; },
          .context = [this] { return std::string(petDetailId  ? "grows"
                                                 : petChoices ? "offered"
                                                              : "own"); }};
}

void PetPanel::ForgetWorld() { Turn(false); }

// ---- What the server tells, and is asked for

const QzPetMorv* PetPanel::Told() const {
  // A pending operation hides the record too, so the lists and every button that pays vanish until
  // the server is done. Callers must expect null at any draw.
  if (!game.systems) return nullptr;
  const QzPetMorv& pets = game.systems->petMorv;
  return pets.schema == schema && pets.ready && !pets.pending ? &pets : nullptr;
}

bool PetPanel::Pending() const { return game.systems && game.systems->petMorv.pending; }

// With no systems document yet, Pending is false, so the first refresh can be asked for before
// anything has arrived.
bool PetPanel::CanAsk() const { return !game.offline && !Pending(); }

bool PetPanel::CanPay() const { return request.MayAsk(PetKey().value_or("")); }

void PetPanel::Refresh() {
  const bool sent = game.session->SystemAction("pet_refresh");
  // Remembers which revision the refresh started from. A refreshed list may equal the old one and
  // so give the same PetKey; the changed revision is then the only sign that an answer came.
  if (sent && game.systems) refreshedFrom = game.systems->revision;
  SetMessage(sent ? LL("Kispetlista lekérve; szerverválaszra várunk.",
                       "Asked for your pets; waiting for the server.")
                  : LL("A frissítés most nem indítható. Várj egy pillanatot.",
                       "It can't be refreshed now. Wait a moment."));
}

std::optional<std::string> PetPanel::PetKey() const {
  // The key is the whole pet record written out, so a change in any written field, such as points,
  // a level or the last result, makes a different key. The request and the reviews use it to tell
  // whether the record is still the one they started from.
  return game.systems ? std::optional(WriteRecord(game.systems->petMorv)) : std::nullopt;
}

std::string_view PetPanel::PetError(std::string_view code) {
  if (code == "busy") return LL("a szerver foglalt", "the server is busy");
  if (code == "not_enough" || code == "not_enough_items")
    return LL("nincs elegendő fizetőeszköz", "you can't pay for it");
  if (code == "max_level") return LL("a kispet elérte a felső szintet", "the pet can't grow any more");
  if (code == "invalid_item") return LL("a pecsét már nem elérhető", "its seal is gone");
  return LL("ellenőrizd a készletet és frissítsd a listát", "check your things and refresh the list");
}

// Call this once the request has been sent, with game.systems present. It keeps the state from
// before the answer, so that Came can tell a new result from an old one.
void PetPanel::Await(Wish what, int family, int level, std::string done) {
  wish = what;
  wishedFamily = family;
  levelBefore = level;
  answerBefore = game.systems->petMorv.resultCode;
  // Without this, an earlier refresh would still count as renewed in Observe and make it forget
  // the new request.
  refreshedFrom.reset();
  request.Begin(game, {.patience = patience, .confirmed = std::move(done)}, PetKey());
}

// Success is read from the list, not from resultOk: the family is now owned, or its level is above
// the old one, so a pet at level 4 confirms at 5. This is tested before the result code. A good
// result with an unchanged list gives None, and the wait goes on.
ServerRequest::Answer PetPanel::Came() const {
  const QzPetMorv* pets = Told();
  if (!pets) return ServerRequest::Answer::None;
  const QzPetOwned* pet = OfFamily(*pets, wishedFamily);
  if (pet && (wish == Wish::Pet || pet->level > levelBefore)) return ServerRequest::Answer::Confirmed;
  const bool answered = !pets->resultCode.empty() && pets->resultCode != answerBefore;
  return answered && !pets->resultOk ? ServerRequest::Answer::Refused : ServerRequest::Answer::None;
}

void PetPanel::Observe() {
  const bool renewed = refreshedFrom && game.systems && refreshedFrom != game.systems->revision;
  if (renewed || request.Newer(PetKey().value_or("")))
    request.ForgetWorld();  // the next list may look like that again
  if (!request.Waiting()) return;
  // Once the server is seen working on it, any result that follows is new, even one with the same
  // code. If the last answer was "not_enough" and this one is too, clearing answerBefore lets Came
  // report the refusal instead of taking it for the old one.
  if (Pending()) {
    answerBefore.clear();
    request.Heard(game);
  }
  const ServerRequest::Answer came = Came();
  // Told() can be read here without a check, because Came returns Refused only when there is a
  // record.
  request.Observe(game, came,
                  came == ServerRequest::Answer::Refused
                      ? Phrase(LL("Nem sikerült: {}.", "It failed: {}."), PetError(Told()->resultCode))
                      : "");
}

// ---- The panel

void PetPanel::Turn(bool choices) {
  // Page and open pet belong to the list that was shown, so both are reset when the tab changes.
  // ForgetWorld uses the same reset.
  petChoices = choices;
  pages.page = 0;
  petDetailId = 0;
}

void PetPanel::PetPanelGUI() {
  if (SystemTab({282, 153, 225, 43}, LL("Saját kispetek", "Your pets"), !petChoices)) Turn(false);
  if (SystemTab({516, 153, 225, 43}, LL("Új kispet", "New pet"), petChoices)) Turn(true);
  if (PagedButton({750, 153, 274, 43}, LL("Szerverlista frissítése", "Refresh the list"), CanAsk())) {
    // An open review was made from the list that is about to be replaced, so it is dropped before
    // the new one is asked for.
    game.commerce->review->Drop();
    Refresh();
  }
  const QzPetMorv* pets = Told();
  if (!pets)
    return Text({282, 220, 742, 200},
                Pending() ? LL("Kispetadatok vagy művelet feldolgozása. Újabb fizetős kérést nem indítunk.",
                               "The server is working on it. Nothing else is paid for meanwhile.")
                          : LL("Még nincs teljes szerveres kispetlista. Nyomd meg a frissítést. A panel nem "
                               "talál ki kispetet vagy árat.",
                               "The server hasn't sent the list of pets yet. Press Refresh."),
                18, Anchor::UpperLeft);
  DrawBalance(*pets);
  // The open pet is looked up by item id at each draw. If a new record no longer has it,
  // petDetailId goes back to 0 and the list is drawn; 0 itself means that no pet is open.
  const auto* grows = FindIn(pets->owned, petDetailId, &QzPetOwned::itemId);
  if (petDetailId != 0 && grows) return PetPaymentGUI(*pets, *grows);
  petDetailId = 0;
  DrawList(*pets);
}

void PetPanel::DrawBalance(const QzPetMorv& pets) const {
  std::string text =
      Phrase(LL("Nálad: {} Mágia pont · {} kalózérme", "You have {} magic points · {} pirate coins"),
             pets.points, pets.coins);
  if (!pets.resultCode.empty()) {
    text += LL("\nUtolsó szerverválasz: ", "\nThe server's last answer: ");
    text += pets.resultOk
                ? std::string(LL("sikeres", "done"))
                : std::string(LL("nem sikerült · ", "it failed · ")) + std::string(PetError(pets.resultCode));
  }
  Text({282, 204, 742, 42}, text, 14, Anchor::UpperLeft);
}

void PetPanel::DrawList(const QzPetMorv& pets) {
  const size_t count = petChoices ? pets.choices.size() : pets.owned.size();
  const auto [first, end] = pages.Of(count);
  for (size_t i = first; i < end; ++i) {
    const float y = 254 + 72 * float(i - first);
    petChoices ? DrawChoice(pets, pets.choices[i], y) : DrawOwned(pets, pets.owned[i], y);
  }
  const int all = pages.Count(count);
  pager.Draw(pages.page, all,
             count == 0 ? std::string(LL("A szerver listája üres.", "The server's list is empty."))
                        : Phrase(count == 1 ? LL("Oldal {} / {} · {} kispet", "Page {} / {} · {} pet")
                                            : LL("Oldal {} / {} · {} kispet", "Page {} / {} · {} pets"),
                                 pages.page + 1, all, count));
}

// ---- The player's pets

void PetPanel::DrawOwned(const QzPetMorv& pets, const QzPetOwned& pet, float y) {
  const gui::Item item(canvas, pet.itemId);
  game.items->ItemIcon(pet.vnum, {284, y, 48, 52});
  Text({342, y, 280, 60},
       game.items->ItemName(pet.vnum) + '\n' +
           Phrase(LL("Szint: {} / {}", "Level: {} / {}"), pet.level, pets.limit),
       18, Anchor::UpperLeft);
  if (PagedButton({627, y, 224, 47}, LL("Megidézés / elküldés", "Call / send home"), CanCall(pet))) Call(pet);
  if (PagedButton({860, y, 164, 47}, LL("Fejlesztés", "Raise its level"),
                  pet.level < pets.limit && game.items->Icon(pet.vnum)))
    petDetailId = pet.itemId;
}

bool PetPanel::CanCall(const QzPetOwned& pet) const {
  // The pet list must have been made from the present inventory revision, or pet.cell could point
  // at another item. game.systems is read unchecked, since rows are drawn only when Told has a
  // record.
  if (game.offline || !game.systems->petUseReady || !game.inventory ||
      game.inventory->revision != game.systems->petInventoryRevision || !game.items->Icon(pet.vnum) ||
      game.GetEngine().clock.RealTime() < callsAgainAt)
    return false;
  // Exactly one carried stack must match the pet's cell and vnum. None means that the seal has
  // moved or is gone, and more than one wouldn't say which is meant.
  return std::ranges::count_if(game.inventory->items, [&](const QzItemState& item) {
           return item.window == ItemWindow::carried && item.cell == pet.cell && item.vnum == pet.vnum &&
                  item.count > 0;
         }) == 1;
}

void PetPanel::Call(const QzPetOwned& pet) {
  // The pause starts before sending, so it also holds back the next press after a failed attempt.
  callsAgainAt = game.GetEngine().clock.RealTime() + callingPause;
  const bool sent = game.session->SystemAction(
      "pet_toggle", {game.systems->revision, game.inventory->revision, LowBits(pet.itemId), pet.vnum});
  SetMessage(sent ? LL("Pecséthasználat elküldve. Az aktív állapotot a világban ellenőrizd; a szerver külön "
                       "jelzőt nem küld.",
                       "Asked to use the seal. Look around to see whether your pet is with you.")
                  : LL("A pecsét vagy a leltár megváltozott. Frissítsd a kispetlistát.",
                       "The seal or your bags have changed. Refresh the list."));
}

// ---- Pets to buy

void PetPanel::DrawChoice(const QzPetMorv& pets, const QzPetChoice& choice, float y) {
  const gui::Item item(canvas, choice.family);
  game.items->ItemIcon(choice.vnum, {284, y, 48, 52});
  Text({342, y, 408, 60},
       Phrase(LL("{} · {}\nÁr: 1 db {}", "{} · {}\nPrice: 1 {}"), game.items->ItemName(choice.vnum),
              choice.pvp ? "PvP" : "PvM", game.items->ItemName(pets.coinVnum)),
       14, Anchor::UpperLeft);
  // The price is one coin, so any count above zero is enough. A family that is already owned can't
  // be bought again.
  const bool has = FindIn(pets.owned, choice.family, &QzPetOwned::family);
  if (PagedButton(
          {774, y, 250, 47},
          has ? LL("Már megszerezted", "Yours already") : LL("Vásárlás ellenőrzése", "Review purchase"),
          !has && pets.coins > 0 && game.items->Icon(choice.vnum) && game.items->Icon(pets.coinVnum) &&
              CanPay()))
    Buy(choice, pets.coinVnum);
}

// The callback keeps its own copies of the name and family, because choice refers to a record that
// may be replaced before the request is sent. The level passed on is 0 and isn't read, as Came
// needs only the pet's presence for Wish::Pet.
void PetPanel::Buy(const QzPetChoice& choice, int coin) {
  const std::string name = game.items->ItemName(choice.vnum);
  game.commerce->review->ReviewSystem(
      {.action = "pet_buy",
       .arguments = {choice.family},
       .description = Phrase(LL("{}\nÁr: 1 db {}. A fizetést és az átadást a szerver végzi.",
                                "{}\nPrice: 1 {}. The server handles payment and delivery."),
                             name, game.items->ItemName(coin)),
       .key = [this] { return PetKey(); },
       .back = panel,
       .sent =
           [this, name, family = choice.family] {
             Await(Wish::Pet, family, 0,
                   Phrase(LL("{} mostantól a tiéd! Hívd meg a Saját kispetek között.",
                             "{} is yours now! Call it from the list of your pets."),
                          name));
           }});
}

// ---- A level more

void PetPanel::PetPaymentGUI(const QzPetMorv& pets, const QzPetOwned& pet) {
  Text({282, 250, 742, 40}, Phrase("{} · {} → {}", game.items->ItemName(pet.vnum), pet.level, pet.level + 1),
       18, Anchor::UpperLeft);
  float y = 308;
  for (const Payment& payment : PaymentsFor(pets, pet)) {
    std::string terms = Phrase(LL("{}\nÁr: {} db · Nálad: {}", "{}\nPrice: {} · You have: {}"),
                               game.items->ItemName(payment.item), payment.price, payment.held);
    if (!payment.available) terms += LL(" · Nem elérhető", " · Not available");
    Text({282, y, 482, 65}, terms, 14, Anchor::UpperLeft);
    // The price must be above zero as well as covered: a price of 0 would pass the comparison with
    // what is held, yet it leaves the button off.
    if (PagedButton({778, y, 246, 48}, LL("Egy szint ellenőrzése", "Review one level"),
                    payment.available && payment.price > 0 && payment.held >= payment.price &&
                        game.items->Icon(payment.item) && CanPay()))
      Raise(pet, payment.item, payment.price);
    y += 75;
  }
  Text({282, 534, 742, 40},
       LL("Egyszerre egy szintet kérhetsz. Tömeges, teljes készletet felhasználó fejlesztést ez a panel nem "
          "indít.",
          "You raise one level at a time. Nothing here spends all that you have at once."),
       14, Anchor::UpperLeft);
  if (UiButtonV158({282, 584, 742, 40}, LL("Vissza a kispetlistához", "Back to the pets"))) petDetailId = 0;
}

// The review gets the pet's item id, its vnum and the payment's item. The wait uses the family and
// the level at the time of review: from level 4 it announces 5.
void PetPanel::Raise(const QzPetOwned& pet, int payment, int64_t price) {
  const std::string name = game.items->ItemName(pet.vnum);
  game.commerce->review->ReviewSystem(
      {.action = "pet_upgrade",
       .arguments = {LowBits(pet.itemId), pet.vnum, payment},
       .description = Phrase(LL("{} · {} → {}\nDíj: {} db {}. A szerver dönt a fejlesztésről.",
                                "{} · {} → {}\nPrice: {} {}. The server decides whether it grows."),
                             name, pet.level, pet.level + 1, price, game.items->ItemName(payment)),
       .key = [this] { return PetKey(); },
       .back = panel,
       .sent =
           [this, name, family = pet.family, level = pet.level] {
             Await(Wish::Level, family, level,
                   Phrase(LL("{} elérte a(z) {}. szintet!", "{} has reached level {}!"), name, level + 1));
           }});
}
