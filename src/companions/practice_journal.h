#pragma once
#include <functional>
#include <span>
#include <string>

#include "session/systems_document.h"

class PracticeSession;
class PracticeWorld;

// One of the player's journals, as far as all of them are alike.
struct PracticeJournal {
  int serial = 1;  // of its state
  std::string error;
  double told = -1;  // when the player last asked for news, s; -1: not yet

  void Open() { *this = {}; }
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
class PracticeJournalDesk {
 public:
  // What is in the way, in the server's word for it; empty: it is done.
  using Change = std::function<std::string(std::span<const int32_t> arguments)>;

  PracticeJournalDesk(PracticeSession& server, PracticeWorld& world) : server(server), world(world) {}
  void Open() { request = {}; }
  const QzJournalRequest& Request() const { return request; }

  void OfferNews(const char* action, PracticeJournal& journal, Change change = {});
  // The first argument is the journal's serial, by which one knows that the player has seen its newest state;
  // `arguments`: how many follow.
  void Offer(const char* action, PracticeJournal& journal, size_t arguments, Change change);

 private:
  PracticeSession& server;
  PracticeWorld& world;
  QzJournalRequest request;
};
