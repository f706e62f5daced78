/*
 * Owns the desk and the three journals that share it, opens them together and tells of them
 * together. Passing the lessons finishes a part of the chronicle, by way of a callback.
 */
#pragma once
#include "companions/practice_chronicle.h"
#include "companions/practice_lessons.h"
#include "companions/practice_nursery.h"

// All journals of the player.
class PracticeJournals {
 public:
  PracticeJournals(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory)
      : world(world),
        desk(server, world),
        chronicle(desk, world, inventory),
        nursery(desk, world, inventory),
        lessons(desk, world, [this] { chronicle.FinishLessons(); }) {}

  void Open() {  // the player enters, and finds them as they were
    desk.Open();
    chronicle.Open();
    nursery.Open();
    lessons.Open();
  }
  void Describe(QzSystems& systems) const;

 private:
  PracticeWorld& world;
  // Stands before the journals because members are built in this order, and each journal is given
  // the desk.
  PracticeJournalDesk desk;
  PracticeChronicle chronicle;
  PracticeNursery nursery;
  PracticeLessons lessons;
};
