/*
 * Catches the player who has arrived on blocked ground where a map can't be walked, and lays a
 * card over the world until they get out. Holds feeds load number, map and place into Observe,
 * which latches the state; Shows reads that latch for the current load, and Draw turns it into a
 * card with two ways out. A journey asked for there goes through ReturnToCapital, which also keeps
 * the time before another may be tried.
 */
#include "quests/blocked_arrival.h"

#include <algorithm>

#include "control/control.h"
#include "core/world_load.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

// Covers x from 2,099,200 to 2,101,600 and y from 2,662,400 to 2,664,800, a square of 24 m.
constexpr Rect oldEntrance{2'099'200, 2'662'400, 2400, 2400};  // cm
constexpr double untilArrival = 8, untilRetry = 2;             // s

constexpr Color gold{0.96f, 0.79f, 0.52f}, dim{0.68f, 0.77f, 0.82f};
constexpr LinearColor shade{0.012f, 0.025f, 0.043f, 0.56f}, cardColor{0.036f, 0.063f, 0.088f, 0.99f},
    markColor{0.19f, 0.15f, 0.10f}, rule{0.31f, 0.42f, 0.47f, 0.73f};

// Leaves at least 22 on either side and stops growing at 630: a safe area 1000 wide from 0 gets a
// card from 185 to 815. The 151 is half of the height, which centres it.
Rect Card(const Rect& safe) {
  const float width = std::min(safe.width - 44, 630.0f);
  return {safe.Center().x - width / 2, safe.Center().y - 151, width, 302};
}

}  // namespace

// Once stuck, players stay so until the server moves them, wherever on the blocked ground they are.
bool QzJungleArrival255::Observe(int load, std::string_view map, Vec2 place, bool blocked) {
  // Starting afresh drops the failure and the retry time too, so a new load never inherits a wait.
  // It also sets `watched` back to -1, hence the number is stored only afterwards.
  if (load != watched || map != Map || !blocked) *this = {};
  watched = load;
  if (map == Map && blocked && oldEntrance.Contains(place)) stuck = true;
  return stuck;
}

// A request sent at 100 s blocks the next until 108 s, one that couldn't be sent only until 102 s.
void QzJungleArrival255::ReturnToCapital(double now, bool underWay,
                                         const std::function<bool(int destination)>& send) {
  if (!stuck || IsWaiting(now, underWay)) return;
  failed = !send(Capital);
  retryAt = now + (failed ? untilRetry : untilArrival);
}

bool BlockedArrival::Shows() const { return arrival.NeedsRecovery(game.worldLoad->Generation()); }

// Shows has to be asked before Observe, which may clear the latch. As it compares load numbers, a
// new world doesn't count as held, and PlacePlayer runs only when the same load lets go.
bool BlockedArrival::Holds() {
  if (game.offline || !game.InWorld()) return false;
  const bool held = Shows();
  const QzActorSnapshot& main = *game.state->main;
  const bool holds = arrival.Observe(game.worldLoad->Generation(), game.map->MapName, {main.x, main.y},
                                     game.map->Blocked(main.x, main.y));
  if (held && !holds) game.control->PlacePlayer();  // the server has moved the player out
  return holds;
}

void BlockedArrival::Draw() {
  const Rect r = Card(SafeCanvas());
  Fill(FullCanvas(), shade);
  Fill(r, cardColor);
  EntryBoard(r, true);
  Fill({r.x + 27, r.y + 28, 44, 44}, markColor);
  Txt238({r.x + 27, r.y + 28, 44, 44}, "!", 30, gold, Anchor::MiddleCenter);
  Txt238({r.x + 88, r.y + 23, r.width - 111, 22},
         LL("UTAZÁS  /  DZSUNGELBIRODALOM", "TRAVEL  /  JUNGLE EMPIRE"), 13, gold);
  Txt238({r.x + 88, r.y + 48, r.width - 111, 40},
         LL("Az érkezési pont nem járható", "The arrival point is blocked"), 26, {});
  Fill({r.x + 27, r.y + 105, r.width - 54, 1}, rule);
  Txt238(
      {r.x + 27, r.y + 118, r.width - 54, 55},
      LL("A pálya betöltött, de ezen a helyen nem lehet elindulni. Visszautazhatsz a fővárosba, vagy "
         "visszaléphetsz a bejelentkezéshez.",
         "The map loaded, but you cannot move from this spot. You can travel back to the capital or return "
         "to sign-in."),
      17, dim, Anchor::UpperLeft);

  const double now = game.GetEngine().clock.RealTime();
  const bool underWay = game.systems && game.systems->teleportPending;
  // Once 8 s pass without a journey under way, the button works again and the waiting text goes.
  // After a failure its own text wins over the waiting one, and stays until another try.
  const bool waits = arrival.IsWaiting(now, underWay);
  if (waits || arrival.DispatchFailed())
    Txt238({r.x + 27, r.y + 174, r.width - 54, 38},
           arrival.DispatchFailed() ? LL("Nem sikerült elküldeni az utazást. Próbáld újra, vagy lépj vissza.",
                                         "Could not send the request. Try again or return to sign-in.")
                                    : LL("Várakozás a szerver válaszára…", "Waiting for the server…"),
           15, gold);
  // The 65 are both margins of 27 and the gap of 11. On a card 630 wide this button takes 248.6
  // and the main one the remaining 316.4.
  const Rect out{r.x + 27, r.Bottom() - 75, (r.width - 65) * 0.44f, 52};
  const float left = out.Right() + 11;
  if (EntryMainButton({left, out.y, r.Right() - 27 - left, out.height},
                      LL("Vissza a fővárosba", "Return to capital"), !waits))
    arrival.ReturnToCapital(
        now, underWay, [this](int capital) { return game.session->SystemAction("teleport", {capital}); });
  if (EntryButton(out, LL("Bejelentkezés", "Sign-in"))) game.LeaveLoginSession();
}
