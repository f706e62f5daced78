/*
 * Shows Yonah's workshop study: illustrated pages, a true-or-false quiz, a warning after a
 * mistake, and a rest or a pass at the end. The state comes from the journal that the server told,
 * and YonahGUI picks the screen by its phase. The buttons of the study don't change that state
 * here: YonahButton sends a step number, and the next screen appears once a new state has arrived.
 * Between answers, the time since the last one is counted in, so waiting times run on by
 * themselves.
 */
#include "quests/yonah_lessons.h"

#include <algorithm>
#include <cmath>

#include "control/npc_talk.h"
#include "engine/base/find.h"
#include "game/game.h"
#include "quests/journal_parts.h"
#include "quests/journals.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

using Policy = QzProgressionPolicy;

constexpr int yonahRace = 20005;
// Five pages of 12 s make up the 60 s of study. The texts below write 5 and 60 out, so they have
// to change along with these or with the number of lessons.
constexpr double pageTime = 12, study = 60;  // s
constexpr float left = 282, right = 659;     // of the two buttons
constexpr LinearColor studied{0.8f, 0.64f, 0.33f};
// Compared with the phase number in the journal, so the order matters: Lesson is 0 and Rest is 3.
enum Phase { Lesson, Quiz, Warning, Rest };

// Picked by the journal's page number, which also names the picture, so text and picture must keep
// the same order.
constexpr Wording lessons[] = {
    {"A sanggam díszítésnél a mintát a még ki nem égetett agyagba karcolták. A mélyedéseket fehér vagy sötét "
     "agyagpéppel töltötték ki.",
     "For sanggam, patterns were carved into clay that hadn't been fired yet. The hollows were filled with "
     "white or dark slip."},
    {"A kitöltött mintára áttetsző máz került, majd az edényt kiégették. A sanggam nem a kész, mázas felület "
     "utólagos karcolása.",
     "A clear glaze went over the filled pattern, and then the vessel was fired. Sanggam isn't carved into a "
     "finished, glazed surface."},
    {"A celadon kékeszöld színét az alapanyagok és az égetés körülményei együtt alakítják. A máz vastagsága "
     "is módosíthatja a látványt.",
     "What it is made of and how it is fired give celadon its bluish green. How thick the glaze is changes "
     "its look, too."},
    {"A kék-fehér kerámián a kobalttartalmú kék festést gyakran ecsettel, a máz alá vitték fel a fehér "
     "edénytesten.",
     "On blue and white ware, blue paint with cobalt was often brushed on the white body, under the glaze."},
    {"A buncheong díszítésben fehér agyagpépet, ecsetet, pecsételést és karcolást is alkalmaztak. Többféle "
     "technika létezett egymás mellett.",
     "Buncheong was decorated with white slip, brushes, stamps and carving. Several techniques existed side "
     "by side."}};
// The journal names a question by its place here, so moving a line would show another statement
// than the one meant. Which answer is right isn't noted: the buttons just send what was pressed.
constexpr Wording questions[] = {
    {"A sanggam minta mélyedéseibe eltérő színű agyagpépet tölthettek.",
     "The hollows of a sanggam pattern could be filled with slip of another colour."},
    {"A sanggam díszítés mázazás és égetés előtt is készülhetett.",
     "Sanggam could be made before glazing and firing."},
    {"A celadon színére az alapanyag és az égetés is hatással van.",
     "Both the material and the firing influence the colour of celadon."},
    {"A kobaltkék díszítést a fehér edénytesten a máz alá is festhették.",
     "Cobalt blue could be painted on the white body, under the glaze."},
    {"A buncheong kerámiát többféle eljárással díszíthették.",
     "Buncheong could be decorated in several ways."},
    {"A sanggam mintáját mindig műanyag matricából ragasztották fel.",
     "Sanggam patterns were always plastic stickers."},
    {"A sanggam díszítést kizárólag a kész, mázas edénybe karcolták.",
     "Sanggam was only ever carved into finished, glazed vessels."},
    {"A celadon színe teljesen független az égetés körülményeitől.",
     "The colour of celadon has nothing to do with how it is fired."},
    {"A kék-fehér kerámián a kobaltkék díszítés soha nem lehet a máz alatt.",
     "On blue and white ware, cobalt blue can never be under the glaze."},
    {"A buncheong díszítéshez soha nem használtak fehér agyagpépet.",
     "White slip was never used for buncheong."}};

template <size_t count>
std::string_view Nth(const Wording (&lines)[count], int index) {
  // The index comes from the server, so it is brought into range: 7 on the five lessons gives the
  // last one, and -1 the first.
  return LL(lines[std::clamp(index, 0, int(count) - 1)]);
}

}  // namespace

PanelRow YonahLessons::Row() {
  return {.names = {JournalPanel(Journal::Yonah)},
          .draw = [this] { YonahGUI(); },
          .opened = [this](std::string_view) { journals.Opened(Journal::Yonah); }};
}

const QzJournalYonah& YonahLessons::Told() const { return journals.Told().yonah; }

// The steps are 0 for the next page, 1 for true, 2 for false, 3 for having listened and 4 for
// another explanation. The button is drawn in any case, but can be pressed only if the text was
// read, the journals are online, and the policy allows the step and finds the told state young
// enough.
void YonahLessons::YonahButton(int step, std::string_view text, float x, float top, bool read) {
  const QzJournalYonah& told = Told();
  const double elapsed = journals.JournalDelta();
  const bool can = read && journals.Online() &&
                   Policy::YonahStep(told, step, elapsed, journals.JournalBusy()) &&
                   Policy::YoungEnough(told.age, elapsed);
  if (!PagedButton({x, top, 365, 42}, text, can)) return;
  // The step goes out with the serial of the state that is on screen. If Change doesn't start, the
  // message asks for a refresh, since nothing is tried again here.
  SetMessage(
      journals.Change(Journal::Yonah, "journal_yonah_step",
                      {LowBits(game.state->worldEpoch), told.serial, step})
          ? LL("Yonah válaszára várunk…", "Waiting for Yonah's answer…")
          : LL("A művelet nem indult el. Frissítsd a tanulmányt.", "It didn't start. Refresh the lesson."));
}

void YonahLessons::YonahGUI() {
  Text({282, 151, 500, 43}, LL("YONAH PRECIZITÁSA", "YONAH'S PRECISION"), 18, Anchor::UpperLeft);
  journals.JournalRefreshButton(Journal::Yonah, 798, 151);
  // Must come first: until the policy calls the journal ready, its phase isn't looked at and the
  // invitation shows.
  if (!Policy::Ready(Told()))
    DrawInvitation();
  else if (Told().phase == Lesson)
    return DrawPage();  // which reaches down to the window's edge
  else if (Told().phase == Quiz)
    DrawQuestion();
  else if (Told().phase == Warning)
    DrawWarning();
  else
    DrawEnd();
  journals.JournalNotice(Journal::Yonah);
}

// Null when offline or when there is no Yonah whom the player may talk to now. The pointer leads
// into the current actors, so it is looked up in each frame and not kept.
const QzActorSnapshot* YonahLessons::Near() const {
  if (!journals.Online()) return nullptr;
  return FindIf(game.state->actors, [&](const QzActorSnapshot& actor) {
    return actor.race == yonahRace && MayTalk(game, actor);
  });
}

void YonahLessons::DrawInvitation() {
  Text(
      {282, 225, 742, 155},
      LL("Lépj Yonah közelébe, beszélj vele, és válaszd a műhelytanulmányt. A képes felület a szerver kérése "
         "után nyílik meg. A frissítés nem ad automatikus feladatteljesítést.",
         "Go to Yonah, talk to her, and choose the workshop study. The lessons with their pictures open when "
         "the server says so. Refreshing doesn't complete the task."),
      18, Anchor::UpperLeft);
  const QzActorSnapshot* yonah = Near();
  // The pointer also serves as the button's enabled flag, and the line below relies on a disabled
  // button not reporting a press.
  if (PagedButton({282, 411, 742, 48}, LL("Beszélek a közeli Yonahval", "Talk to Yonah"), yonah))
    InteractNpc(game, *yonah);
}

void YonahLessons::DrawPage() {
  const QzJournalYonah& told = Told();
  if (Texture* picture = ContentImage("ui/yonah/lesson_" + std::to_string(told.page) + ".png"))
    gui::Picture({282, 210, 742, 241}, picture, gui::Fit::Inside);
  // Pages count from 0, the number shown from 1 to 5.
  const int number = std::clamp(told.page, 0, static_cast<int>(std::size(lessons)) - 1) + 1;
  Text({282, 454, 742, 30}, Phrase(LL("Műhelytanulmány · {} / 5", "Workshop study · {} / 5"), number), 18,
       Anchor::UpperLeft);
  Text({282, 488, 742, 76}, Nth(lessons, told.page), 14, Anchor::UpperLeft);
  // The told wait less the time since then, but never below 0. The upper bound keeps the value
  // within an int for the cast below.
  const double remaining = std::clamp<double>(told.wait - journals.JournalDelta(), 0, INT32_MAX);
  // Rounded up, so 0.2 s left still shows as 1 and a 0 means that the wait is over.
  const int seconds = static_cast<int>(std::ceil(remaining));
  // Earlier pages count in full. On the third page with 4.3 s left, 36 - 4.3 gives 31.7 s for the
  // bar, while the text below takes the rounded 5 and says 31 of 60.
  const double learned = std::min(study, pageTime * number - remaining);
  Text({282, 566, 742, 30},
       remaining > 0 ? Phrase(LL("Tanulás: {} / 60 mp · még {} mp ezen a lapon",
                                 "Study: {} / 60 s · {} s left on this page"),
                              std::clamp<int>(int(pageTime) * number - seconds, 0, study), seconds)
                     : std::string(LL("A lap olvasási ideje letelt. Folytathatod.",
                                      "You have read this page. You can go on.")),
       14, Anchor::UpperLeft);
  JournalBar({282, 603, 742, 7}, learned / study, studied);
  // The wait isn't tested here: YonahButton passes the elapsed time to the policy, which decides
  // whether step 0 is due.
  YonahButton(0, LL("Tovább", "Next"), left, 616);
  if (UiButtonV158({659, 616, 365, 42}, LL("Bezárás", "Close"))) TryCloseJourneyPanel();
}

void YonahLessons::DrawQuestion() {
  const QzJournalYonah& told = Told();
  // The number follows the right answers alone: after two right and one wrong it is still 3 / 5.
  // The limit keeps it from saying 6 after the fifth.
  Text({282, 239, 742, 50}, Phrase(LL("Tudáspróba · {} / 5", "Quiz · {} / 5"), std::min(5, told.correct + 1)),
       18, Anchor::UpperLeft);
  Text({282, 310, 742, 170}, Nth(questions, told.question), 18, Anchor::UpperLeft);
  Text({282, 490, 742, 40},
       Phrase(LL("Helyes válaszok: {} / 5 · Hibák: {} / 3", "Right answers: {} / 5 · Mistakes: {} / 3"),
              told.correct, told.mistakes),
       14, Anchor::UpperLeft);
  // Right and wrong answers together number the question on screen: one of each gives 2. The
  // number rises with either kind of answer, so it tells a new question from the last even where
  // the same statement comes again.
  const int given = told.correct + told.mistakes;
  const gui::Item question({0, 0, 1280, 720}, given);  // no press goes on in another one
  // Has to precede Done, which then speaks of this question. Until it is done, both answers stay
  // disabled.
  reading.LookAt(given);
  YonahButton(1, LL("Igaz", "True"), left, 557, reading.Done());
  YonahButton(2, LL("Hamis", "False"), right, 557, reading.Done());
}

void YonahLessons::DrawWarning() {
  Text(
      {282, 240, 742, 190},
      Told().mistakes == 1
          ? LL("Figyeltél te egyáltalán rám?", "Did you listen to me at all?")
          : LL("Már két alkalommal hibáztál. Ha ismét elrontod, ne vesztegessük egymás idejét: egy óra múlva "
               "újrakezdjük.",
               "That was your second mistake. If you get it wrong again, let's not waste each other's time: "
               "we start over in an hour."),
      18, Anchor::UpperLeft);
  // Both replies are steps for the server, so the warning stays until a new state arrives.
  YonahButton(3, LL("Igen, figyeltem.", "Yes, I was listening."), left, 505);
  YonahButton(4, LL("Magyarázd el ismét!", "Explain it again!"), right, 505);
}

void YonahLessons::DrawEnd() {
  // YonahGUI comes here with whatever phase it has no other screen for. Rest shows when the study
  // can start over; anything else reads as passed.
  Text({282, 250, 742, 190},
       Told().phase == Rest
           ? Phrase(LL("Három hibás válasz után pihenőt tartunk.\nÚjrakezdés: {}",
                       "After three wrong answers we take a rest.\nWe start over in {}"),
                    Policy::Clock(Told().retry))
           : std::string(
                 LL("Sikeres tudáspróba!\nÖt kérdésre helyesen feleltél. A krónikában frissítsd a feladat "
                    "állapotát, és a jutalmat külön vedd át.",
                    "You passed!\nYou answered five questions right. Refresh the task in the chronicle, "
                    "and claim its reward there.")),
       18, Anchor::UpperLeft);
  // Nothing is claimed or sent from here: the button just leads back, and the reward waits in the
  // chronicle.
  if (UiButtonV158({282, 523, 742, 46}, LL("Vissza a rendszerekhez", "Back to the game systems")))
    OpenPanel("Rendszerek");
}
