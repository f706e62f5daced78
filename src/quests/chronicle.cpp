/*
 * Draws the full-screen chronicle, with cards for the days, the chosen reward beside them and a
 * footer for paging, and prepares claims and the premium purchase. What is shown comes from the
 * journals' gift document, fetched anew through Told; kept here are only the day that fixes the
 * page, a copy of the chosen reward with its campaign, and scroll positions. Each draw runs
 * header, cards, detail and footer in turn, and a press in one changes the state that the later
 * ones read. Nothing is granted here: requests are handed to the journals' review with a text for
 * the player.
 */
#include "quests/chronicle.h"

#include "engine/base/find.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_texts.h"
#include "quests/journal_parts.h"
#include "quests/journals.h"
#include "session/inventory_document.h"
#include "ui/ui.h"

namespace {

using Policy = QzProgressionPolicy;

constexpr Color gold{0.863f, 0.725f, 0.427f}, ivory{0.957f, 0.918f, 0.827f}, muted{0.69f, 0.66f, 0.59f},
    freeGreen{0.576f, 0.859f, 0.678f}, ground{0.026f, 0.024f, 0.021f}, band{0.065f, 0.052f, 0.037f};
constexpr LinearColor progress{0.42f, 0.69f, 0.45f};
constexpr int coins = 1, coinItem = 170086;  // a kind of reward, and whose picture it has
// An icon of 38 starting at 3 and a touch area of 45 fit in, which leaves 4 between the areas of
// neighbouring rows.
constexpr float rowHeight = 49;

// The position is the task's id less one, so id 1 is the six dungeons and id 18 the three
// different ones. Reordering would give tasks the wrong words; Timed depends on the same ids.
constexpr Wording taskNames[] = {
    {"Teljesíts 6 dungeont!", "Complete 6 dungeons!"},
    {"Szerezz 10 új, kölcsönös barátot!", "Make 10 new friends!"},
    {"Beszélgess aktívan privát üzenetben 1 órát!", "Chat in private messages for an hour!"},
    {"Fejezz be párbajt 5 különböző játékossal!", "Finish duels with 5 different players!"},
    {"Pusztíts el 300 kelvorkövet az Orkok völgyében!", "Destroy 300 Kelvor stones in the Valley of Orcs!"},
    {"Győzz le 10 főszörnyet!", "Defeat 10 bosses!"},
    {"Játssz végig egy SOLO arénaliga-mérkőzést!", "Play a SOLO match of the arena league!"},
    {"Játssz végig egy CSAPAT arénaliga-mérkőzést!", "Play a TEAM match of the arena league!"},
    {"Használj aktív automatikus farmolást 2 órán át!", "Farm automatically for 2 hours!"},
    {"Horgássz aktívan összesen 30 percig!", "Fish for 30 minutes in all!"},
    {"Bányássz aktívan összesen 30 percig!", "Mine for 30 minutes in all!"},
    {"Sajátítsd el Yonah precizitását!", "Master Yonah's precision!"},
    {"Használj el sikeresen 15 Vörös harmatot!", "Use 15 Red Dews with success!"},
    {"Használj el sikeresen 15 Kék harmatot!", "Use 15 Blue Dews with success!"},
    {"Használj el sikeresen 15 Zil-vizet!", "Use 15 Zil waters with success!"},
    {"Törj össze 80, szintedhez illő kelvorkövet!", "Break 80 Kelvor stones of your level!"},
    {"Győzz le 1500, szintedhez illő szörnyet!", "Defeat 1,500 monsters of your level!"},
    {"Teljesíts 3 különböző dungeont!", "Complete 3 different dungeons!"}};

// Ids count from 1: private chat is 3, and farming, fishing and mining are 9 to 11. Their progress
// is written as time rather than as a plain count.
bool Timed(int task) { return task == 3 || (task >= 9 && task <= 11); }
// Track 0 is free, 1 premium, 2 free again. Comparing with 0 rather than 1 keeps negative odd
// numbers on the premium side, as their remainder is -1.
bool OfPremium(const QzJournalReward& reward) { return reward.track % 2 != 0; }

// The words serve as the button's caption even while it can't be pressed. Whatever status isn't
// listed falls to the waiting text.
std::string_view StatusText(GiftStatus status) {
  switch (status) {
    case GiftStatus::Claimed:
      return LL("✓ Átvéve", "✓ Claimed");
    case GiftStatus::Available:
      return LL("Átveszem", "Claim reward");
    case GiftStatus::Premium:
      return LL("Prémium jutalom", "Premium reward");
    case GiftStatus::TooEarly:
      return LL("Időzár aktív", "Time-locked");
    case GiftStatus::TaskOpen:
      return LL("Feladat folyamatban", "Task in progress");
    default:
      return LL("Szerverválaszra vár", "Waiting for server");
  }
}

// The frame is what the second, smaller fill leaves uncovered of the first, and the light line
// goes over both. The order of the three fills therefore matters.
void Plate(const Rect& r, bool active) {
  MallFillV155(r, active ? gold : Color{0.39f, 0.30f, 0.20f});
  MallFillV155({r.x + 1, r.y + 1, r.width - 2, r.height - 2},
               active ? Color{0.13f, 0.105f, 0.065f} : Color{0.075f, 0.062f, 0.049f});
  MallFillV155({r.x + 1, r.y + 1, r.width - 2, 1},
               active ? Color{0.95f, 0.81f, 0.48f} : Color{0.29f, 0.23f, 0.16f});
}

void Label(const Rect& rect, std::string_view text, int size, const Color& color = ivory,
           Anchor anchor = Anchor::MiddleLeft) {
  gui::Label(rect, text, MallTextV155(size, color, anchor));
}

}  // namespace

PirateChronicle::PirateChronicle(QzMorvGame& game, Journals& journals)
    : game(game), journals(journals), figure(game) {}

// The callbacks hold `this`, so the chronicle must outlive the row it gives out.
PanelRow PirateChronicle::Row() {
  return {.names = {JournalPanel(Journal::Gift)},
          .draw = [this] { ChronicleFull223(); },
          .ownWindow = true,
          .coversScreen = true,
          .bounds = SafeCanvas,
          .opened = [this](std::string_view) { journals.Opened(Journal::Gift); },
          .gone = [this] { ReleasePreview(); },
          .swipe = [this](Vec2) -> std::optional<SwipeSurface> {
            // The layout is worked out from the present safe area and copied into `turn`, so the
            // pages counted and the columns used for turning agree. With three columns day 5 is on
            // page 1, and turning to page 2 makes it day 6.
            const QzChronicleLayout223 layout(SafeCanvas());
            return SwipeSurface{
                .rect = layout.cards, .pages = layout.pages, .turn = [this, layout](int step) {
                  const int page = chronicleDay / layout.columns;
                  chronicleDay = layout.columns * QzPanelGesturePolicy::Page(page, step, layout.pages);
                }};
          }};
}

// `detailScroll` needs no reset here, because choosing a reward does it, and without a chosen one
// no text is scrolled.
void PirateChronicle::ForgetWorld() {
  ReleasePreview();
  selected.reset();
  selectedCampaign = -1;
  chronicleDay = 0;
  rewardScrolls.clear();
}

const QzJournalGift& PirateChronicle::Told() const { return journals.Told().gift; }

// Gives copies in the order of the document, and an empty list for a day without any. Days count
// from 0.
std::vector<QzJournalReward> PirateChronicle::Rewards(const QzJournalGift& gift, int day, bool premium) {
  std::vector<QzJournalReward> rewards;
  for (const QzJournalReward& reward : gift.rewards)
    if (reward.day == day && OfPremium(reward) == premium) rewards.push_back(reward);
  return rewards;
}

// Looks the kept copy up in the present document, so a reward that has vanished from it, or
// belongs to another campaign, gives null. Ask again after the document may have changed instead
// of keeping the pointer.
const QzJournalReward* PirateChronicle::CurrentChronicleReward223() const {
  const QzJournalGift& told = Told();
  if (!Policy::Ready(told) || !selected || selectedCampaign != told.campaign) return nullptr;
  return FindIn(told.rewards, *selected);
}

// Keeps a copy, since the reward may come from a temporary list. Moving to its day puts its page
// on the screen, and the new text begins at the top.
void PirateChronicle::SelectChronicleReward223(const QzJournalReward& reward) {
  selected = reward;
  selectedCampaign = Told().campaign;
  chronicleDay = reward.day;
  detailScroll = Vec2(0);
}

std::string PirateChronicle::ChronicleRewardName223(const QzJournalReward& reward) const {
  return reward.kind == coins ? std::string(LL("Sárkányérme", "Dragon Coins"))
                              : game.items->ItemName(reward.vnum);
}

// ---- The screen

void PirateChronicle::ChronicleFull223() {
  const QzChronicleLayout223 layout(SafeCanvas());
  const Rect full = FullCanvas();
  MallFillV155(full, ground);
  MallFillV155({full.x, full.y, full.width, layout.header.y + 92 - full.y}, band);
  // Once the close button was pressed, nothing more of the panel is drawn in this frame.
  if (!DrawHeader(layout)) return;
  const Rect& cards = layout.cards;
  // Without a usable document no card may be drawn, but the footer still is, so that an error from
  // the server can be read.
  if (!Policy::Ready(Told())) {
    Plate(cards, false);
    Label({cards.x + 24, cards.y + 40, cards.width - 48, 160},
          LL("A szerver jutalomlistájára várunk.\nA már elért haladást a szerver küldi.",
             "Waiting for the server's reward list.\nYour progress is supplied by the server."),
          21);
    Plate(layout.detail, false);
    return ChronicleFooter223(layout);
  }
  chronicleDay = std::clamp(chronicleDay, 0, layout.days - 1);
  // Both rows are tried and the later choice overwrites the earlier, so a free reward wins and a
  // premium one stays only where the day has no free one. A reward still in the document is left
  // alone, which lets the player page on while its details remain.
  if (!CurrentChronicleReward223())
    for (const bool premium : {true, false})  // rather a free one
      if (const auto rewards = Rewards(Told(), chronicleDay, premium); !rewards.empty())
        SelectChronicleReward223(rewards[0]);
  // Rounds down to the first day of the page: with three columns day 5 gives 3, so days 3 to 5 are
  // shown. The last page starts at 6 and has one column, which the second bound of the loop sees
  // to. Being taken before the cards, it also holds the page steady while a press changes the day.
  const int first = chronicleDay - chronicleDay % layout.columns;
  for (int column = 0; column < layout.columns && first + column < layout.days; ++column)
    for (const bool premium : {false, true}) DrawCard(first + column, premium, layout.Card(column, premium));
  DrawDetail(layout.detail);
  ChronicleFooter223(layout);
}

bool PirateChronicle::DrawHeader(const QzChronicleLayout223& layout) {
  const Rect& header = layout.header;
  MallFillV155({header.x, header.Bottom() + 7, header.width, 1},
               {gold.r * 0.6f, gold.g * 0.6f, gold.b * 0.6f, 0.6f});
  Label({header.x, header.y, 500, 23},
        LL("HALVANOR  /  NAPI FELADATOK ÉS JUTALMAK", "HALVANOR  /  DAILY TASKS & REWARDS"), 12, gold);
  Label({header.x, header.y + 24, 520, 44}, LL("KALÓZ KRÓNIKA", "PIRATE CHRONICLE"), 30);
  if (MallButtonV155(layout.close, "×")) {
    TryCloseJourneyPanel();
    return false;
  }
  const Rect refresh{layout.close.x - 190, header.y + 9, 174, 44};
  // Stays dead while offline or while a request is being worked on, so requests don't pile up from
  // here.
  if (MallButtonV155(refresh, LL("Frissítés", "Refresh"), journals.Online() && !journals.JournalBusy()))
    journals.Ask(Journal::Gift);
  return true;
}

// Marks the card whose day and row match the chosen reward, so one card at most is lit.
void PirateChronicle::DrawCard(int day, bool premium, const Rect& card) {
  const QzJournalReward* current = CurrentChronicleReward223();
  Plate(card, current && current->day == day && OfPremium(*current) == premium);
  const float x = card.x + 12, width = card.width - 24;
  Label({x, card.y + 8, width, 28},
        Phrase(LL("0{}. NAP · {}", "0{} DAY · {}"), day + 1,
               premium ? LL("PRÉMIUM", "PREMIUM") : LL("INGYENES", "FREE")),
        14, premium ? gold : freeGreen);
  const std::vector<QzJournalReward> rewards = Rewards(Told(), day, premium);
  // The 144 make room for the heading above and for task, bar and button below. A card 300 high
  // gives a view of 156, from 43 to 199, and the task's text begins at 206. Scrolling is kept by
  // day and row; a card's first drawing creates its entry.
  DrawRewards(rewards, {card.x + 8, card.y + 43, card.width - 16, std::max(46.0f, card.height - 144)},
              rewardScrolls[{day, premium}]);
  DrawTask(day, card);
  const GiftStatus status =
      Policy::StatusOf(Told(), day, premium, journals.JournalDelta(), journals.JournalBusy());
  // The status alone isn't enough: the journals must also be able to act at the moment. Otherwise
  // the caption still tells the status, but the button is dead.
  const bool can = status == GiftStatus::Available && journals.CanAct(Told());
  if (MallButtonV155({card.x + 10, card.Bottom() - 43, card.width - 20, 34}, StatusText(status), can, can))
    Claim(day, premium, rewards);
}

void PirateChronicle::DrawRewards(const std::vector<QzJournalReward>& rewards, const Rect& view,
                                  Vec2& scroll) {
  // The content is never lower than the view: three rows need 147, so a view of 156 keeps 156,
  // while five rows need 245 and scroll.
  const float height = std::max(view.height, rowHeight * static_cast<float>(rewards.size()));
  // Rows are placed from the content's own origin while `scrolled` lives, not from the screen's.
  const gui::ScrollView scrolled(view, scroll, {view.width - 22, height});
  for (size_t i = 0; i < rewards.size(); ++i) {
    const QzJournalReward& reward = rewards[i];
    const float top = rowHeight * static_cast<float>(i);
    game.items->ItemIcon(reward.kind == coins ? coinItem : reward.vnum, {3, top + 3, 38, 38});
    Label({48, top + 1, view.width - 74, 42}, ChronicleRewardName223(reward) + Phrase("\n× {}", reward.count),
          13);
    if (UiHitAreaV158({0, top, view.width - 24, 45})) SelectChronicleReward223(reward);
  }
}

// Tasks are matched to days by position, which holds only for a full list of seven; with another
// length no task is shown, and the index can't run out of range. An id without a text still gets
// its progress, after the waiting words.
void PirateChronicle::DrawTask(int day, const Rect& card) const {
  const std::vector<QzJournalTask>& tasks = Told().tasks;
  const QzJournalTask* task = tasks.size() == QzChronicleLayout223::days ? &tasks[size_t(day)] : nullptr;
  const bool known = task && task->id >= 1 && task->id <= int(std::size(taskNames));
  std::string text(known ? LL(taskNames[task->id - 1]) : LL("Feladatra várunk…", "Waiting for a task…"));
  if (task) text += " · " + JournalProgress(*task, Timed(task->id));
  const float x = card.x + 12, width = card.width - 24;
  Label({x, card.Bottom() - 94, width, 35}, text, 12, muted);
  JournalBar({x, card.Bottom() - 56, width, 4}, task ? Policy::Fraction(task->done, task->total) : 0,
             progress);
}

// Lists the rewards for the player to look over, but the request itself names only day and row.
// The day goes out counted from 0, though the card shows it from 1.
void PirateChronicle::Claim(int day, bool premium, const std::vector<QzJournalReward>& rewards) {
  std::string text(LL("A kiválasztott jutalom átvételét kéred:\n\n", "You are requesting this reward:\n\n"));
  for (const QzJournalReward& reward : rewards)
    text += ChronicleRewardName223(reward) + Phrase(" ×{}\n", reward.count);
  text += LL("\nCsak a szerver visszaigazolása jelenti az átvételt.",
             "\nOnly the server's confirmation completes the claim.");
  journals.review.Prepare(Journal::Gift, "journal_gift_claim", {day, premium}, std::move(text));
}

// ---- What has been chosen

void PirateChronicle::DrawDetail(const Rect& r) {
  Plate(r, true);
  const QzJournalReward* reward = CurrentChronicleReward223();
  Label({r.x + 16, r.y + 10, r.width - 32, 43},
        reward ? ChronicleRewardName223(*reward) : std::string(LL("JUTALOM ELŐNÉZETE", "REWARD PREVIEW")),
        19);
  if (!reward) return;
  // Two fifths of the height within limits: 500 gives 200, 300 gives the least, 130, and anything
  // from 588 up the most, 235.
  const float tall = std::clamp(r.height * 0.4f, 130.0f, 235.0f);
  const Rect box{r.x + 12, r.y + 62, r.width - 24, tall};
  // Coins are sorted out first and never reach the figure, which has only items to try on. Where
  // it can't draw one, the icon takes its place in the middle of the box.
  if (reward->kind == coins || !figure.Draw(reward->vnum, box))
    game.items->ItemIcon(reward->kind == coins ? coinItem : reward->vnum,
                         {box.Center().x - 38, box.Center().y - 38, 76, 76});
  Label({r.x + 16, box.Bottom() + 8, r.width - 32, 28},
        LL("BÓNUSZOK ÉS TULAJDONSÁGOK", "BONUSES & PROPERTIES"), 12);
  const std::string text =
      Description(*reward) + "\n\n" +
      std::string(LL("A felpróbálás csak előnézet. Nem ad tárgyat és nem módosítja a felszerelésedet.",
                     "Try-on is a preview only. It grants no item and does not change your equipment."));
  const Style& style = MallTextV155(15, ivory, Anchor::UpperLeft);
  // The view starts 104 below the picture's height and ends 18 above the panel's edge: with a
  // height of 500 and a picture of 200 it runs from 304 to 482. It keeps at least 65 in a low
  // panel.
  const Rect view{r.x + 15, box.Bottom() + 42, r.width - 30, std::max(65.0f, r.height - tall - 122)};
  // Measured with the same style and width as it is drawn with below; if they differed, the end of
  // the text could be cut off.
  const float height = std::max(view.height, gui::HeightOf(text, style, view.width - 28) + 14);
  const gui::ScrollView scrolled(view, detailScroll, {view.width - 22, height});
  gui::Label({2, 2, view.width - 28, height}, text, style);
}

// Coins have no item to describe. For items the parentheses matter: they make six sockets of 0,
// where braces would make a single one holding 6.
std::string PirateChronicle::Description(const QzJournalReward& reward) const {
  if (reward.kind == coins)
    return std::string(
        LL("Sárkányérme jóváírás a fiók egyenlegére.", "Dragon Coins credited to your account."));
  return game.items->ItemDescription(
      {.vnum = reward.vnum, .count = reward.count, .sockets = std::vector<int>(6)});
}

void PirateChronicle::ChronicleFooter223(const QzChronicleLayout223& layout) {
  const Rect& r = layout.footer;
  const QzJournalGift& told = Told();
  // Taken before the buttons, so the number between them is still the old page in the frame of a
  // press. With three columns, going on from page 1 sets day 6, the first of page 2.
  const int page = chronicleDay / layout.columns;
  if (MallButtonV155({r.x, r.y, 48, 44}, "‹", page > 0)) chronicleDay = layout.columns * (page - 1);
  Label({r.x + 56, r.y, 100, 44}, Phrase("{} / {}", page + 1, layout.pages), 15, ivory, Anchor::MiddleCenter);
  if (MallButtonV155({r.x + 164, r.y, 48, 44}, "›", page + 1 < layout.pages))
    chronicleDay = layout.columns * (page + 1);
  // A running request hides an error, and an error hides the hint.
  Label({r.x + 230, r.y, r.width - 555, 44},
        journals.JournalBusy()
            ? LL("A szerver dolgozza fel a kérést…", "The server is processing your request…")
        : !told.error.empty() ? JournalError(told.error)
                              : LL("Válassz jutalmat: a részletek és a felpróbálás jobb oldalt látható.",
                                   "Select a reward: details and try-on are shown on the right."),
        13, muted);
  // Can be pressed only without premium and while the journals can act. The request carries the
  // campaign's number, so it names the series that was on the screen.
  if (MallButtonV155({r.Right() - 304, r.y, 304, 44},
                     told.premium ? LL("✓ Prémium aktív", "✓ Premium active")
                                  : LL("Prémium feloldása · 7500 SÉ", "Unlock premium · 7500 DC"),
                     !told.premium && journals.CanAct(told), true))
    journals.review.Prepare(
        Journal::Gift, "journal_gift_premium", {told.campaign},
        std::string(LL("Az aktuális sorozat prémiumrésze 7500 Sárkányérme. Nincs automatikus megújítás. A "
                       "jogosultságot és a levonást a szerver kezeli.",
                       "Premium for this campaign costs 7,500 Dragon Coins. No automatic renewal. The server "
                       "manages entitlement and payment.")));
}
