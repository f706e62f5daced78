#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/server_request.h"
#include "quests/journal_review.h"
#include "quests/progression_policy.h"

class QzMorvGame;
struct QzProgressionSnapshot;

// What the three journals of the player have in common: the gift chronicle, the dragon nursery and Yonah's
// lessons. The server keeps them, opens them, and decides what comes of a request.
class Journals {
 public:
  explicit Journals(QzMorvGame& game) : review(game, *this), game(game) {}

  void ProgressionPoll();        // whenever the panels' documents were read
  void Opened(Journal journal);  // its panel: the server is asked for its newest state
  bool Ask(Journal journal);
  void ForgetWorld();

  // Sends a change, for which others wait then. What comes of it is told to the player, wherever they are.
  bool Change(Journal journal, const std::string& action, const std::vector<int32_t>& arguments);
  bool Unheard() const;  // the journals still tell of the request before

  const QzProgressionSnapshot& Told() const;  // an empty one when the server hasn't told any
  double JournalDelta() const;                // s since it was read
  int SerialOf(Journal journal) const;
  bool JournalBusy() const;  // a change is on its way
  template <class Record>
  bool CanAct(const Record& record) const {  // the record is new enough, and nothing is in the way
    return Online() && !JournalBusy() && QzProgressionPolicy::Fresh(record, JournalDelta());
  }
  bool Online() const;

  // What the server says about it now; `alert`: it is a warning.
  struct Notice {
    std::string_view text;
    bool alert = false;
  };
  Notice NoticeOf(Journal journal) const;
  void JournalNotice(Journal journal) const;  // at the bottom of the window
  void JournalRefreshButton(Journal journal, float x, float y);

  JournalReview review;

 private:
  void ObserveAnswer();
  void OpenWished();

  QzMorvGame& game;
  ServerRequest request;                             // of the last change
  Journal changed = Journal::Gift;                   // by it
  int before = 0;                                    // serial of the one that the journals told of then
  bool leadsAway = false;                            // into another world
  int giftOpened = 0, yonahOpened = 0;               // the server's last wishes to open them
  double journalReadClock = 0, nextJournalPoll = 0;  // s
};

std::string_view JournalPanel(Journal journal);
