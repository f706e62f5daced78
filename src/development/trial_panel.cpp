/*
 * Draws the trial's panel and sends the player's choices to the server, which decides the outcome.
 * `ReadDocuments` notes when a new document came, opens the panel if wished, hands the trial to
 * `show` and checks whether the last request was answered; `TrialGUI` draws the step that `show`
 * holds. A tap passes through `Button` or `DrawStart` to `Act`, which sends the revision that the
 * choice was made from. `Told` is the server's latest word and rules what is allowed, while `show`
 * rules the picture.
 */
#include "development/trial_panel.h"

#include <algorithm>

#include "assets/native_assets.h"
#include "development/trial_rules.h"
#include "development/trial_stage.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

namespace Step = TrialStep;

constexpr double statusPause = 3;  // s
constexpr Rect table{282, 266, 742, 240}, stillLife{794, 266, 230, 128};
constexpr float left = 282, width = 742, verdictEdge = 4;
constexpr int inRow = 6;
constexpr Color present{0.48f, 0.36f, 0.12f}, other{0.08f, 0.13f, 0.15f};
constexpr LinearColor good{0.16f, 0.62f, 0.28f, 1}, bad{0.72f, 0.12f, 0.10f, 1};

// Understood without a word.
void DrawVerdict(const Rect& r, bool well) {
  gui::Border(r, verdictEdge, well ? good : bad);
  const Rect badge{r.Right() - 50, r.y + 10, 40, 40};
  Round(badge, well ? good : bad);
  Text(badge, well ? "✓" : "✗", 24, Anchor::MiddleCenter);
}

std::string_view ElementOf(const QzTrialQuestion* question) {
  if (question && question->scene == "fire") return LL("TŰZ", "FIRE");
  return question && question->scene == "ice" ? LL("JÉG", "ICE") : LL("VÍZ", "WATER");
}

}  // namespace

TrialPanel::TrialPanel(QzMorvGame& game)
    : game(game), questions("QZ_TRIAL_QUESTIONS_UNAVAILABLE", [&game] {
        // A file that can't be read gives an empty list, so `Question` finds nothing and the quiz
        // draws no answers.
        return ReadRecord<QzTrialQuestionList>(game.assets->Text("ui/trial-v064/questions.json"))
            .value_or(QzTrialQuestionList());
      }) {}
// Here and not in the header, where `QzTrialStageView` is incomplete and `unique_ptr` couldn't
// delete it.
TrialPanel::~TrialPanel() = default;

// Opening sets `nextStatus` to 0 so that the next `ReadDocuments` needn't wait out the pause
// before it asks; closing lets go of the stage and of a half-confirmed start.
PanelRow TrialPanel::Row() {
  return {.names = {name},
          .draw = [this] { TrialGUI(); },
          .opened = [this](std::string_view) { nextStatus = 0; },
          .gone =
              [this] {
                stage.reset();
                start.Forget();
              }};
}

const QzTrialState& TrialPanel::Told() const { return game.Told(&QzSystems::trial); }

double TrialPanel::Now() const { return game.GetEngine().clock.Now(); }
double TrialPanel::SinceRead() const { return std::max(0.0, Now() - readAt); }
bool TrialPanel::Online() const { return !game.offline && game.Stage() == "playing"; }

// Every button that acts goes through this: one request at a time, none while the show still plays
// or the step is still to be read, and none on a state that `TrialAllowed` finds busy or too old.
bool TrialPanel::Allowed() const {
  return Online() && !request.Waiting() && !show.Plays(Now()) && reading.Done() &&
         TrialAllowed(Told(), SinceRead());
}

// ---- What the server tells

void TrialPanel::ReadDocuments() {
  // Compares the pointers, so a new document counts as new even with the same contents.
  // `SinceRead` counts from `readAt`, and by it the remaining seconds and the age in the document
  // are carried on.
  if (game.systems != read) {
    read = game.systems;
    readAt = Now();
  }
  if (!game.systems) return;
  OpenWished();
  if (game.panel == name) {
    show.Follow(Told(), Now());
    if (Online() && Now() >= nextStatus) AskStatus();
  }
  // Also with the panel closed, or a request would stay open.
  ObserveAnswer();
}

void TrialPanel::ForgetWorld() {
  read.reset();
  nextStatus = 0;
  request.Forget();
  show.Forget();
  stage.reset();
  if (!QzSnapshotPolicy::OnTheWay(game.Stage())) opened = 0;  // the next session counts anew
}

void TrialPanel::OpenWished() {
  // A serial opens the panel once. While the hands aren't free `opened` stays as it is, so the
  // wish is tried again at the next call.
  if (Told().openSerial <= opened || !HandsFree()) return;
  opened = Told().openSerial;
  OpenPanel(name);
}

void TrialPanel::AskStatus() {
  // Set before asking, so that a status without an answer is asked for again after 3 s and not at
  // every call.
  nextStatus = Now() + statusPause;
  game.session->SystemAction("trial_status", {});
}

void TrialPanel::ObserveAnswer() {
  // Any revision other than the one sent along means that the server has moved on. While it is
  // busy the request goes on waiting; it ends when the state is no longer busy or when `Left` has
  // run down to 0.
  const bool heard = Told().revision != before;
  if (heard && Told().busy) request.Heard(game);
  const bool answered = heard && !Told().busy;
  if (!request.Waiting() || (!answered && request.Left(game) > 0)) return;
  request.Forget();
  show.GiveUp(Now());
}

void TrialPanel::Act(Verb verb, int choice) {
  // Stored first, as it goes out with the action and `ObserveAnswer` compares with it. If the
  // session refuses, no request begins and the show isn't told, so the player can choose again.
  before = Told().revision;
  if (!game.session->SystemAction("trial_act", {before, verb, choice}))
    return SetMessage(LL("A szerverállapot változott. Várd meg a frissítést.",
                         "The server's state has changed. Wait for the next one."));
  SetMessage("Uriel ellenőrzi a választ…");
  request.Begin(game, {});
  show.Do(choice, Now());
}

void TrialPanel::Button(const Rect& rect, std::string_view caption, Verb verb, int choice, bool allowed) {
  if (reading.Button(rect, caption, allowed && Allowed())) Act(verb, choice);
}

// ---- The panel

void TrialPanel::TrialGUI() {
  const auto told = game.systems;  // a request may replace it
  Text({282, 146, 742, 30},
       LL("URIEL KRÓNIKÁJA  /  Az elemek próbája", "URIEL'S CHRONICLE  /  The trial of the elements"), 20,
       Anchor::MiddleCenter);
  if (!Told().ready) {
    Text({282, 205, 742, 125},
         LL("Menj Uriel közelébe, és válaszd az Elemi pecsétek beváltását. Az ellenőrzött szerverállapotra "
            "várunk. A próba 5 pecsétbe kerül.",
            "Go to Uriel and choose to use Elemental Seals. Waiting for the server's verified state. A trial "
            "costs 5 seals."),
         18, Anchor::UpperLeft);
    if (PagedButton({282, 364, 742, 44}, LL("Állapot lekérése", "Ask for the state"), Online())) AskStatus();
    return;
  }
  show.Follow(Told(), Now());
  reading.LookAt(show.Began());
  DrawHeader();
  DrawSteps();
  switch (show.Shown().stage) {
    case Step::quiz:
      DrawQuiz();
      break;
    case Step::wheel:
      DrawWheel();
      break;
    case Step::die:
      DrawDie();
      break;
    case Step::cups:
      DrawCups();
      break;
    case Step::cards:
    case Step::overWithCards:
      DrawCards();
      break;
    // Idle, over and any stage unknown here.
    default:
      DrawEnd();
  }
  if (Told().busy)
    Text({282, 636, 742, 24},
         LL("Szerverválaszra várunk · nincs automatikus ismétlés",
            "Waiting for the server · nothing is repeated"),
         14, Anchor::UpperLeft);
}

void TrialPanel::DrawHeader() const {
  const QzTrialState& told = Told();
  // Counted on from the document: 125 s told and read 3.5 s ago gives 121, shown as 2:01. It stays
  // at 0 if no new document comes.
  const int seconds = std::max(0, static_cast<int>(told.left - SinceRead()));
  const std::string rest = std::to_string(seconds % 60);
  Text({282, 181, 742, 38},
       Phrase(LL("Pecsét: {}  ·  Event: {} / 10  ·  Menet: {}:{}  ·  Hibalehetőség: {}",
                 "Seals: {}  ·  Event: {} / 10  ·  Round: {}:{}  ·  Mistakes left: {}"),
              told.tokens, told.earned, seconds / 60, rest.size() < 2 ? '0' + rest : rest, 1 - told.mistakes),
       14, Anchor::UpperLeft);
}

void TrialPanel::DrawSteps() const {
  const std::string_view names[] = {LL("TUDÁS", "KNOWLEDGE"), LL("KERÉK", "WHEEL"), LL("KOCKA", "DIE"),
                                    LL("FIGYELEM", "ATTENTION"), LL("KINCSEK", "TREASURES")};
  for (int i = 0; i < static_cast<int>(std::size(names)); ++i) {
    const Rect tab{left + 149 * static_cast<float>(i), 221, 143, 27};
    // `names` has to keep the order of the stages, as a tab lights up for its index plus one; a
    // stage outside 1 to 5 lights none.
    MallFillV155(tab, show.Shown().stage == i + 1 ? present : other);
    Text(tab, std::to_string(i + 1) + "  " + std::string(names[i]), 12, Anchor::MiddleCenter);
  }
}

void TrialPanel::DrawStage(const Rect& area) {
  // Made when first drawn; closing the panel and `ForgetWorld` drop it, and the next drawing makes
  // it anew.
  if (!stage) stage = std::make_unique<QzTrialStageView>(game);
  stage->Draw(area, show.Table(Now()));
  if (show.Shown().stage == Step::wheel) stage->DrawNumbers(area);
  if (const std::optional<bool> well = show.Went(Now())) DrawVerdict(area, *well);
}

// ---- Its steps

const QzTrialQuestion* TrialPanel::Question() {
  const QzTrialQuestionList* known = questions.Get(Now());
  if (!known) return nullptr;
  return FindIn(known->questions, show.Shown().question, &QzTrialQuestion::id);
}

void TrialPanel::DrawQuiz() {
  const QzTrialQuestion* question = Question();
  Text({282, 263, 495, 34}, Phrase("{} / 5  ·  {}", show.Shown().questionNumber + 1, ElementOf(question)), 18,
       Anchor::MiddleCenter);
  Text({282, 304, 495, 90},
       question ? std::string_view(question->text)
                : LL("Ismeretlen szerveres kérdés", "Nobody here knows this question"),
       18, Anchor::UpperLeft);
  DrawStage(stillLife);
  if (!question) return;
  for (int i = 0; i < static_cast<int>(question->options.size()); ++i) {
    // Room for four: the fourth ends at 403 + 171 + 48 = 622, above the waiting line at 636.
    const Rect rect{left, 403 + 57 * static_cast<float>(i), width, 48};
    Button(rect, question->options[size_t(i)], Answer, i);
    // Just the chosen option is framed, in the colour of its outcome; a wrong choice doesn't give
    // away the right one.
    if (const std::optional<bool> well = show.Went(Now()); well && i == show.Chosen())
      gui::Border(rect, verdictEdge, *well ? good : bad);
  }
}

void TrialPanel::DrawWheel() {
  DrawStage(table);
  Text({282, 507, 742, 31}, LL("A kerék 1–10 kockadobást határoz meg.", "The wheel gives you 1 to 10 rolls."),
       18, Anchor::UpperLeft);
  Button({282, 544, 742, 45}, LL("Megpörgetem a kereket", "Spin the wheel"), Spin);
}

void TrialPanel::DrawDie() {
  DrawStage(table);
  Text({282, 507, 742, 31}, QzTrialDice257::Hint(show.Shown().rolls), 18, Anchor::UpperLeft);
  Button({282, 544, 742, 45}, LL("Dobok a kockával", "Roll the die"), Roll);
}

void TrialPanel::DrawCups() {
  DrawStage(table);
  const double time = show.Since(Now());
  Text({282, 504, 742, 28},
       time < TrialCupGame::showsChest ? LL("3, 2, 1… FIGYELJ!", "3, 2, 1… WATCH!")
       : time < TrialCupGame::shuffled
           ? LL("FIGYELJ! · A keverés alatt nem választhatsz.", "WATCH! · You can't choose while they move.")
           : LL("Melyik pohár alatt maradt az aranyláda?", "Which cup hides the golden chest?"),
       18, Anchor::UpperLeft);
  // Laid out like `TrialCupGame::Slot`, which also puts six in a row at most, so that button i
  // belongs to place i. Twelve cups give two rows, at 536 and 579.
  const int count = TrialCups(show.Shown().round), columns = std::min(count, inRow);
  const float across = width / static_cast<float>(columns);
  for (int i = 0; i < count; ++i)
    Button({left + across * static_cast<float>(i % columns), 536 + 43 * static_cast<float>(i / columns),
            across - 6, 38},
           Phrase(LL("{}. pohár", "Cup {}"), i + 1), ChooseCup, i);
}

void TrialPanel::DrawCards() {
  const QzTrialState& shown = show.Shown();
  DrawStage(table);
  if (shown.stage == Step::overWithCards) {
    // Two rewards end at 512 + 33 + 31 = 576, above the start button at 592.
    DrawRewards(512, 33);
    return DrawStart({282, 592, 742, 43});
  }
  constexpr float across = width / inRow;
  for (int i = 0; i < trialCards; ++i) {
    // An uncovered card can't be chosen again, as `hidden` is handed to `Button` as its
    // permission. It shows the count if a reward names it, and otherwise keeps its number.
    const bool hidden = !HasTrialCard(shown, i);
    const auto reward = std::ranges::find(shown.rewards, i, &QzTrialReward::card);
    const std::string caption = !hidden && reward != shown.rewards.end()
                                    ? Phrase(LL("✓ {} db", "✓ {} pcs"), reward->count)
                                    : Phrase(LL("{}. lap", "Card {}"), i + 1);
    Button({left + across * static_cast<float>(i % inRow), 519 + 42 * static_cast<float>(i / inRow),
            across - 6, 37},
           caption, ChooseCard, i, hidden);
  }
  Text({282, 610, 742, 28},
       LL("Legfeljebb két különböző lapot választhatsz. A jutalom tartalmát a szerver fedi fel.",
          "You can choose two cards. The server reveals what they hold."),
       18, Anchor::UpperLeft);
}

void TrialPanel::DrawEnd() {
  const QzTrialState& shown = show.Shown();
  // Running out of rolls is told apart, as the stage alone looks like any other end.
  Text(
      {282, 278, 742, 171},
      shown.stage == Step::idle
          ? LL("Öt elemi fejtörő → tízmezős kerék → valódi dobókocka → négy pohárpróba → két kincskártya.",
               "Five riddles of the elements → a wheel with ten fields → a real die → four rounds of cups → "
               "two treasure cards.")
      : QzTrialDice257::IsDiceFailure(shown)
          ? LL("Elfogytak a dobásaid 4-es, 5-ös vagy 6-os nélkül. Ez sikertelen próba, nem kapcsolati hiba.",
               "You have no rolls left and threw no 4, 5 or 6. The trial has failed; the connection is fine.")
          : LL("A menet véget ért. Új próbához 5 Elemi pecsét szükséges.",
               "The round is over. Another one costs 5 Elemental Seals."),
      18, Anchor::UpperLeft);
  DrawRewards(445, 36);
  DrawStart({282, 544, 742, 48});
}

// The same flag counts in `CanStartTrial`: while one of the rewards is still being delivered, no
// new round can start.
void TrialPanel::DrawRewards(float top, float step) const {
  for (const QzTrialReward& reward : show.Shown().rewards) {
    Text({left, top, width, 31},
         Phrase("{} × {} · {}", game.items->ItemName(reward.vnum), reward.count,
                reward.delivered ? LL("ItemShop-raktárba átadva", "delivered to the ItemShop storage")
                                 : LL("kiosztás ellenőrzés alatt", "being delivered")),
         14, Anchor::UpperLeft);
    top += step;
  }
}

void TrialPanel::DrawStart(const Rect& rect) {
  // The number of seals is part of what the player confirms; whether it covers the price is
  // checked in `CanStartTrial`.
  if (start.Button(rect, LL("Új menet indítása · 5 pecsét", "Start a new round · 5 seals"), {Told().tokens},
                   Allowed() && CanStartTrial(Told())))
    Act(Start);
}
