/*
 * Runs Yonah's lessons as a small state machine whose progress is kept by character, while the
 * journal and the partner start afresh at each entry. Talking to her sets whom Greet looks for;
 * each later step passes through Greet, which checks the distance and begins or renews the course.
 * Take then moves between lesson, quiz and warning, and Answer decides on a pass or a rest. Tell
 * turns all this into the journal's record.
 */
#include <algorithm>
#include <cmath>

#include "companions/practice_chronicle.h"
#include "companions/practice_journal.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"

namespace {

constexpr float earshot = 850;                  // cm
constexpr double reading = 12, resting = 3600;  // s
constexpr int pages = 5, enough = 5, mostMistakes = 3, questions = 10, rightOnes = 5;

}  // namespace

// Yonah teaches who stands near her: five pages, then questions until five were answered right. Three wrong
// answers, and she takes a rest.
class PracticeLessons : public PracticeAddition {
 public:
  explicit PracticeLessons(PracticeSession& session);
  void Enter() override;
  void DescribeSystems(QzSystems& systems) const override { systems.journals.yonah = Tell(); }

 private:
  enum Phase { Lesson, Quiz, Warning, Rest, Passed };
  // The action's argument is compared with these numbers, and the phase is sent as a number too,
  // so the order of both lists matters to the other side.
  enum Step { Next, True, False, Sorry, Again };
  struct Pupil {
    Phase phase = Lesson;
    int page = 0, question = 0, correct = 0, mistakes = 0;
    double since = 0;
  };

  QzJournalYonah Tell() const;
  std::string Greet();
  std::string Take(int step);
  void Answer(bool answer);
  void Ask();
  int Left(double whole) const;  // s, since she turned the page or went to rest

  PracticeJournal journal;
  Pupil* pupil = nullptr;
  int64_t yonah = 0;  // whom the player has talked to
  int opened = 0;     // times that she has begun
};

const PartOfVillage<PracticeLessons> added;

PracticeLessons::PracticeLessons(PracticeSession& session) : PracticeAddition(session) {
  auto& desk = server.Get<PracticeJournalDesk>();
  desk.OfferNews("journal_yonah_open", journal, [this](auto) { return Greet(); });
  desk.Offer("journal_yonah_step", journal, 1, [this](auto a) { return Take(a[0]); });
  auto& stories = server.Get<PracticeStories>();
  stories.Greets("Yonah", {"A jó agyag türelmes. A jó tanítvány is. Te melyikhez hasonlítasz?",
                           "Good clay is patient, and so are good pupils. Which of them are you like?"});
  stories.Add({.who = "Yonah",
               .choice = {"Tanulnék a műhelyedben.", "I'd like to study in your workshop."},
               .follows = [this, &stories] {
                 yonah = stories.Partner();
                 Greet();
                 journal.told = world.Now();
                 // A changed count in the record shows that she has begun anew, even if nothing
                 // else differs.
                 ++opened;
               }});
}

void PracticeLessons::Enter() {
  // Must be set before a step or a greeting comes, since both use it unchecked.
  pupil = &server.OfCharacter<Pupil>();
  journal = {};
  yonah = opened = 0;
}

int PracticeLessons::Left(double whole) const {
  // Rounded up, so 0 means that the time is really over: of 12 s begun at 100, 7.5 are left at
  // 104.5, which gives 8.
  return static_cast<int>(std::ceil(std::max(0.0, pupil->since + whole - world.Now())));
}

std::string PracticeLessons::Greet() {
  const PracticeBeing* being = world.Find(yonah);
  if (!being || glm::distance(being->Place(world.Now()), world.hero.Place()) > earshot) return "nearby";
  // A start time of 0 marks a pupil who has never begun.
  const bool begins = pupil->phase == Lesson && pupil->since == 0;
  // Replaces the whole pupil, so page, right answers and mistakes all return to 0. Nothing else
  // clears the mistakes.
  if (begins || (pupil->phase == Rest && Left(resting) == 0)) *pupil = {.since = world.Now()};
  return "";
}

std::string PracticeLessons::Take(int step) {
  // Greeting comes first because it may end a rest: a Next sent just then finds page 0 newly
  // opened and gets "not_ready".
  if (const std::string away = Greet(); !away.empty()) return away;
  journal.told = world.Now();
  if (pupil->phase == Lesson && step == Next) {
    if (Left(reading) > 0) return "not_ready";
    pupil->since = world.Now();
    // Pages count from 0, so the fifth Next makes it 5 and leads to the quiz, 60 s after the start
    // at the earliest.
    if (++pupil->page == pages) Ask();
  } else if (pupil->phase == Quiz && (step == True || step == False)) {
    Answer(step == True);
  } else if (pupil->phase == Warning && step == Sorry) {
    Ask();
  } else if (pupil->phase == Warning && step == Again) {
    pupil->phase = Lesson;
    // Reading again costs time but keeps the right answers and the mistakes.
    pupil->page = 0;
    pupil->since = world.Now();
  } else {
    return "requirements";
  }
  return "";
}

void PracticeLessons::Ask() {
  pupil->phase = Quiz;
  // Earlier questions aren't remembered, so the same one may come again and counts again.
  pupil->question = world.chance.Whole(0, questions - 1);
}

void PracticeLessons::Answer(bool answer) {
  // Questions 0 to 4 are true, the others false: for question 7, False is right and True a
  // mistake.
  if (answer == (pupil->question < rightOnes)) {
    if (++pupil->correct < enough) return Ask();
    pupil->phase = Passed;
    return server.Get<PracticeChronicle>().FinishLessons();
  }
  // The first two mistakes bring a warning, the third a rest, which is timed from here.
  pupil->phase = ++pupil->mistakes < mostMistakes ? Warning : Rest;
  pupil->since = world.Now();
}

QzJournalYonah PracticeLessons::Tell() const {
  auto yonahs = journal.Begin<QzJournalYonah>(world.Now());
  yonahs.openSerial = opened;
  // Before the first news, the pupil's progress is held back.
  if (!yonahs.ready) return yonahs;
  yonahs.phase = pupil->phase;
  yonahs.page = pupil->page;
  yonahs.question = pupil->question;
  yonahs.correct = pupil->correct;
  yonahs.mistakes = pupil->mistakes;
  if (pupil->phase == Lesson) yonahs.wait = Left(reading);
  if (pupil->phase == Rest) yonahs.retry = Left(resting);
  return yonahs;
}
