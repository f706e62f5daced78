/*
 * Draws the current page of a conversation over the world and passes the player's answer on to the
 * talk. A drawing first matches the view to the talk's turn, then lets the talk prepare its page,
 * and shows one of three things: an inspected item, a notice for a page that can't be continued,
 * or the story with choices, a text field or a button to go on. Page number, scrolling, written
 * text and inspected item live in the view and are dropped together when the turn changes. Choices
 * and written answers wait until the view's reading is done.
 */
#include "quests/quest_dialogue.h"

#include "commerce/commerce.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "quests/conversation.h"
#include "quests/dialogue_policy.h"
#include "quests/quest_labels.h"
#include "session/inventory_document.h"
#include "ui/harbor.h"
#include "ui/pager.h"
#include "ui/ui.h"
#include "ui/voyage.h"

namespace {

constexpr int longestAnswer = 64;
constexpr int lastItem = 2'000'000;
constexpr int storySize = 17, thingSize = 14;
constexpr float picture = 72, thingHeight = 80, inset = 8;
constexpr float paleness = 0.5f;  // of answers that can't be given yet

// In the page's own region, which begins at the screen's corner.
QzVoyage249::Dialogue Layout() {
  // Subtracting the screen's corner moves the safe area into the region's coordinates: one at 40
  // on a screen that begins at -20 lies at 60 here.
  const Rect safe = SafeCanvas(), screen = FullCanvas();
  return QzVoyage249::Dialogue({safe.x - screen.x, safe.y - screen.y, safe.width, safe.height});
}

// Draws a button and tells whether it was pressed. The gui's state is kept for the scope, so an
// answer that isn't allowed doesn't pale or disable what is drawn next. A gesture on the panel
// disables the button too, so that a swipe across it doesn't count as an answer.
bool QuestAction249(const Rect& r, std::string_view title, bool primary = false, bool allowed = true) {
  const gui::Keep keep;
  gui::enabled = gui::enabled && allowed && !PanelGestureBlocksClick();
  HarborPanel248(r, primary);
  if (!allowed) gui::color.a *= paleness;
  if (primary) Fill({r.x + 1, r.y + 5, 4, r.height - 10}, gold248);
  HarborText248({r.x + 12, r.y + 2, r.width - 18, r.height - 4}, title, storySize,
                !gui::enabled ? hint248
                : primary     ? sand248
                              : pearl248,
                true, Anchor::MiddleLeft, true);
  return UiHitAreaV158(r, title);
}

void QuestPager249(const Rect& r, int& page, int pages) {
  if (pages < 2) return;
  constexpr Pager::Look look{[](const Rect& rect, std::string_view text, bool allowed) {
                               return QuestAction249(rect, text, false, allowed);
                             },
                             [](const Rect& rect, std::string_view text, int size) {
                               HarborText248(rect, text, float(size), hint248, true, Anchor::MiddleCenter);
                             }};
  // A button takes 32% of the width but at most 126: a width of 300 is split into 96, 108 and 96,
  // one of 500 into 126, 248 and 126.
  const float width = std::min(0.32f * r.width, 126.0f);
  Pager{{r.x, r.y, width, r.height},
        {r.x + width, r.y, r.width - 2 * width, r.height},
        {r.Right() - width, r.y, width, r.height},
        Pager::Spaced,
        storySize,
        look}
      .Draw(page, pages);
}

}  // namespace

bool QuestDialogue::Shows() const {
  return talk.Open() && !game.commerce->TakesDialogue() && game.WorldShows() && !game.hud->Arranging();
}

OverlayRow QuestDialogue::Row() {
  return {.place = Overlay::Quest,
          .there = [this] { return Shows(); },
          .draw = [this] { QuestPagedGUI(); },
          .holdsPlayer = true,
          .context = [this] { return Phrase("quest {} {}", talk.Turn(), view.inspected); },
          .swipe = [this](Vec2 point) { return Swiped(point); }};
}

void QuestDialogue::SyncView() {
  // A whole new view is assigned, so what isn't named here goes back to its default as well.
  if (view.turn != talk.Turn()) view = {.turn = talk.Turn()};
}

void QuestDialogue::Inspect(int item) {
  view.inspected = item;
  view.details = {};
  ResetPanelGesture();
}

// Elsewhere a finger scrolls the story.
std::optional<SwipeSurface> QuestDialogue::Swiped(Vec2 point) {
  // A swipe can come before the next drawing, so the view is matched to the turn here too.
  SyncView();
  // Unlike Layout, this stays in the canvas's own coordinates, because swipes are handled outside
  // the page's region.
  const Rect answers = QzVoyage249::Dialogue(SafeCanvas()).Answers;
  if (view.inspected || !QzNpcDialogV157::HasAction(talk.Page()) || !answers.Contains(point)) return {};
  return view.answers.Swiped(answers, talk.Page()->choices.size());
}

// Goes back one level at a time: an open item preview closes first, and the talk is asked to close
// at the next press. If it refuses, the message sends the player to the page's own answers.
void QuestDialogue::BackQuestV157() {
  SyncView();
  if (view.inspected) return Inspect(0);
  if (!talk.Close())
    SetMessage(
        LL("A párbeszéd saját válaszával lépj tovább. Hibás vagy üres ablaknál válasz küldése nélkül "
           "visszatérhetsz a belépéshez.",
           "Continue using the conversation's own answer. If the page is invalid or empty, you can return to "
           "login without sending an answer."));
}

void QuestDialogue::QuestPagedGUI() {
  SyncView();
  // The page is prepared before it is read below. An inspected item then takes the whole drawing,
  // so no answer can be given behind it.
  talk.PreparePage();
  if (view.inspected) return QuestPreviewV157();
  const gui::Item page(FullCanvas(), talk.Turn());  // no press goes on in another one
  QuestShell249();
  const QzQuestPage* told = talk.Page();
  if (!QzNpcDialogV157::HasAction(told)) return DrawUnreadable();
  // The × is there when SafeClose gives no negative number. After closing, nothing more is drawn
  // from this page.
  if (QzNpcDialogV157::SafeClose(told) >= 0 && PagedButton(Layout().Close, "×", true)) {
    talk.Close();
    return;
  }
  const QzVoyage249::Dialogue at = Layout();
  const Rect aboveAnswers{at.Answers.x, at.Close.y, at.Close.x - 12 - at.Answers.x, at.Close.height};
  if (talk.Refused() && WayOut(aboveAnswers)) return;
  DrawStory(*told);
  // Choices win over a text field if a page has both, and a page with neither gets the button that
  // finishes or goes on.
  if (!told->choices.empty())
    DrawChoices(*told);
  else if (told->input)
    DrawField();
  else
    DrawEnd(*told);
}

void QuestDialogue::QuestShell249() const {
  const QzVoyage249::Dialogue at = Layout();
  const Rect screen = FullCanvas();
  Fill({0, 0, screen.width, screen.height}, Paint247(8, 17, 27, 166));
  HarborPanel248(at.Frame, true);
  HarborPanel248(at.Body, false);
  HarborText248(at.Title, LL("Küldetés  /  Párbeszéd", "Quest  /  Dialogue"), 25, pearl248, true);
  HarborText248({at.Body.x + 4, at.Body.y - 29, at.Body.width - 8, 27}, LL("TÖRTÉNET", "STORY"), 14, sand248,
                true);
  HarborText248({at.Answers.x, at.Answers.y - 36, at.Answers.width, 33}, LL("KÖVETKEZŐ LÉPÉS", "NEXT STEP"),
                15, sand248, true);
}

void QuestDialogue::DrawUnreadable() {
  const QzVoyage249::Dialogue at = Layout();
  const Rect words{at.Body.x + 12, at.Body.y + 15, at.Body.width - 24, at.Body.height - 30};
  // Loading is checked first, so the reload and login buttons don't appear while item details are
  // still on their way.
  if (talk.Loading())
    return Text(words,
                LL("A tárgyak betöltése folyamatban. A beszélgetésed nyitva marad.",
                   "Loading item details. Your conversation will stay open."),
                storySize, Anchor::UpperLeft);
  Text(
      words,
      LL("A párbeszéd hiányos, vagy nem tartalmaz folytatási lehetőséget. Üres ablak helyett innen "
         "újratöltheted az adatokat, vagy biztonságosan visszatérhetsz a belépéshez. Vásárlást nem "
         "ismétlünk.",
         "The conversation is incomplete or has no continuation. Retry loading the data, or safely return to "
         "login. No purchase is repeated."),
      storySize, Anchor::UpperLeft);
  if (QuestAction249(at.Primary, LL("Párbeszéd újratöltése", "Reload dialogue"), true)) talk.Reload();
  WayOut(at.Secondary);
}

bool QuestDialogue::WayOut(const Rect& rect) {
  if (!QuestAction249(rect, LL("Vissza a belépéshez · válasz nélkül", "Return to login without answering")))
    return false;
  game.LeaveLoginSession();
  return true;
}

// ---- The story

void QuestDialogue::DrawStory(const QzQuestPage& page) {
  const Rect body = Layout().Body;
  const float width = body.width - 24;
  // The first pass measures without drawing, since the scroll view must know the height of its
  // content before it begins.
  const float height = std::max(body.height, QuestBodyGUI(page, width, false));
  const gui::ScrollView scrolled(body, view.story, {width, height});
  QuestBodyGUI(page, width, true);
}

// Gives its height.
float QuestDialogue::QuestBodyGUI(const QzQuestPage& page, float width, bool draw) {
  // Measuring and drawing share this path, so their heights agree. A story 100 high puts the first
  // thing at 120; with a picture and no text it ends at 200, and the result is 208.
  const Style& style = Caption(storySize, Anchor::UpperLeft);
  const float story = gui::HeightOf(page.text, style, width - 24);
  if (draw) gui::Label({inset, 8, width - 24, story}, page.text, style);
  float y = story + 20;
  for (const QzQuestImage& thing : page.images) y = DrawThing(thing, y, width, draw);
  return y + 8;
}

float QuestDialogue::DrawThing(const QzQuestImage& thing, float y, float width, bool draw) {
  const Style& style = Caption(thingSize, Anchor::UpperLeft);
  if (draw) {
    // Numbers from 1 to 2000000 can be inspected; for others without an icon a label stands in the
    // picture's place.
    const bool known = thing.item > 0 && thing.item <= lastItem;
    if (Texture* icon = game.items->Icon(thing.item))
      gui::Picture({inset, y, picture, picture}, icon, gui::Fit::Inside);
    else if (!known)  // else the button says so
      gui::Label({inset, y, width - 24, picture}, LL("Tárgyadatok megtekintése", "View item details"), style);
    if (known && (UiHitAreaV158({inset, y, picture, picture}, thing.title) ||
                  PagedButton({88, y, width - 104, 64}, LL("Tárgy megtekintése ›", "Inspect item ›"), true)))
      Inspect(thing.item);
  }
  y += thingHeight;
  // An empty title or description takes no space, not even the gap of 8.
  for (const std::string& text : {thing.title, thing.description}) {
    if (text.empty()) continue;
    const float height = gui::HeightOf(text, style, width - 24);
    if (draw) gui::Label({inset, y, width - 24, height}, text, style);
    y += height + 8;
  }
  return y;
}

// ---- What the player can answer

void QuestDialogue::DrawChoices(const QzQuestPage& page) {
  const QzVoyage249::Dialogue at = Layout();
  view.reading.Look(true);
  // With four answers to a page, the fifth opens the second page: it stands in place 0, is
  // numbered 5 and is sent as 4.
  const auto [first, end] = view.answers.Of(page.choices.size());
  for (size_t i = first; i < end; ++i)
    if (QuestAction249(at.Choice(int(i - first)),
                       Phrase("{}.   {}", i + 1, labels.QuestLabel(page.choices[i])), false,
                       view.reading.Done()))
      talk.Answer(int(i));
  QuestPager249(at.Page, view.answers.page, view.answers.Count(page.choices.size()));
}

void QuestDialogue::DrawField() {
  const QzVoyage249::Dialogue at = Layout();
  {
    // The inner scope ends before the button is drawn, so the block on the field isn't carried
    // over; the button checks gestures itself.
    const gui::Keep keep;
    gui::enabled = gui::enabled && !PanelGestureBlocksClick();
    view.written = gui::TextField(at.Input, view.written, longestAnswer, Theme().input);
  }
  view.reading.Look(true);
  if (QuestAction249(at.Submit, LL("Válasz küldése", "Send answer"), true, view.reading.Done()))
    talk.Write(view.written);
}

// There is nothing to choose between here, so the button doesn't wait for the reading.
void QuestDialogue::DrawEnd(const QzQuestPage& page) {
  if (QuestAction249(Layout().Submit, page.done ? LL("Befejezés", "Finish") : LL("Tovább  ›", "Continue  ›"),
                     true))
    talk.Answer(page.done ? QzNpcDialogV157::finishes : QzNpcDialogV157::goesOn);
}

// ---- A thing of the story

void QuestDialogue::QuestPreviewV157() {
  constexpr Rect window{270, 105, 740, 575};
  MobileFrame(window, LL("TÁRGY TULAJDONSÁGAI", "ITEM DETAILS"));
  game.items->ItemIcon(view.inspected, {304, 179, 92, 92});
  Text({414, 184, 550, 76}, game.items->ItemName(view.inspected), 23);
  const std::string details(
      LL("Alaptárgy · csak megtekintés. A megnyitás és a visszalépés nem vásárol és nem "
         "válaszol a küldetésre.",
         "Base item · view only. Opening and returning neither purchases nor answers the "
         "quest."));
  // The description is of a single made-up item, in keeping with the note above it that this is a
  // base item.
  Description207({295, 288, 690, 260},
                 details + "\n\n" + game.items->ItemDescription({.vnum = view.inspected, .count = 1}),
                 view.details, storySize);
  if (PagedButton({941, 113, 50, 38}, "×", true) ||
      PagedButton({295, 574, 690, 44}, LL("‹ Vissza a beszélgetéshez", "‹ Back to conversation"), true))
    Inspect(0);
}
