/*
 * Keeps track of one request to the server until its outcome is known, and tells the player about
 * it. Begin notes who asked, in which world and how long to wait; Observe is then called with the
 * latest answer and gives Waiting until there is a result. Any result ends the request, so it is
 * reported once and later calls give Nothing. Heard starts the patience anew, both at the
 * beginning and after the clock has stood still.
 */
#include "game/server_request.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

using Result = ServerRequest::Result;

// The same in each world; 0: none is in one.
int64_t Player(const QzMorvGame& game) {
  return game.state && game.state->main ? game.state->main->playerId : 0;
}
int64_t Epoch(const QzMorvGame& game) { return game.state ? game.state->worldEpoch : 0; }

// The result is a view into `own` or `usual`, so it must not outlive them.
std::string_view Or(const std::string& own, std::string_view usual) {
  return own.empty() ? usual : std::string_view(own);
}

// The words for a confirmation have no usual text to fall back on: if the terms leave them empty,
// no message appears. The last case is for a request that has ended with its world.
std::string_view Words(Result result, const ServerRequest::Terms& terms) {
  switch (result) {
    case Result::Confirmed:
      return terms.confirmed;
    case Result::Refused:
      return Or(terms.refused, LL("A szerver elutasította a kérést. Nem történt változás.",
                                  "The server refused. Nothing has changed."));
    case Result::Uncertain:
      return Or(terms.uncertain,
                LL("Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott.",
                   "The server's answer isn't certain. Don't repeat it; check what has changed."));
    default:
      return LL("Közben elhagytad ezt a világot. Nézd meg, mi lett az utolsó kérésedből.",
                "You have left that world meanwhile. Check what became of your last request.");
  }
}

}  // namespace

// Replaces a request that is still open, without a message. `askedFrom` keeps its former value
// when no revision is given. The 0 stands in for the deadline until Heard sets it.
void ServerRequest::Begin(const QzMorvGame& game, Terms terms, std::optional<Revision> from) {
  asked = Asked{std::move(terms), Player(game), Epoch(game), 0};
  if (from) askedFrom = std::move(from);
  Heard(game);
}

void ServerRequest::Heard(const QzMorvGame& game) {
  if (asked) asked->until = game.GetEngine().clock.Now() + asked->terms.patience;
}

// Seconds until patience runs out, never below 0; also 0 when nothing is asked.
double ServerRequest::Left(const QzMorvGame& game) const {
  return asked ? std::max(0.0, asked->until - game.GetEngine().clock.Now()) : 0;
}

Result ServerRequest::Observe(const QzMorvGame& game, Answer answer, std::string_view said) {
  if (!asked) return Result::Nothing;
  // With no player there is nothing to compare yet, so the request stays open, even past its
  // deadline, until somebody is in a world again.
  if (Player(game) == 0 && asked->player != 0) return Result::Waiting;  // on the way to another world
  if (game.GetEngine().clock.StoodStill()) Heard(game);                 // nobody has listened
  Result result = Result::Waiting;
  // The order decides: a changed player or world outweighs any answer, and a clear answer
  // outweighs the deadline. With a patience of 10 s from second 100, a confirmation seen at 110
  // still counts, while silence at 110 is Uncertain.
  if (Player(game) != asked->player || Epoch(game) != asked->epoch)
    result = Result::Ended;
  else if (answer == Answer::Confirmed)
    result = Result::Confirmed;
  else if (answer == Answer::Refused)
    result = Result::Refused;
  else if (answer == Answer::Uncertain || game.GetEngine().clock.Now() >= asked->until)
    result = Result::Uncertain;
  if (result == Result::Waiting) return result;
  // Empties `asked` before anything is shown. The terms move into a local that lives to the end of
  // the call, which `words` needs, as it may point into their strings.
  const auto [terms, player, epoch, until] = *std::exchange(asked, std::nullopt);
  if (Player(game) != player) return result;  // it doesn't concern whoever plays now
  // What the server said is preferred to the usual words, except when the world was left, as it
  // may not belong to this request then.
  const bool ownWords = said.empty() || result == Result::Ended;
  if (const std::string_view words = ownWords ? Words(result, terms) : said; !words.empty())
    SetMessage(words);
  return result;
}
