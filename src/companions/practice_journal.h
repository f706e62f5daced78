#pragma once
#include <functional>
#include <span>
#include <string>

#include "companions/practice_addition.h"
#include "session/systems_document.h"

// One of the player's journals, as far as all of them are alike.
struct PracticeJournal {
  int serial = 1;  // of its state
  std::string error;
  double told = -1;  // when the player last asked for news, s; -1: not yet

  template <class Record>
  Record Begin(double now) const {  // the record that tells of it
    Record record;
    record.ready = record.valid = told >= 0;
    record.age = now - told;
    record.serial = serial;
    record.error = error;
    return record;
  }
};

// Takes requests about the journals: one change at a time, which is answered a moment later.
class PracticeJournalDesk : public PracticeAddition {
 public:
  // What is in the way, in the server's word for it; empty: it is done.
  using Change = std::function<std::string(std::span<const int32_t> arguments)>;

  using PracticeAddition::PracticeAddition;
  void Enter() override { request = {}; }
  void DescribeSystems(QzSystems& systems) const override;

  void OfferNews(const char* action, PracticeJournal& journal, Change change = {});
  // The first argument is the journal's serial, by which one knows that the player has seen its newest state;
  // `arguments`: how many follow.
  void Offer(const char* action, PracticeJournal& journal, size_t arguments, Change change);

 private:
  QzJournalRequest request;
};
