/*
 * Registers the journals' actions with the server and answers them later by the world's clock,
 * news after 0.4 s and changes after 0.8 s. The outcome is left in the journal and in the desk's
 * single request, where the next systems document finds it.
 */
#include "companions/practice_journal.h"

#include "companions/practice_session.h"
#include "companions/practice_world.h"

namespace {

constexpr double looking = 0.4, working = 0.8;          // s
constexpr int idle = 0, processing = 1, confirmed = 3;  // phases of a request

}  // namespace

void PracticeJournalDesk::DescribeSystems(QzSystems& systems) const {
  systems.journals.schema = 1;
  systems.journals.worldEpoch = world.hero.Epoch();
  systems.journals.request = request;
}

void PracticeJournalDesk::OfferNews(const char* action, PracticeJournal& journal, Change change) {
  server.OnWorldAction(action, [=, this, &journal](std::span<const int32_t> arguments) {
    world.After(looking, [=, this, &journal] {
      if (change) journal.error = change({});
      // A refusal leaves the time of the last news as it was.
      if (!change || journal.error.empty()) journal.told = world.Now();
    });
    return arguments.empty();
  });
}

void PracticeJournalDesk::Offer(const char* action, PracticeJournal& journal, size_t arguments,
                                Change change) {
  server.OnWorldAction(action, [=, this, &journal](std::span<const int32_t> a) {
    if (a.size() != arguments + 1 || a[0] != journal.serial || request.Blocked()) return false;
    request.phase = processing;
    ++request.serial;
    // The span doesn't own its numbers, so those after the serial are copied for the later call.
    world.After(working, [=, this, &journal, rest = std::vector(a.begin() + 1, a.end())] {
      journal.error = change(rest);
      request.phase = journal.error.empty() ? confirmed : idle;
      // Rises after a refusal too: a request made with serial 1 can't be repeated once the journal
      // stands at 2.
      ++journal.serial;
    });
    return true;
  });
}
