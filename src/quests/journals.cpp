/*
 * Keeps the three journals fresh and follows the one change that is under way. ProgressionPoll
 * opens panels that the server wishes to show, looks for the answer to the last change, and then
 * asks for news of the open panel. Status requests go through Ask. Change remembers the request
 * serial it started from, and Unheard compares it with the snapshot to know whether the server has
 * taken the change up.
 */
#include "quests/journals.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "quests/journal_parts.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr int schema = 1;
constexpr int processing = 1, unconfirmed = 2, confirmed = 3;  // phases of a request
constexpr double pollPause = 3, patience = 10;                 // s
constexpr double growsOld = 20;                                // s; soon nothing can be done with it

// What the player asks for there is to be elsewhere.
bool LeadsAway(std::string_view action) {
  return action == "journal_dragon_capture" || action == "journal_dragon_return";
}

struct Page {
  std::string_view panel, status;  // what asks for its state
};
// In the order of the enum Journal, whose value is the index in PageOf.
constexpr Page pages[] = {{"Kalóz krónika", "journal_gift_status"},
                          {"Sárkánynevelde", "journal_dragon_status"},
                          {"Yonah precizitása", "journal_yonah_open"}};
const Page& PageOf(Journal journal) { return pages[size_t(journal)]; }

}  // namespace

std::string_view JournalPanel(Journal journal) { return PageOf(journal).panel; }

void Journals::ForgetWorld() {
  giftOpened = 0;
  journalReadClock = nextJournalPoll = 0;
  // Such an action is fulfilled by the change of world itself, so the wait ends here. Other
  // requests go on waiting for their answer.
  if (leadsAway) request.Forget();
  review.Drop();
}

const QzProgressionSnapshot& Journals::Told() const { return game.Told(&QzSystems::journals); }

double Journals::JournalDelta() const {
  return std::max(0.0, game.GetEngine().clock.Now() - journalReadClock);
}

int Journals::SerialOf(Journal journal) const {
  const QzProgressionSnapshot& told = Told();
  return journal == Journal::Gift     ? told.gift.serial
         : journal == Journal::Dragon ? told.dragon.serial
                                      : told.yonah.serial;
}

// Right after sending, the snapshot still describes the former request, and Blocked alone would
// allow a second change. Unheard closes that gap.
bool Journals::JournalBusy() const { return Told().request.Blocked() || Unheard(); }
bool Journals::Online() const { return !game.offline && game.Stage() == "playing" && game.state->main; }

void Journals::ProgressionPoll() {
  const double now = journalReadClock = game.GetEngine().clock.Now();
  const QzProgressionSnapshot& told = Told();
  // A snapshot of another schema or world is left alone, as its serials mean nothing here.
  if (told.schema != schema || !game.state || told.worldEpoch != game.state->worldEpoch) return;
  OpenWished();
  ObserveAnswer();
  // No polling while a plan is open: fresh data could bring a new serial, which changes the plan's
  // key and makes it void.
  if (review.Pending() || now < nextJournalPoll) return;
  nextJournalPoll = now + pollPause;
  if (game.panel == JournalPanel(Journal::Dragon) && !told.dragon.reading) Ask(Journal::Dragon);
  if (game.panel == JournalPanel(Journal::Gift) && !told.gift.reading) Ask(Journal::Gift);
  // At an age of 19 s the lesson is left as it is; from 20 s on it is asked for anew.
  if (game.panel == JournalPanel(Journal::Yonah) && told.yonah.ready && told.yonah.age >= growsOld)
    Ask(Journal::Yonah);
}

void Journals::OpenWished() {
  const QzProgressionSnapshot& told = Told();
  // If 7 was seen and the server now says 2, this falls to 2, so that the next lesson, 3, opens
  // again.
  yonahOpened = std::min(yonahOpened, told.yonah.openSerial);  // another session counts anew
  // Returns before the serials are noted, so a wish that comes at a bad moment is met later.
  if (!HandsFree()) return;
  // The gift's wish is noted here at once; Yonah's is noted in Opened.
  if (told.gift.openSerial > std::exchange(giftOpened, told.gift.openSerial))
    OpenPanel(JournalPanel(Journal::Gift));
  if (told.yonah.openSerial > yonahOpened) OpenPanel(JournalPanel(Journal::Yonah));
}

void Journals::Opened(Journal journal) {
  nextJournalPoll = game.GetEngine().clock.Now() + pollPause;
  // Yonah's lessons that the server opens are as new as they get, and asking would open them again.
  const int wished = Told().yonah.openSerial;
  // With 2 seen and 3 wished, this notes 3 and doesn't ask. Opened once more by hand, 3 is no
  // longer below 3, and Ask follows.
  if (journal == Journal::Yonah && std::exchange(yonahOpened, std::max(yonahOpened, wished)) < wished) return;
  Ask(journal);
}

bool Journals::Ask(Journal journal) {
  return Online() && game.session->SystemAction(PageOf(journal).status, {LowBits(game.state->worldEpoch)});
}

// ---- Changes

bool Journals::Change(Journal journal, const std::string& action, const std::vector<int32_t>& arguments) {
  if (!game.session->SystemAction(action, arguments)) return false;
  changed = journal;
  // If this is 5, the change counts as unheard while the snapshot says 5 and as heard once it says
  // anything else.
  before = Told().request.serial;
  leadsAway = LeadsAway(action);
  request.Begin(game, {.patience = patience, .uncertain = std::string(JournalError("timeout"))});
  return true;
}

bool Journals::Unheard() const { return request.Waiting() && Told().request.serial == before; }

void Journals::ObserveAnswer() {
  using Answer = ServerRequest::Answer;
  const bool answered = !Unheard() && Told().request.phase != processing;
  const Notice notice = answered ? NoticeOf(changed) : Notice();
  const bool spoken = changed == Journal::Yonah && !notice.alert;  // her next words are the answer
  // Called without an answer too, since that is how the request can run out of patience and become
  // uncertain.
  const auto result = request.Observe(game,
                                      !answered      ? Answer::None
                                      : notice.alert ? Answer::Refused
                                                     : Answer::Confirmed,
                                      spoken ? std::string_view() : notice.text);
  // Nobody knows what came of it, so the plan goes and can't be taken for one still to be
  // answered.
  if (result == ServerRequest::Result::Uncertain) review.Drop();
}

// ---- What the panels share

Journals::Notice Journals::NoticeOf(Journal journal) const {
  // The order of the tests decides: an unconfirmed result outranks a busy server, that outranks an
  // error, and an error outranks the last confirmation.
  const QzProgressionSnapshot& told = Told();
  const std::string& error = journal == Journal::Gift     ? told.gift.error
                             : journal == Journal::Dragon ? told.dragon.error
                                                          : told.yonah.error;
  if (told.request.phase == unconfirmed)
    return {LL("Nem igazolt a művelet eredménye. Ne ismételd meg! Frissítsd az adatokat; ha nem rendeződik, "
               "lépj be újra.",
               "Nobody knows yet what came of it. Don't repeat it! Refresh; if that doesn't help, sign in "
               "again."),
            true};
  if (JournalBusy())
    return {LL("A szerver dolgozza fel a kérést. A jutalom vagy pecsét átadását a friss szerveradatok "
               "igazolják.",
               "The server is working on your request. Its next data tell whether you got the reward or "
               "seal."),
            true};
  if (!error.empty()) return {JournalError(error), true};
  if (told.request.phase == confirmed)
    return {LL("✓ Az utolsó változást a szerver visszaigazolta.", "✓ The server confirmed the last change.")};
  return {LL("A haladást és jutalmakat a szerver kezeli. Az elküldött kérés még nem átvétel.",
             "The server keeps your progress and rewards. A request alone doesn't claim anything.")};
}

void Journals::JournalNotice(Journal journal) const {
  const Notice notice = NoticeOf(journal);
  SystemFooter(notice.text, notice.alert);
}

void Journals::JournalRefreshButton(Journal journal, float x, float y) {
  if (PagedButton({x, y, 226, 42}, LL("Frissítés", "Refresh"), Online()))
    SetMessage(Ask(journal)
                   ? LL("Friss adatokat kérünk…", "Asking for new data…")
                   : LL("Várj egy pillanatot, majd próbáld újra.", "Wait a moment, then try again."));
}
