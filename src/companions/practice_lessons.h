#pragma once
#include <functional>
#include <map>

#include "companions/practice_journal.h"

// Yonah teaches who stands near her: five pages, then questions until five were answered right. Three wrong
// answers, and she takes a rest.
class PracticeLessons {
 public:
  PracticeLessons(PracticeJournalDesk& desk, PracticeWorld& world, std::function<void()> passed);
  void Open();
  QzJournalYonah Tell() const;

 private:
  enum Phase { Lesson, Quiz, Warning, Rest, Passed };
  enum Step { Next, True, False, Sorry, Again };
  struct Pupil {
    Phase phase = Lesson;
    int page = 0, question = 0, correct = 0, mistakes = 0;
    double since = 0;
  };

  std::string Greet();
  std::string Take(int step);
  void Answer(bool answer);
  void Ask();
  int Left(double whole) const;  // s, since she turned the page or went to rest

  PracticeWorld& world;
  const std::function<void()> passed;
  PracticeJournal journal;
  std::map<int64_t, Pupil> pupils;  // by character
  Pupil* pupil = nullptr;
  int64_t yonah = 0;  // whom the player has talked to
  int opened = 0;     // times that she has begun
};
