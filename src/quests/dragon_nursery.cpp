/*
 * Draws the dragon journal from the snapshot that Journals holds and turns button presses into
 * plans for JournalReview; nothing is sent from here. DragonJournalGUI waits until the policy
 * calls the snapshot ready, then draws the nursery or the capture trial, as dragonCapture says.
 * The nursery builds its list of choices anew at each draw, so the selection is kept as a place
 * and a seal, and Shown has to bring the two together before the rest of the nursery is drawn.
 */
#include "quests/dragon_nursery.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "game/game.h"
#include "game/layers.h"
#include "inventory/inventory.h"
#include "quests/dragon_catalogue.h"
#include "quests/journal_parts.h"
#include "quests/journals.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

using Policy = QzProgressionPolicy;

constexpr Rect choiceFrame{282, 258, 345, 296}, picture{296, 335, 317, 164};
constexpr int wanderer = 170950;  // a seal whose item has another name
constexpr int fightTask = 4;      // counts seconds
constexpr LinearColor grown{0.46f, 0.73f, 0.58f}, captured{0.8f, 0.64f, 0.32f};

using Member = int QzJournalDragonItem::*;
// Compares one field of the player's items, the seal unless told otherwise. With `family` it asks
// whether any dragon of that line is there, whatever seal it has by now.
bool Owns(const QzJournalDragon& dragon, int seal, Member which = &QzJournalDragonItem::seal) {
  return std::ranges::find(dragon.items, seal, which) != dragon.items.end();
}

std::string Level(int tier, std::string_view text) {
  return tier == Policy::guardianTier ? std::string(LL("Őrzősárkány", "Guardian dragon"))
                                      : Phrase(text, tier);
}

}  // namespace

DragonNursery::DragonNursery(QzMorvGame& game, Journals& journals)
    : game(game), journals(journals), figure(game, dragonPreviewLayer) {}

PanelRow DragonNursery::Row() {
  return {.names = {JournalPanel(Journal::Dragon)},
          .draw = [this] { DragonJournalGUI(); },
          .opened = [this](std::string_view) { journals.Opened(Journal::Dragon); },
          .gone = [this] { ReleasePreview(); },
          .context = [this] { return std::string(dragonCapture ? "capture" : "nursery"); },
          .swipe = [this](Vec2) -> std::optional<SwipeSurface> {
            // The trial has no choiceFrame to swipe in, so it offers no surface.
            if (dragonCapture) return {};
            const int count = int(DragonChoices(Told()).size());
            // The lambda keeps the count of this moment. Should the list shrink before the swipe
            // ends, Shown still pulls the place back into range.
            return SwipeSurface{.rect = choiceFrame, .pages = count, .turn = [this, count](int step) {
                                  Show(QzPanelGesturePolicy::Page(dragonChoice, step, count));
                                }};
          }};
}

// Goes back to the nursery's first place and remembers no seal, so that Shown doesn't look for a
// dragon of the former world.
void DragonNursery::ForgetWorld() {
  ReleasePreview();
  Show(0);
  dragonCapture = false;
}

const QzJournalDragon& DragonNursery::Told() const { return journals.Told().dragon; }

// Starts with a copy of the player's own items and adds the capturable seals that these don't
// cover yet, at tier 1.
std::vector<QzJournalDragonItem> DragonNursery::DragonChoices(const QzJournalDragon& dragon) {
  std::vector<QzJournalDragonItem> choices = dragon.items;
  // The server's number is held between 0 and the table's size, so that neither a negative nor a
  // too large one leads outside captureSeals.
  const int offered = std::clamp<int>(dragon.catalogue, 0, std::size(Policy::captureSeals));
  for (int i = 0; i < offered; ++i) {
    const int seal = Policy::captureSeals[i];
    // The second test leaves out lines in which the player's dragon has already grown: an item
    // with seal 12 and family 10 keeps seal 10 from being offered again. FindDragonSeal must know
    // each seal in captureSeals, because its result is used without a test for null.
    if (!Owns(dragon, seal) && !Owns(dragon, seal, &QzJournalDragonItem::family))
      choices.push_back({.seal = seal, .race = FindDragonSeal(seal)->race, .family = seal, .tier = 1});
  }
  // Items with the same seal keep their order among themselves, so equal ones don't change places
  // from one draw to the next.
  std::ranges::stable_sort(choices, {}, &QzJournalDragonItem::seal);
  return choices;
}

std::string DragonNursery::DragonName(int seal) const {
  if (seal == wanderer) return std::string(LL("Égi vándorsárkány", "Wanderer of the skies"));
  std::string name = game.items->ItemName(seal);
  // Takes out each mark for a lasting item, in both spellings and however often it occurs. "X
  // (Örök)" becomes "X " and loses its last space in Trim.
  for (const std::string_view lasting : {"(Örök)", "(örök)"})
    for (size_t at; (at = name.find(lasting)) != std::string::npos;) name.erase(at, lasting.size());
  return std::string(Trim(name));
}

void DragonNursery::DragonJournalGUI() {
  Text({282, 151, 500, 43},
       dragonCapture ? LL("SÁRKÁNYBEFOGÁS", "DRAGON CAPTURE") : LL("SÁRKÁNYNEVELDE", "DRAGON NURSERY"), 18,
       Anchor::UpperLeft);
  journals.JournalRefreshButton(Journal::Dragon, 798, 151);
  // Until the list is whole, the player gets the refresh button, this text and the notice, but no
  // button that changes anything.
  if (!Policy::Ready(Told())) {
    Text({282, 236, 742, 220},
         LL("A teljes sárkánylistára várunk. A szerver küldi a saját pecséteket, szinteket, bónuszokat és a "
            "befogás állapotát.",
            "Waiting for the list of dragons. The server sends your seals, levels and bonuses, and how the "
            "capture goes."),
         18, Anchor::UpperLeft);
  } else {
    // The button may flip dragonCapture, and the next line reads it afterwards. So the new view is
    // drawn in the same pass, while the title above was still chosen by the old value.
    DrawViewButton();
    dragonCapture ? DragonCaptureGUI() : DrawNursery();
  }
  journals.JournalNotice(Journal::Dragon);
}

void DragonNursery::DrawViewButton() {
  if (UiButtonV158({282, 204, 365, 40}, dragonCapture ? LL("‹ Vissza a neveldéhez", "‹ Back to the nursery")
                                                      : LL("Sárkánybefogás ›", "Dragon capture ›"))) {
    dragonCapture = !dragonCapture;
    // The trial doesn't draw the figure, so it is let go when the view changes and made again by
    // the next DrawChoice in the nursery.
    ReleasePreview();
  }
  Text({659, 204, 365, 40}, LL("10 szint + Őrzősárkány", "10 levels + guardian dragon"), 14,
       Anchor::UpperLeft);
}

// The seal has to go back to 0 here. If the old one stayed, Shown would find it in the list and
// undo the step.
void DragonNursery::Show(int choice) {
  dragonChoice = choice;
  dragonSeal = 0;
}

// Expects at least one choice, which DrawNursery sees to. The result points into `choices`, so
// that list must outlive it.
const QzJournalDragonItem& DragonNursery::Shown(const std::vector<QzJournalDragonItem>& choices) {
  const int last = int(choices.size()) - 1;
  // If the remembered seal no longer stands at its place, the place follows it. Say seal 30 is
  // shown at place 1 and seal 20 is added before it: place 1 now holds 20, so dragonChoice moves
  // to 2.
  if (dragonSeal != 0 && choices[size_t(std::min(dragonChoice, last))].seal != dragonSeal)
    if (const auto moved = std::ranges::find(choices, dragonSeal, &QzJournalDragonItem::seal);
        moved != choices.end())
      dragonChoice = int(moved - choices.begin());
  // If the seal has left the list, the place stays and shows whichever dragon stands there now, or
  // the last one when the list has become too short.
  dragonChoice = std::min(dragonChoice, last);
  const QzJournalDragonItem& shown = choices[size_t(dragonChoice)];
  dragonSeal = shown.seal;
  return shown;
}

// ---- The nursery

void DragonNursery::DrawNursery() {
  // This list has to live until the end of the method, since `shown` refers to one of its items.
  const std::vector<QzJournalDragonItem> choices = DragonChoices(Told());
  if (choices.empty())
    return Text({282, 260, 742, 80},
                LL("A szerver még nem küldött elérhető sárkányfajt.", "The server offers no dragons yet."),
                18, Anchor::UpperLeft);
  const QzJournalDragonItem& shown = Shown(choices);
  // A press on the arrows in here changes dragonChoice, but `shown` stays as it is. The buttons
  // below thus still act on the dragon that was drawn, and the new one appears with the next draw.
  DrawChoice(shown, int(choices.size()));
  DrawCompanion();
  DrawTasks();
  DrawButtons(shown);
}

void DragonNursery::DrawChoice(const QzJournalDragonItem& shown, int count) {
  SkinSmallFrame(choiceFrame);
  Text({296, 264, 317, 34}, DragonName(shown.seal), 18, Anchor::UpperLeft);
  Text({296, 301, 317, 30},
       !Owns(Told(), shown.seal)
           ? std::string(LL("Befogható társ · még nincs nálad", "Can be captured · not yours yet"))
       : shown.tier == Policy::guardianTier
           ? std::string(LL("Saját Őrzősárkány", "Your guardian dragon"))
           : Phrase(LL("Saját társ · {} / 10", "Your companion · {} / 10"), shown.tier),
       14, Anchor::UpperLeft);
  // Draw tells whether there was a figure to show. If not, the text takes the same place, and the
  // rest of the panel works as usual.
  if (!figure.Draw(shown.race, picture))
    Text(picture,
         LL("Az eredeti modell előnézete még nem érhető el.\nA napló műveletei ettől függetlenek.",
            "This dragon can't be shown yet.\nAll else works without its picture."),
         14, Anchor::UpperLeft);
  // Both arrows go round in a circle. Adding count before the remainder avoids a negative result:
  // from place 0 of 4 it is (0 + 4 - 1) % 4 = 3, and from 3 the other arrow leads to 4 % 4 = 0.
  if (UiButtonV158({296, 507, 150, 36}, LL("‹ Előző", "‹ Previous")))
    Show((dragonChoice + count - 1) % count);
  if (UiButtonV158({459, 507, 154, 36}, LL("Következő ›", "Next ›"))) Show((dragonChoice + 1) % count);
}

// Tells of the active companion, which needn't be the dragon shown on the left.
void DragonNursery::DrawCompanion() const {
  const QzJournalDragon& told = Told();
  Text({646, 258, 378, 60},
       told.owned ? DragonName(told.seal) + " · " + Level(told.tier, LL("{}. szint", "Level {}"))
                  : std::string(LL("Nincs aktív társ. Válassz saját pecsétet!",
                                   "No active companion. Choose one of your seals!")),
       18, Anchor::UpperLeft);
  // The text below reads places 0 to 4, so a list of any other length is left out altogether.
  if (told.stats.size() != 5) return;
  const auto& stats = told.stats;
  // The list begins with the bonus against monsters, but the text begins with HP; hence stats[1]
  // before stats[0].
  Text({646, 323, 378, 63},
       Phrase(LL("TP +{} · Szörny +{}%\nÁtlagos kár +{}%\nSebesség {} · Magasság {}",
                 "HP +{} · Monsters +{}%\nAverage damage +{}%\nSpeed {} · Height {}"),
              stats[1], stats[0], stats[2], stats[3], stats[4]),
       14, Anchor::UpperLeft);
}

void DragonNursery::DrawTasks() const {
  const std::string_view names[] = {LL("Szörnyek", "Monsters"), LL("Főszörnyek", "Bosses"),
                                    LL("Kelvorkövek", "Kelvor stones"), LL("Dungeonok", "Dungeons"),
                                    LL("Aktív harci gyakorlat", "Time spent fighting")};
  const QzJournalDragon& told = Told();
  const bool guardian = told.owned && told.tier == Policy::guardianTier;
  // Stops at the shorter of the two lists: with three tasks from the server there are three rows,
  // and a sixth task would have no name and isn't drawn.
  for (int i = 0; i < std::min<int>(std::size(names), int(told.tasks.size())); ++i) {
    const QzJournalTask& task = told.tasks[size_t(i)];
    // The fifth row lies at 396 + 31 * 4 = 520 and its bar ends at 549, just above the buttons at
    // 566. Another row wouldn't fit.
    const float y = 396 + 31 * static_cast<float>(i);
    Text({646, y, 378, 24}, std::string(names[i]) + " · " + JournalProgress(task, i == fightTask), 14,
         Anchor::UpperLeft);
    // A guardian's bars are full whatever the tasks say.
    JournalBar({646, y + 25, 378, 4}, guardian ? 1 : Policy::Fraction(task.done, task.total), grown);
  }
}

void DragonNursery::DrawButtons(const QzJournalDragonItem& shown) {
  const QzJournalDragon& told = Told();
  // Online comes first because it makes sure that there is a main character whose mount can be
  // looked at.
  const bool can = journals.CanAct(told), owned = Owns(told, shown.seal),
             rides = journals.Online() && game.state->main->mountVnum != 0;
  const std::string name = DragonName(shown.seal);
  JournalReview& review = journals.review;
  if (PagedButton({282, 566, 178, 46}, LL("Őt választom", "Choose this one"), can && owned))
    review.Prepare(Journal::Dragon, "journal_dragon_select", {shown.seal},
                   Phrase(LL("{} kiválasztása aktív társnak.\n\nEgyszerre egy társ bónusza érvényesül. "
                             "Időkorlátos pecsétnél ez elindíthatja a használati időt.",
                             "{} becomes your active companion.\n\nOnly one companion's bonuses count at a "
                             "time. If the seal lasts for a limited time, that may begin now."),
                          name));
  // While riding, the button works for any shown dragon, so that one can get down without looking
  // for the right one. Both ways send the same action with the shown seal; what differs is the
  // text to confirm.
  if (PagedButton({469, 566, 178, 46}, rides ? LL("Leszállás", "Get down") : LL("Felülök", "Ride"),
                  can && (owned || rides)))
    review.Prepare(Journal::Dragon, "journal_dragon_ride", {shown.seal},
                   rides ? std::string(LL("Leszállást kérsz a jelenlegi hátasról. A szerver ellenőrzi a "
                                          "biztonságos leszállóhelyet.",
                                          "You want to get down from your mount. The server looks for a "
                                          "safe place to land."))
                         : Phrase(LL("{} megülését kéred. A modellnézet nem ad pecsétet.",
                                     "You want to ride {}. Looking at a dragon doesn't give you its seal."),
                                  name));
  // Growth concerns the active companion and not the shown one. That is why no seal is sent and
  // the name comes from told.seal.
  if (PagedButton({656, 566, 178, 46}, LL("Következő szint", "Next level"), can && Policy::Advance(told)))
    review.Prepare(Journal::Dragon, "journal_dragon_advance", {},
                   Phrase(LL("{} következő fejlődési fokozatát kéred.\nA szerver ellenőrzi minden feladat "
                             "teljesítését; ez nem ad második pecsétet.",
                             "{} is to reach its next level.\nThe server checks that all tasks are done. You "
                             "don't get a second seal."),
                          DragonName(told.seal)));
  if (PagedButton({843, 566, 181, 46}, LL("Bónusz kikapcsolás", "Switch bonus off"), can && told.owned))
    review.Prepare(
        Journal::Dragon, "journal_dragon_clear", {},
        std::string(LL("A kiválasztott társ bónuszának kikapcsolását kéred. A pecsét nem törlődik.",
                       "Your companion's bonuses are to be switched off. You keep the seal.")));
}

// ---- The capture trial

void DragonNursery::DragonCaptureGUI() {
  // The place in this list is the server's phase: 0 before the trial, 1 to 3 the swarms, 4 the
  // guarding dragon, 5 won, 6 claimed, 7 stopped. Phases can't be reordered here alone.
  const std::string_view phases[] = {LL("A próba még nem indult el.", "The trial hasn't begun."),
                                     LL("Első raj", "First swarm"),
                                     LL("Második raj", "Second swarm"),
                                     LL("Harmadik raj", "Third swarm"),
                                     LL("Őrsárkány", "Guarding dragon"),
                                     LL("Sikerült! Válassz egy társat.", "You did it! Choose a companion."),
                                     LL("A társat átvetted.", "Your companion is yours."),
                                     LL("A próba megállt. Térj vissza!", "The trial has stopped. Go back!")};
  const QzJournalDragon& told = Told();
  // A phase outside the list takes the nearest end: 9 reads as 7, the stopped trial, and -1 as 0.
  const auto phase = size_t(std::clamp<int>(told.phase, 0, std::size(phases) - 1));
  Text({282, 262, 742, 61},
       std::string(phases[phase]) + Phrase(" · {} / {}\n", told.kills, Policy::captureKills) +
           std::string(LL("Hátralévő idő: ", "Time left: ")) + Policy::Clock(told.left),
       18, Anchor::UpperLeft);
  JournalBar({282, 333, 742, 9}, Policy::Fraction(told.kills, Policy::captureKills), captured);
  Text({282, 355, 742, 63},
       LL("Egyéni, 30 perces próba, 10. szinttől. Győzd le a három rajt és az őrsárkányt, majd válassz "
          "pecsétet. Fejlesztéskor nem jár újabb pecsét.",
          "You face this trial alone, for 30 minutes, from level 10. Defeat three swarms and the guarding "
          "dragon, then choose a seal. Levels don't bring further seals."),
       14, Anchor::UpperLeft);
  const bool can = journals.CanAct(told);
  // `can` has to stand first, so that the character is looked at only when acting is allowed. The
  // trial begins from phase 0 and on foot.
  if (PagedButton({282, 430, 365, 45}, LL("Elindulok a próbára", "Begin the trial"),
                  can && told.phase == 0 && game.state->main->mountVnum == 0))
    journals.review.Prepare(
        Journal::Dragon, "journal_dragon_capture", {},
        std::string(LL("Elindítod az egyéni sárkánybefogási próbát.\nSzállj le, lépj ki a csoportból és zárd "
                       "be a kereskedési ablakokat. A szerver külön próbaszigetre teleportál.",
                       "You begin the capture trial, alone.\nGet off your mount, leave your party and close "
                       "all trades. The server takes you to an island of its own.")));
  // Open in every phase but 0, so one can also leave a trial that was won or has stopped.
  if (PagedButton({659, 430, 365, 45}, LL("Visszatérek", "Go back"), can && told.phase != 0))
    journals.review.Prepare(Journal::Dragon, "journal_dragon_return", {},
                            std::string(LL("Visszatérést kérsz a sárkánybefogási próbából.",
                                           "You want to leave the capture trial.")));
  DrawCaptureChoices(can);
}

void DragonNursery::DrawCaptureChoices(bool allowed) {
  const QzJournalDragon& told = Told();
  for (int i = 0; i < int(std::size(Policy::captureSeals)); ++i) {
    // Three buttons to a row: i = 4 is column 1 of row 1, at x = 282 + 250 = 532 and y = 499 + 52
    // = 551.
    const Rect button{282 + 250 * static_cast<float>(i % 3), 499 + 52 * static_cast<float>(i / 3), 242, 44};
    const std::string name = DragonName(Policy::captureSeals[i]);
    // Bit i of the mask puts the tick before choice i: a mask of 5 marks choices 0 and 2. The tick
    // is only shown; whether the button works is up to CaptureClaim.
    if (!PagedButton(button, ((told.mask >> i & 1) != 0 ? "✓ " : "") + name,
                     allowed && Policy::CaptureClaim(told, i)))
      continue;
    // What is sent is the place in captureSeals, not the seal itself. The order of that table is
    // therefore part of what the server is told.
    journals.review.Prepare(
        Journal::Dragon, "journal_dragon_claim", {i},
        Phrase(
            LL("{} befogadását kéred.\nA teljesített próba után egy pecsét jár. A megszerzést a szerver és "
               "a leltárba érkezés együtt igazolja.",
               "You want to take in {}.\nThe trial earns you one seal. It is yours once the server says "
               "so and it lies in your bags."),
            name));
  }
}
