#include "commerce/pet_panel.h"

#include <algorithm>
#include <array>

#include "commerce/commerce.h"
#include "commerce/system_review.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "game/game.h"
#include "game/layers.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Kispetek";
constexpr int schema = 1;
constexpr double askingPause = 1.5, callingPause = 1, patience = 12;  // s

constexpr Rect balance{44, 118, 1192, 46}, list{44, 172, 420, 516}, middle{476, 172, 392, 516},
    details{880, 172, 356, 516}, payments{476, 172, 760, 516};
constexpr float rowHeight = 66;

struct Payment {
  int item;
  int64_t price, held;
  bool available;
};

std::array<Payment, 3> PaymentsFor(const QzPetMorv& pets, const QzPetOwned& pet) {
  const bool chests =
      pets.chestPayments && pet.price > 0 && pet.price == pet.chest1Price && pet.price == pet.chest2Price;
  return {{{170085, pet.price, pets.points, true},
           {170824, pet.chest1Price, pets.chest1, chests},
           {170825, pet.chest2Price, pets.chest2, chests}}};
}

const QzPetOwned* OfFamily(const QzPetMorv& pets, int family) {
  return FindIn(pets.owned, family, &QzPetOwned::family);
}

int RaceOf(const QzPetMorv& pets, int family) {  // 0: nobody tells
  const auto* found = FindIn(pets.choices, family, &QzPetChoice::family);
  return found ? found->race : 0;
}

void DrawLevel(const Rect& area, int level, int limit) {
  constexpr LinearColor ground{0, 0, 0, 0.4f}, grown{0.8f, 0.6f, 0.24f};
  Fill(area, ground);
  const float share = limit > 0 ? std::clamp(float(level) / float(limit), 0.0f, 1.0f) : 0;
  Fill({area.x + 1, area.y + 1, (area.width - 2) * share, area.height - 2}, grown);
}

}  // namespace

PetPanel::PetPanel(QzMorvGame& game) : game(game), figure(game, mountPreviewLayer) {}

PanelRow PetPanel::Row() {
  return {.names = {panel},
          .draw = [this] { PetPanelGUI(); },
          .bounds = WideWindow,
          .opened =
              [this](std::string_view) {
                if (CanAsk()) Ask();
              },
          .gone = [this] { figure.Release(); },
          .back = [this] { return std::exchange(petDetailId, 0) != 0; },
          .context = [this] { return std::string(petDetailId  ? "grows"
                                                 : petChoices ? "offered"
                                                              : "own"); }};
}

void PetPanel::ForgetWorld() {
  figure.Release();
  own = offered = {};
  petChoices = false;
  petDetailId = 0;
}

// ---- What the server tells, and is asked for

const QzPetMorv* PetPanel::Told() const {
  if (!game.systems) return nullptr;
  const QzPetMorv& pets = game.systems->petMorv;
  return pets.schema == schema && pets.ready && !pets.pending ? &pets : nullptr;
}

bool PetPanel::Pending() const { return game.systems && game.systems->petMorv.pending; }

bool PetPanel::CanAsk() const {
  return !game.offline && !Pending() && !request.Waiting() &&
         game.GetEngine().clock.RealTime() >= asksAgainAt;
}

bool PetPanel::Ask() {
  asksAgainAt = game.GetEngine().clock.RealTime() + askingPause;
  return game.session->SystemAction("pet_refresh");
}

void PetPanel::Refresh() {
  SetMessage(Ask() ? LL("Kispetlista lekérve; szerverválaszra várunk.",
                        "Asked for your pets; waiting for the server.")
                   : LL("A frissítés most nem indítható. Várj egy pillanatot.",
                        "It can't be refreshed now. Wait a moment."));
}

std::optional<std::string> PetPanel::PetKey() {
  if (!game.systems || !game.inventory) return {};
  if (keyed != game.systems) {
    keyed = game.systems;
    key = std::to_string(keyed->revision) + ':' + WriteRecord(keyed->petMorv);
  }
  return std::to_string(game.inventory->revision) + ':' + key;
}

std::string_view PetPanel::PetError(std::string_view code) {
  if (code == "busy") return LL("a szerver foglalt", "the server is busy");
  if (code == "not_enough" || code == "not_enough_items")
    return LL("nincs elegendő fizetőeszköz", "you can't pay for it");
  if (code == "max_level") return LL("a kispet elérte a felső szintet", "the pet can't grow any more");
  if (code == "invalid_item") return LL("a pecsét már nem elérhető", "its seal is gone");
  return LL("ellenőrizd a készletet és frissítsd a listát", "check your things and refresh the list");
}

void PetPanel::Await(Wish what, int family, int level, std::string done) {
  wish = what;
  wishedFamily = family;
  levelBefore = level;
  underWay = false;
  request.Begin(game, {.patience = patience, .confirmed = std::move(done)});
}

ServerRequest::Answer PetPanel::Came() const {
  const QzPetMorv* pets = Told();
  if (!pets) return ServerRequest::Answer::None;
  const QzPetOwned* pet = OfFamily(*pets, wishedFamily);
  if (pet && (wish == Wish::Pet || pet->level > levelBefore)) return ServerRequest::Answer::Confirmed;
  return underWay && !pets->resultOk && !pets->resultCode.empty() ? ServerRequest::Answer::Refused
                                                                  : ServerRequest::Answer::None;
}

void PetPanel::Observe() {
  if (!request.Waiting()) return;
  if (Pending()) {
    underWay = true;
    request.Heard(game);
  }
  const ServerRequest::Answer came = Came();
  request.Observe(game, came,
                  came == ServerRequest::Answer::Refused
                      ? Phrase(LL("Nem sikerült: {}.", "It failed: {}."), PetError(Told()->resultCode))
                      : "");
}

// ---- The panel

void PetPanel::Turn(bool choices) {
  petChoices = choices;
  petDetailId = 0;
}

void PetPanel::PetPanelGUI() {
  if (SystemTab({44, 68, 250, 44}, LL("Saját kispetek", "Your pets"), !petChoices)) Turn(false);
  if (SystemTab({302, 68, 250, 44}, LL("Új kispet", "New pet"), petChoices)) Turn(true);
  if (PagedButton({950, 68, 286, 44}, LL("Szerverlista frissítése", "Refresh the list"), CanAsk())) {
    game.commerce->review->Drop();
    Refresh();
  }
  const QzPetMorv* pets = Told();
  if (!pets)
    return Text({300, 300, 680, 160},
                Pending() ? LL("Kispetadatok vagy művelet feldolgozása. Újabb fizetős kérést nem indítunk.",
                               "The server is working on it. Nothing else is paid for meanwhile.")
                          : LL("Még nincs teljes szerveres kispetlista. Nyomd meg a frissítést. A panel nem "
                               "talál ki kispetet vagy árat.",
                               "The server hasn't sent the list of pets yet. Press Refresh."),
                20, Anchor::MiddleCenter);
  DrawBalance(*pets);
  const auto* grows = FindIn(pets->owned, petDetailId, &QzPetOwned::itemId);
  if (petDetailId != 0 && grows) return PetPaymentGUI(*pets, *grows);
  petDetailId = 0;
  petChoices ? DrawChoices(*pets) : DrawOwn(*pets);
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
  Text(balance, text, 16);
}

void PetPanel::DrawPreview(int vnum, int race, const Rect& area) {
  SystemSection(area);
  const Rect picture{area.x + 10, area.y + 10, area.width - 20, area.height - 64};
  if (race == 0 || !figure.Draw(race, picture))
    Text(picture, LL("Ezt a kispetet most nem tudjuk megmutatni.", "This pet can't be shown now."), 16,
         Anchor::MiddleCenter);
  Text({area.x + 10, area.Bottom() - 52, area.width - 20, 44}, game.items->ItemName(vnum), 20,
       Anchor::MiddleCenter);
}

// ---- The player's pets

void PetPanel::DrawOwn(const QzPetMorv& pets) {
  const auto& owned = pets.owned;
  const auto id = [&](size_t i) { return owned[i].itemId; };
  const auto chosen = own.Draw(
      list, {.count = owned.size(), .height = rowHeight, .idOf = id},
      {.empty = LL("Még nincs kispeted. Az „Új kispet” lapon választhatsz egyet.",
                   "You have no pets yet. Choose one on the page “New pet”.")},
      [&](size_t i, const Rect& row, bool selected) {
        const std::string name = game.items->ItemName(owned[i].vnum);
        SystemRowText(row, name, Phrase(LL("Szint: {} / {}", "Level: {} / {}"), owned[i].level, pets.limit),
                      "", owned[i].vnum, selected);
        return UiHitAreaV158(row, name);
      });
  if (chosen) DrawOwned(pets, owned[*chosen]);
}

void PetPanel::DrawOwned(const QzPetMorv& pets, const QzPetOwned& pet) {
  DrawPreview(pet.vnum, RaceOf(pets, pet.family), middle);
  SystemSection(details);
  const float x = details.x + 18, width = details.width - 36;
  Text({x, details.y + 16, width, 34}, Phrase(LL("Szint: {} / {}", "Level: {} / {}"), pet.level, pets.limit),
       22);
  DrawLevel({x, details.y + 58, width, 14}, pet.level, pets.limit);
  Text({x, details.y + 86, width, 210},
       LL("A pecsétjével hívhatod magad mellé vagy küldheted haza. Melletted jár, amerre mész, és minden "
          "szinttel többet segít.",
          "Its seal calls it to your side, or sends it home. It follows you wherever you go, and helps you "
          "more with each level."),
       17, Anchor::UpperLeft);
  if (PagedButton({x, details.Bottom() - 128, width, 52}, LL("Megidézés / elküldés", "Call / send home"),
                  CanCall(pet)))
    Call(pet);
  if (PagedButton({x, details.Bottom() - 66, width, 52}, LL("Fejlesztés", "Raise its level"),
                  pet.level < pets.limit && game.items->Icon(pet.vnum) && !request.Waiting()))
    petDetailId = pet.itemId;
}

bool PetPanel::CanCall(const QzPetOwned& pet) const {
  if (game.offline || !game.systems->petUseReady || !game.inventory ||
      game.inventory->revision != game.systems->petInventoryRevision || !game.items->Icon(pet.vnum) ||
      game.GetEngine().clock.RealTime() < callsAgainAt)
    return false;
  return std::ranges::count_if(game.inventory->items, [&](const QzItemState& item) {
           return item.window == ItemWindow::carried && item.cell == pet.cell && item.vnum == pet.vnum &&
                  item.count > 0;
         }) == 1;
}

void PetPanel::Call(const QzPetOwned& pet) {
  callsAgainAt = game.GetEngine().clock.RealTime() + callingPause;
  const bool sent = game.session->SystemAction(
      "pet_toggle", {game.systems->revision, game.inventory->revision, LowBits(pet.itemId), pet.vnum});
  SetMessage(sent ? LL("Pecséthasználat elküldve. Az aktív állapotot a világban ellenőrizd; a szerver külön "
                       "jelzőt nem küld.",
                       "You used the seal. Look around to see whether your pet is with you.")
                  : LL("A pecsét vagy a leltár megváltozott. Frissítsd a kispetlistát.",
                       "The seal or your bags have changed. Refresh the list."));
}

// ---- Pets to buy

void PetPanel::DrawChoices(const QzPetMorv& pets) {
  const auto& choices = pets.choices;
  const auto id = [&](size_t i) { return choices[i].family; };
  const auto chosen = offered.Draw(
      list, {.count = choices.size(), .height = rowHeight, .idOf = id},
      {.empty = LL("A szerver listája üres.", "The server offers none now.")},
      [&](size_t i, const Rect& row, bool selected) {
        const std::string name = game.items->ItemName(choices[i].vnum);
        const std::string_view kind = choices[i].pvp ? "PvP" : "PvM";
        SystemRowText(row, name,
                      OfFamily(pets, choices[i].family)
                          ? std::string(kind) + std::string(LL(" · Már megszerezted", " · Yours already"))
                          : std::string(kind),
                      "", choices[i].vnum, selected);
        return UiHitAreaV158(row, name);
      });
  if (chosen) DrawChoice(pets, choices[*chosen]);
}

void PetPanel::DrawChoice(const QzPetMorv& pets, const QzPetChoice& choice) {
  DrawPreview(choice.vnum, choice.race, middle);
  SystemSection(details);
  const float x = details.x + 18, width = details.width - 36;
  Text({x, details.y + 16, width, 34}, choice.pvp ? "PvP" : "PvM", 22);
  Text({x, details.y + 60, width, 90},
       choice.pvp ? LL("Más játékosok elleni harcban segít.", "It helps you against other players.")
                  : LL("Szörnyek elleni harcban segít.", "It helps you against monsters."),
       17, Anchor::UpperLeft);
  const float price = details.Bottom() - 138;
  game.items->ItemIcon(pets.coinVnum, {x, price, 48, 48});
  Text({x + 60, price, width - 60, 48},
       Phrase(LL("Ár: 1 db {}", "Price: 1 {}"), game.items->ItemName(pets.coinVnum)), 18);
  const bool has = OfFamily(pets, choice.family);
  if (PagedButton(
          {x, details.Bottom() - 66, width, 52},
          has ? LL("Már megszerezted", "Yours already") : LL("Vásárlás ellenőrzése", "Review purchase"),
          !has && pets.coins > 0 && game.items->Icon(choice.vnum) && game.items->Icon(pets.coinVnum) &&
              !request.Waiting()))
    Buy(choice, pets.coinVnum);
}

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
  const std::string name = game.items->ItemName(pet.vnum);
  DrawPreview(pet.vnum, RaceOf(pets, pet.family), list);
  SystemSection(payments);
  const float x = payments.x + 18, width = payments.width - 36;
  Text({x, payments.y + 10, width, 40}, Phrase("{} · {} → {}", name, pet.level, pet.level + 1), 22);
  float y = payments.y + 62;
  for (const Payment& payment : PaymentsFor(pets, pet)) {
    const std::string paid = game.items->ItemName(payment.item);
    std::string terms =
        Phrase(LL("Ár: {} db · Nálad: {}", "Price: {} · You have: {}"), payment.price, payment.held);
    if (!payment.available) terms += LL(" · Nem elérhető", " · Not available");
    SystemRowText({x, y, width - 258, 62}, paid, terms, "", payment.item);
    if (PagedButton({x + width - 248, y + 5, 248, 52}, LL("Egy szint ellenőrzése", "Review one level"),
                    payment.available && payment.price > 0 && payment.held >= payment.price &&
                        game.items->Icon(payment.item) && !request.Waiting()))
      Raise(pet, payment.item, payment.price);
    y += 75;
  }
  Text({x, payments.Bottom() - 148, width, 64},
       LL("Egyszerre egy szintet kérhetsz. Tömeges, teljes készletet felhasználó fejlesztést ez a panel nem "
          "indít.",
          "You raise one level at a time. Nothing here spends all that you have at once."),
       16);
  if (UiButtonV158({x, payments.Bottom() - 66, width, 52}, LL("Vissza a kispetlistához", "Back to the pets")))
    petDetailId = 0;
}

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
