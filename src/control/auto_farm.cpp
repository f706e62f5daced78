/*
 * Farms stones together with the server. StartAutoFarm asks for a run, Poll reads the answers from
 * the systems document and ends the run on death or steering, and AutoFarmDirection walks to the
 * next stone or strikes it. The flag requested says that a run is wanted, progress.active that the
 * server has confirmed it, and only then does the character walk. After an end, stopPending
 * repeats the stop until the session takes it, and endsUntil holds back a new start until the
 * server reports the end or 3 s have passed.
 */
#include "control/auto_farm.h"

#include <algorithm>

#include "control/control.h"
#include "engine/engine.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr double ending = 3, stopPause = 1, blockedTime = 3;  // s
constexpr float insideReach = 0.4f, leastReach = 1;           // m
constexpr int mostCounted = 99999;
constexpr float arrived = 0.4f, probe = 0.6f;  // m

// The newest event of that name. None: it hasn't as many values, or one isn't a whole number.
template <size_t count>
std::optional<std::array<int64_t, count>> Read(const QzSystems& systems, std::string_view name,
                                               int after = 0) {
  // If the newest one doesn't fit, no older one is tried. With after at 40, serial 41 is the first
  // that counts.
  const auto event = std::find_if(systems.events.rbegin(), systems.events.rend(),
                                  [&](const QzSystemEvent& each) { return each.name == name; });
  if (event == systems.events.rend() || event->serial <= after || event->args.size() != count) return {};
  std::array<int64_t, count> values;
  for (size_t i = 0; i < count; ++i) {
    const std::optional<int64_t> value = ParseInteger<int64_t>(event->args[i]);
    if (!value) return {};
    values[i] = *value;
  }
  return values;
}

// {1, 3, 10, 0} passes, {1, 11, 10, 0} doesn't. The upper bound also makes the counts fit an int;
// the code is let through as it is.
bool Possible(const std::array<int64_t, 4>& state) {
  const auto [active, current, total, code] = state;
  return (active == 0 || active == 1) && current >= 0 && current <= total && total <= mostCounted;
}

}  // namespace

// ---- Beginning and ending

double AutoFarm::Lasts() const { return run.progress.active ? game.GetEngine().clock.Now() - run.since : 0; }

// The end of the last run is still to be told, and would be taken for that of the next one.
bool AutoFarm::Ending() const { return game.GetEngine().clock.Now() < run.endsUntil; }

bool AutoFarm::MayStart() const {
  return !MayStop() && !Ending() && !game.offline && game.control->automation.WorldAllowed("");
}

void AutoFarm::StartAutoFarm(int goal) {
  if (!MayStart() || goal < 1 || goal > mostStones) return;
  if (!game.session->SystemAction("auto_kelvor_start", {LowBits(game.state->worldEpoch), goal}))
    return SetMessage(LL("Most nem indítható.", "Cannot start now."));
  // Only once the session has taken the request, so a failed start leaves the last run's progress
  // in place. The revision shuts out state events from before.
  run = {.requested = true, .startRevision = game.systems ? game.systems->revision : 0};
  start.Begin(game, {.uncertain = std::string(LL("A szerver nem igazolta az indítást.",
                                                 "The server did not confirm the start."))});
  game.control->attacks.Disarm();
}

void AutoFarm::StopAutoFarm(std::string_view why) {
  End();
  SetMessage(why);
}

// The progress stays, only no longer active, so that it can still be read. The start revision
// stays too, as ReadAutoFarm needs it to recognise the server's last word on this run.
void AutoFarm::End() {
  start.Forget();
  const Progress reached = run.progress;
  run = {.startRevision = run.startRevision,
         .stopPending = !game.offline,
         .endsUntil = game.GetEngine().clock.Now() + ending};
  run.progress = reached;
  run.progress.active = false;
  RetryFarmStop();
}

// Tries once a second. Success means that the session took the message, not that the server has
// stopped.
void AutoFarm::RetryFarmStop() {
  const double now = game.GetEngine().clock.Now();
  if (!run.stopPending || now < run.nextStop) return;
  run.nextStop = now + stopPause;
  run.stopPending = !game.session->SystemAction("auto_kelvor_stop", {LowBits(game.state->worldEpoch)});
}

void AutoFarm::Forget() {
  start.Forget();
  // MayStop still sees the old run here, as the new value is made before it is assigned.
  run = {.stopPending = MayStop() && !game.offline && game.state};  // else the session has ended
  RetryFarmStop();
  // So that the next document is read whatever its revision.
  revision = -1;
}

// The document is read before ObserveStart, so an answer counts in the frame in which it comes.
void AutoFarm::Poll() {
  RetryFarmStop();
  if (game.systems && game.systems->revision != revision) ReadAutoFarm(*game.systems);
  ObserveStart();
  if (!run.requested) return;
  if (game.state->main->dead)
    StopAutoFarm("A karakter meghalt; a farmolás leállt.");
  else if (game.control->ManualMoveDemandV135())
    StopAutoFarm("Kézi mozgás: automatikus farmolás leállítva.");
}

void AutoFarm::ObserveStart() {
  using enum ServerRequest::Answer;
  // A run that is already complete has begun as well, even if it was never seen active. If
  // requested is gone without either, ReadAutoFarm has seen the server say no.
  const bool began = run.progress.active || run.progress.code == complete;
  const auto result = start.Observe(game, began ? Confirmed : run.requested ? None : Refused);
  // The server may have begun after all, so it is told to stop.
  if (result == ServerRequest::Result::Uncertain) End();
}

void AutoFarm::ReadAutoFarm(const QzSystems& systems) {
  revision = systems.revision;
  if (!MayStop() && !Ending()) return;
  const auto state = Read<4>(systems, "AutoKelvorFarmState", run.startRevision);
  if (state && Possible(*state)) {
    const auto [goes, current, total, code] = *state;
    const bool active = goes && run.requested;  // not while it is being stopped
    // Only at the change to active; later progress mustn't set the time back.
    if (active && !run.progress.active) run.since = game.GetEngine().clock.Now();
    run.progress = {active, static_cast<int>(current), static_cast<int>(total), static_cast<int>(code)};
    // The server's own word settles it: no stop has to be sent any more, and a new start needn't
    // wait.
    if (!goes) {
      run.requested = run.stopPending = false;
      run.endsUntil = 0;
    }
  }
  const auto next = Read<3>(systems, "AutoKelvorFarmTarget");
  // One negative value discards the whole event, and the target before it stays.
  if (next && std::ranges::min(*next) >= 0) {
    run.target = next->at(0);
    run.remote = Vec2(next->at(1), next->at(2));
  }
}

// ---- From stone to stone

std::optional<AutoFarm::Goal> AutoFarm::NextStone() const {
  const QzActorSnapshot& own = *game.state->main;
  const QzActorSnapshot* nearest = nullptr;
  float least = 0;
  for (const QzActorSnapshot& actor : game.state->actors) {
    if (actor.type != ActorType::stone || actor.dead) continue;
    // The server's choice gets -1 and so beats any distance: at 20 m it wins against a stone at 3
    // m. Among the others the nearest wins, and the first of equals.
    const float away = actor.id == run.target ? -1 : std::hypot(actor.x - own.x, actor.y - own.y);
    if (nearest && away >= least) continue;
    nearest = &actor;
    least = away;
  }
  if (nearest) return Goal{{nearest->x, nearest->y}, nearest};
  // No living stone is known here, so the way leads to the place that the server named. (0, 0)
  // means that it named none.
  if (run.target > 0 && run.remote != Vec2(0)) return Goal{run.remote, nullptr};
  return {};
}

Vec3 AutoFarm::AutoFarmDirection() {
  if (!run.progress.active || !game.control->automation.AutomationAllowed()) return Vec3(0);
  const std::optional<Goal> goal = NextStone();
  if (!goal) return Vec3(0);
  Vec3 way = game.map->Position(goal->place.x, goal->place.y) - game.local;
  way.y = 0;
  if (goal->stone && Strike(*goal->stone, glm::length(way))) return Vec3(0);
  // This stop is for a place without a stone, since Strike takes over sooner at a stone. It also
  // keeps a way of length 0 from being normalized.
  return glm::length(way) < arrived ? Vec3(0) : Walk(glm::normalize(way));
}

// False: it is too far away.
bool AutoFarm::Strike(const QzActorSnapshot& stone, float away) {
  Control& control = *game.control;
  // Goes a little further in than the weapon needs: a reach of 3 m strikes from 2.6 m, one of 1.2
  // m from 1 m, the least.
  if (away > std::max(control.weapon.AttackReachFor231(stone.id) - insideReach, leastReach)) return false;
  // The new target is entered at once, without waiting for the next document, so that it is in
  // place before PerformAttack.
  if (control.targets.Wanted() != stone.id && game.session->Target(stone.id)) {
    game.state->targetVid = stone.id;
    game.state->pendingTargetVid = 0;
  }
  control.attacks.PerformAttack();
  // Time spent striking isn't time spent stuck.
  run.blockedSince.reset();
  return true;
}

// Whom something keeps from walking may be free again after a while.
Vec3 AutoFarm::Walk(Vec3 direction) {
  const Vec2 ahead = game.map->ServerPlace(game.local + direction * probe);
  if (!game.map->Blocked(ahead.x, ahead.y)) {
    run.blockedSince.reset();
    return direction;
  }
  const double now = game.GetEngine().clock.Now();
  // Keeps the first moment of being blocked: since 10.0 s, the run ends just after 13.0 s. One
  // free frame in between starts the count anew.
  if (now - *(run.blockedSince = run.blockedSince.value_or(now)) > blockedTime)
    StopAutoFarm("Akadály van az útban. Kerüld meg, majd indítsd újra a farmolást.");
  return Vec3(0);
}
