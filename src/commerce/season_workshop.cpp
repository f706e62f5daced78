/*
 * Turns a text question of the quests into a shop panel and sends the chosen gift back as the
 * answer. SeasonPoll259 notices the question, opens the panel once the systems document tells of a
 * newer shop, reports results and closes the panel when its question is gone. The drawing methods
 * share the tab, page and selected index, and Choose is the way to change the selection once the
 * panel is open. A confirmed exchange goes through Send, after which the request keeps the panel
 * open until a result is heard or the wait ends.
 */
#include "commerce/season_workshop.h"

#include <algorithm>

#include "assets/native_assets.h"
#include "commerce/season_window.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/json/record.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "quests/quests.h"
#include "session/inventory_document.h"
#include "session/read_systems.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Karácsonyi műhely";
constexpr Color row{0.035f, 0.10f, 0.09f}, chosenRow{0.14f, 0.28f, 0.22f}, ground{0.03f, 0.06f, 0.11f};

constexpr struct {
  std::string_view category, hungarian, english;
} seasonCategories259[]{{"shine", "Fegyverfény", "Effects"}, {"weapon", "Fegyver", "Weapons"},
                        {"armor", "Vért", "Costumes"},       {"aura", "Aura", "Auras"},
                        {"wing", "Szárny", "Wings"},         {"pet", "Kispet", "Pets"},
                        {"mount", "Hátas", "Mounts"},        {"gift", "Ajándék", "Gifts"}};

std::string Socks(int count) { return Phrase(LL("{} zokni", "{} socks"), count); }

}  // namespace

SeasonWorkshop::SeasonWorkshop(QzMorvGame& game) : game(game), preview(game), confirmation(FeastButton) {}

bool SeasonWorkshop::IsOpen() const { return game.panel == panel; }

bool SeasonWorkshop::SeasonCaptured259() const {
  // The panel may answer only the question it was opened for. If the quests now ask another one,
  // or none, this is false and nothing more is sent from here.
  return IsOpen() && seasonQuest259 && game.quests->AsksForText() == seasonQuest259;
}

void SeasonWorkshop::ForgetWorld() {
  preview.Release();
  confirmation.Forget();
  // Serials kept from the last world would make ObserveShop ignore a shop of the next one whose
  // serial isn't higher.
  seasonSeenShop259 = seasonSeenResult259 = 0;
  seasonQuest259 = asked = std::nullopt;
}

// ---- What the server tells

void SeasonWorkshop::SeasonPoll259() {
  const std::optional<int> question = game.quests->AsksForText();
  // Only a change to another question counts, not the same one seen again on each poll, so the
  // extra reading of the systems happens once per question.
  if (std::exchange(asked, question) != question && question) ObserveNewQuestion();
  if (const QzSeasonState259* season = SeasonState(game)) {
    // The result goes first: it ends the waiting request and shows its message before a newer shop
    // may open the panel afresh.
    ObserveResult(*season);
    ObserveShop(*season);
  }
  request.Observe(game, ServerRequest::Answer::None);
  // After an exchange was sent, its question may already be gone, so the panel stays while the
  // request waits.
  if (IsOpen() && !SeasonCaptured259() && !request.Waiting()) TryCloseJourneyPanel();
  if (!IsOpen()) preview.Release();
}

// The systems tell whose it is. They are read at once, or it would show as a page of a talk until then.
void SeasonWorkshop::ObserveNewQuestion() {
  // SeasonState looks at game.systems, which may not hold this reading yet, so the world has to be
  // compared here by hand.
  const auto systems = ReadSystems(game.session->ReadSystems());
  if (systems && systems->worldEpoch == game.state->worldEpoch && systems->season259)
    ObserveShop(*systems->season259);
}

void SeasonWorkshop::ObserveShop(const QzSeasonState259& season) {
  // Without a question the serial isn't marked as seen, so a shop told of before its question can
  // still open when that arrives. Once opened, the same serial doesn't open the panel again after
  // the player closes it.
  if (!asked || !season.shop || season.shopSerial <= seasonSeenShop259) return;
  seasonSeenShop259 = season.shopSerial;
  Open(*asked);
}

void SeasonWorkshop::ObserveResult(const QzSeasonState259& season) {
  // Any other serial than the last counts as new, and it is noted at once, so each result is told
  // a single time.
  if (std::exchange(seasonSeenResult259, season.resultSerial) == season.resultSerial) return;
  const auto words = [&]() -> std::string {
    switch (season.result) {
      case 1:
        return std::string(LL("Az ajándék a leltáradba került: ", "Gift received in your inventory: ")) +
               game.items->ItemName(season.reward);
      case 2:
        return std::string(LL("Nincs elegendő zoknid.", "Not enough socks."));
      case 3:
        return std::string(LL("Nincs elég szabad hely a leltárban.", "Not enough inventory space."));
      default:
        return std::string(LL("A beváltás nem történt meg. Nyisd meg újra a Mikulás műhelyét.",
                              "The exchange was not completed. Reopen Santa's workshop."));
    }
  };
  // The answer is here, so the request stops waiting; with the question gone, the poll may now
  // close the panel.
  request.Forget();
  SetMessage(words());
}

void SeasonWorkshop::Open(int question) {
  request.Forget();
  confirmation.Forget();
  OpenPanel(panel);
  if (!IsOpen()) return;  // the panel before it has to stay; the question shows as any other
  seasonQuest259 = question;
  // Offers are indexed from 1, so a selection of 0 matches none and the details ask the player to
  // choose.
  seasonSelection259 = pages.page = seasonTab259 = 0;
  game.LetGo();
  LoadSeasonOffers259();
}

void SeasonWorkshop::LoadSeasonOffers259() {
  // Read once and kept. After a failure it stays empty, so the next opening tries again.
  if (offers259) return;
  try {
    offers259 = ReadRecord<QzSeasonOffers259>(game.assets->Text(seasonOffersFile));
    if (!offers259 || !offers259->IsWhole()) throw InvalidDataError("Season offers");
  } catch (const std::exception& failure) {
    // An incomplete catalogue must not stay, since the panel takes a present one for usable;
    // without it the panel offers the classic menu.
    offers259.reset();
    LogWarning("QZ_SEASON259_OFFERS " + KindOf(failure));
    SetMessage(LL("A műhely kínálata még nem töltődött le. A hagyományos menüt használhatod.",
                  "The workshop catalogue is not downloaded yet. Use the classic menu."));
  }
}

void SeasonWorkshop::SeasonClose259(bool classic) {
  // While a request waits, the question has already been answered with a gift, and a second answer
  // must not follow.
  const bool answers = SeasonCaptured259() && !request.Waiting() && !game.state->main->dead;
  if (answers) game.quests->Write(*seasonQuest259, classic ? "menu" : "");
  // Forgetting the question makes a second call harmless: the classic menu calls this itself, and
  // closing the panel then leads here again without sending an empty answer after "menu".
  seasonQuest259.reset();
  confirmation.Forget();
  preview.Release();
}

// ---- The panel

PanelRow SeasonWorkshop::Row() {
  return {.names = {panel},
          .draw = [this] { SeasonShopGUI259(); },
          .ownWindow = true,
          .coversScreen = true,
          .bounds = SeasonBounds,
          .gone = [this] { SeasonClose259(false); },
          .context = [this] { return Phrase("{} {}", seasonTab259, seasonSelection259); }};
}

// Takes an offer's index, or 0 for none. The confirmation is dropped so that a first press on one
// gift can't count towards another, and the description starts from its top again.
void SeasonWorkshop::Choose(int index) {
  seasonSelection259 = index;
  seasonDetailsScroll259 = {};
  confirmation.Forget();
  preview.Release();
}

void SeasonWorkshop::SeasonShopGUI259() {
  const Rect r = SeasonBounds();
  DrawSeasonWindow(LL("MIKULÁS MŰHELYE", "SANTA'S WORKSHOP"));
  if (PcWindowCloseButton(r)) {
    TryCloseJourneyPanel();
    return;
  }
  const QzSeasonState259* season = SeasonState(game);
  if (!season) return Text({r.x + 20, r.y + 70, r.width - 40, 60}, LL("Kapcsolódás…", "Connecting…"), 18);
  if (!offers259) {
    if (!FeastButton({r.x + 30, r.y + 85, r.width - 60, 54},
                     LL("Hagyományos beváltómenü", "Classic exchange menu"), SeasonCaptured259()))
      return;
    // Must come before the panel closes, because closing would answer with an empty text and the
    // menu could no longer be asked for.
    SeasonClose259(true);
    TryCloseJourneyPanel();
    return;
  }
  DrawTabs(r);
  // 110 above the list for the caption and tabs, 80 below it for the pager and the exchange
  // button.
  const float height = r.height - 190;
  const Rect list{r.x + 18, r.y + 110, 0.43f * r.width, height};
  // The list is drawn first, as its count is an argument here: the pager needs the number of gifts
  // in this tab to know its pages.
  DrawPager({list.x, r.Bottom() - 68, list.width, 48}, DrawGifts(list), season->socks);
  const Rect details{list.Right() + 18, list.y, r.Right() - list.Right() - 36, height};
  const auto& all = offers259->offers;
  // Looked up after the tabs, list and pager were drawn, so a press on any of them shows in the
  // details in the same frame.
  const auto gift = std::ranges::find(all, seasonSelection259, &QzSeasonOffer259::index);
  if (gift != all.end()) return DrawGift(*gift, details, season->socks);
  MallFillV155(details, ground);
  Text(details,
       LL("Válassz ajándékot az előnézethez és a bónuszokhoz.",
          "Choose a gift to see its preview and bonuses."),
       18, Anchor::UpperLeft);
}

void SeasonWorkshop::DrawTabs(const Rect& r) {
  constexpr auto count = static_cast<int>(std::size(seasonCategories259));
  // The eight tabs share the width less 16 on both sides: 832 gives 100 each, of which 4 are the
  // gap.
  const float wide = (r.width - 32) / count;
  for (int i = 0; i < count; ++i) {
    const auto& [category, hungarian, english] = seasonCategories259[i];
    const Rect tab{r.x + 16 + wide * float(i), r.y + 52, wide - 4, 46};
    if (!SystemTab(tab, LL(hungarian, english), i == seasonTab259)) continue;
    seasonTab259 = i;
    // The new category may have fewer pages than the last, so it starts at its first one with
    // nothing chosen.
    pages.page = 0;
    Choose(0);
  }
}

size_t SeasonWorkshop::DrawGifts(const Rect& list) {
  std::vector<const QzSeasonOffer259*> gifts;
  for (const QzSeasonOffer259& gift : offers259->offers)
    if (gift.category == seasonCategories259[seasonTab259].category) gifts.push_back(&gift);
  // Divided by the places on a page, not by the gifts on it, so rows keep their height on a last
  // page that isn't full.
  const float pitch = list.height / float(pages.onPage);
  const auto [first, end] = pages.Of(gifts.size());
  for (size_t i = first; i < end; ++i) {
    const QzSeasonOffer259& gift = *gifts[i];
    const gui::Item item({list.x, list.y + pitch * float(i - first), list.width, pitch - 7}, gift.index);
    const Rect r{0, 0, list.width, pitch - 7};
    const bool chosen = gift.index == seasonSelection259;
    MallFillV155(r, chosen ? chosenRow : row);
    game.items->ItemIcon(gift.vnum, {6, 5, 48, pitch - 17});
    const std::string name = game.items->ItemName(gift.vnum);
    Text({62, 2, r.width - 68, pitch - 11}, name + '\n' + Socks(gift.price), 14, Anchor::UpperLeft);
    // A press on the chosen gift does nothing, or it would throw away its scroll position and a
    // confirmation already begun.
    if (UiHitAreaV158(r, name) && !chosen) Choose(gift.index);
  }
  return gifts.size();
}

void SeasonWorkshop::DrawPager(const Rect& r, size_t gifts, int socks) {
  // The page is noted before drawing, because the arrows may change it. The label shows the noted
  // page for this frame, counted from 1: page 0 of 3 reads "1 / 3".
  const int shown = pages.page, all = pages.Count(gifts);
  MallFillV155(r, ground);
  const Pager pager{{r.x, r.y, 56, 48},
                    {r.x + 62, r.y, r.width - 124, 48},
                    {r.Right() - 56, r.y, 56, 48},
                    Pager::Arrows,
                    18};
  pager.Draw(pages.page, all, Phrase("{} / {}  ·  ", shown + 1, all) + Socks(socks));
  // The chosen gift may not be on the new page, so turning it drops the choice.
  if (pages.page != shown) Choose(0);
}

void SeasonWorkshop::DrawGift(const QzSeasonOffer259& gift, const Rect& r, int socks) {
  const Rect stage{r.x, r.y, r.width, 0.58f * r.height};
  preview.Draw(gift, stage);
  const Rect text{r.x, stage.Bottom() + 8, r.width, r.Bottom() - stage.Bottom() - 8};
  MallFillV155(text, ground);
  Description207(text,
                 game.items->ItemDescription({.vnum = gift.vnum, .count = 1, .sockets = std::vector<int>(6)}),
                 seasonDetailsScroll259, 18);
  // The confirmation gets index, item and price together, so it knows exactly which exchange is
  // being confirmed.
  const Exchange exchange{gift.index, gift.vnum, gift.price};
  const Rect button{r.x, SeasonBounds().Bottom() - 68, r.width, 48};
  // Needs the live question, no exchange under way and enough socks: with 20 socks a gift for 20
  // can be had, one for 21 can't.
  const bool allowed = SeasonCaptured259() && !request.Waiting() && socks >= gift.price;
  if (confirmation.Button(button, std::string(LL("BEVÁLTÁS  ·  ", "EXCHANGE  ·  ")) + Socks(gift.price),
                          std::string(LL("MEGERŐSÍTEM  ·  ", "CONFIRM  ·  ")) + Socks(gift.price), exchange,
                          allowed))
    Send(exchange);
}

void SeasonWorkshop::Send(const Exchange& exchange) {
  // The answer is the offer's index as text, such as "17". Waiting begins only if it could be
  // written; seasonQuest259 must be set, which DrawGift covers by asking for SeasonCaptured259.
  if (game.quests->Write(*seasonQuest259, std::to_string(exchange.index))) return request.Begin(game, {});
  SetMessage(LL("A párbeszéd már megváltozott. Nyisd meg újra a műhelyt.",
                "The conversation has changed. Reopen the workshop."));
}
