/*
 * Loads the map for each new world epoch and uncovers it after its first whole frame.
 * StartWhenWanted takes a lease and starts Run, which steps LoadWorld: the old world is drained,
 * the map prepared over many frames, and Finish or Fail closes the load. After each pause the
 * lease is compared with the present state, so an overtaken load stops by itself. Meanwhile the
 * entry budget limits the wait, and the gate holds the cover until ObserveWorldPresentationV139
 * finds the scene ready.
 */
#include "core/world_load.h"

#include "actors/actors.h"
#include "assets/native_assets.h"
#include "commerce/commerce.h"
#include "control/control.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/scene.h"
#include "game/game.h"
#include "platform/platform.h"
#include "quests/blocked_arrival.h"
#include "quests/quests.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"
#include "world/map.h"
#include "world/world.h"

// The start and the end of a load

void WorldLoad::StartWhenWanted() {
  const QzWorldSnapshot* state = game.state.get();
  if (loading || !state || !state->main || state->main->id <= 0 || state->worldEpoch == epoch ||
      !QzSnapshotPolicy::HasWorld(game.Stage()))
    return;
  // Set before the load starts, so that a world that fails isn't tried again each frame. Reset and
  // StillWanted put it back to -1, which permits another try.
  epoch = state->worldEpoch;
  // Must come before Lease(), which copies the new number.
  ++worldLoadGeneration;
  game.StartRoutine(Run(Lease()));
}

void WorldLoad::Reset() {
  loading = false;
  epoch = prepared = -1;
  // Makes the lease of a running load stale: at its next test it stops and touches nothing.
  ++worldLoadGeneration;
  worldEntryV180.End();
  gate.Reset();
  DropMap();
}

void WorldLoad::Resume() {
  if (worldEntryV180.Active()) worldEntryV180.Begin(game.GetEngine().clock.RealTime());
  gate.Resume();
}

void WorldLoad::Interrupt() {
  // With the routines gone, nobody would finish a covered world. Reset forgets its epoch, so
  // StartWhenWanted begins again; a world already open stays.
  if (WorldCoveredV139()) Reset();
}

// Whatever goes wrong on the way ends the load, so that another one can begin.
Routine WorldLoad::Run(QzWorldLoadLease lease) {
  Routine steps = LoadWorld(lease);
  while (Step(steps, lease)) co_await steps.Waiting();
}

bool WorldLoad::Step(Routine& steps, const QzWorldLoadLease& lease) {
  try {
    return steps.Step();
  } catch (const std::exception& failure) {
    // A failure in an overtaken load is dropped, because the map and the loading flag now belong
    // to a newer one. Either way false ends Run.
    if (lease.Generation == worldLoadGeneration) Fail(failure);
    return false;
  }
}

Routine WorldLoad::LoadWorld(QzWorldLoadLease lease) {
  Drain(lease);
  co_await NextFrame();
  if (!StillWanted(lease)) co_return;
  game.assets->ReleaseWorldTextures();
  // The textures go a frame after the map that used them, and the new map comes a frame later
  // still.
  co_await NextFrame();
  if (!StillWanted(lease)) co_return;

  Record("drain-complete");
  game.map = game.GetScene().AddNode("Qz eredeti játékpálya").Add<QzMorvMap>(*game.assets);
  Record("prepare-start");
  const double start = game.GetEngine().clock.RealTime();
  worldEntryV180.Observe(start, "metadata", 0);
  std::string phase;
  // Tiers below 2 get the compact map: 1 does, 2 doesn't.
  const bool compact = game.world->Quality() < 2;
  Routine preparation = game.map->Prepare(game.state->main->x, game.state->main->y, compact);
  for (bool going = true; going;) {
    going = preparation.Step();
    const QzWorldLoadProgress& progress = game.map->Preparation;
    // Observed before the loop can break, so the last progress counts too. The budget hears of
    // each step, the diagnostic only of a changed phase.
    worldEntryV180.Observe(game.GetEngine().clock.RealTime(), progress.Phase, progress.Value);
    if (phase != progress.Phase) Record("prepare-" + (phase = progress.Phase));
    if (!going) break;
    co_await preparation.Waiting();
    // The map may have been dropped during the pause, so this must come before the next step
    // touches it.
    if (!StillWanted(lease)) co_return;
  }
  Finish(lease);
}

void WorldLoad::Drain(const QzWorldLoadLease& lease) {
  worldEntryV180.Begin(game.GetEngine().clock.RealTime());
  gate.Begin(lease);
  game.HideWorldV139();
  // Recorded before anything is dropped, so the line still counts the old world; "drain-complete"
  // shows what remained.
  Record("drain-start");
  loading = true;
  game.ui->panels.panel.clear();
  game.ForgetWorld();
  SetMessage("Az eredeti pálya betöltése…");
  DropMap();
}

void WorldLoad::ConfigureMap() try { game.world->ConfigureMap(); } catch (const std::exception& failure) {
  LogWarning("QZ_WORLD_ENTRY_V180_FINALIZE_FAILED type=" + KindOf(failure));
  game.map->FailPreparation(
      std::string(LL("A pálya megjelenítése nem indult el. A karakter helye nem változott.",
                     "World rendering did not start. Your character position was not changed.")));
}

void WorldLoad::Finish(const QzWorldLoadLease& lease) {
  QzMorvMap& map = *game.map;
  if (map.Ready) ConfigureMap();
  // Asked again because ConfigureMap reports its own failure to the map instead of throwing.
  if (map.Ready) {
    game.control->PlacePlayer();
    SetMessage(map.Warning());
    if (game.offline) game.platform->OfflineUiFixtures();
    // Only now will the gate consider uncovering. The entry budget runs on, since the player still
    // sees the cover.
    gate.Prepared(lease);
    worldEntryV180.Observe(game.GetEngine().clock.RealTime(), "first-frame", 1);
  } else {
    SetMessage(map.Failure.value_or(""));
    gate.Fail();
    worldEntryV180.End();
  }
  Record(map.Ready ? "ready" : "failed");
  loading = false;
}

void WorldLoad::Fail(const std::exception& failure) {
  const std::string_view text = LL("A pálya betöltése megszakadt. Visszaléphetsz a karakterválasztóba.",
                                   "World loading failed. You can return to character selection.");
  // There is no map yet if the failure came before it was made.
  if (game.map) game.map->FailPreparation(std::string(text));
  Record("managed-failure-" + KindOf(failure));
  LogError("QZ_V094_WORLD_LOAD_FAILED type=" + KindOf(failure));
  SetMessage(text);
  gate.Fail();
  worldEntryV180.End();
  Record("failed");
  loading = false;
}

// Needs a state with an own actor; both callers test that first.
QzWorldLoadLease WorldLoad::Lease() const {
  return {worldLoadGeneration, game.state->worldEpoch, game.state->main->id};
}

// A load that lost its world may begin again for the same one. One that was overtaken leaves all to the
// newer.
bool WorldLoad::StillWanted(const QzWorldLoadLease& lease) {
  if (lease.Current(worldLoadGeneration, game.state.get(), game.Stage())) return true;
  // For a lease of generation 4, a changed epoch at generation 4 clears the map here; at
  // generation 5 nothing is touched.
  if (lease.Generation == worldLoadGeneration) {
    DropMap();
    loading = false;
    epoch = -1;
  }
  return false;
}

void WorldLoad::DropMap() {
  game.actors->Clear();
  if (game.map) game.map->GetNode().Destroy();
  game.map = nullptr;
}

void WorldLoad::Record(std::string_view phase) {
  QzWorldLoadDiagnostic(game.GetEngine())
      .Record(phase, worldLoadGeneration,
              {.map = game.map ? std::string_view(game.map->MapName) : "",
               .actors = game.actors->All().size(),
               .textures = game.assets->TextureCount()});
}

// Not when the load ends: by then the server may have another world for the player.
void WorldLoad::TellPrepared() {
  const bool waits = game.Stage() == "world-loading";
  // Forgotten as soon as the server stops waiting, so a second wait for the same epoch is answered
  // again.
  if (!waits) prepared = -1;
  if (!waits || loading || !MapReady() || game.state->worldEpoch != epoch || epoch == prepared) return;
  prepared = epoch;
  game.session->MarkWorldPrepared();
}

// What is seen

// What counts is how long the player has seen neither a world nor why there is none. The way to the first
// world is the login's affair.
void WorldLoad::PollWorldEntryV180() {
  const double now = game.GetEngine().clock.RealTime();
  const std::string_view stage = game.Stage();
  if (!QzSnapshotPolicy::OnTheWay(stage)) return worldEntryV180.End();
  const bool begins = QzSnapshotPolicy::HasWorld(stage) && !worldEntryV180.Active();
  // Starts the time anew whenever the player sees a world or a reason for its absence, so only an
  // unbroken wait can expire.
  if (begins || WorldShows() || Failed() || game.quests->arrival->Shows()) return worldEntryV180.Begin(now);
  if (!worldEntryV180.Expired(now)) return;
  // Comes before leaving, which resets the load and drops the map that the line describes.
  Record("entry-timeout-" + worldEntryV180.Phase());
  worldEntryV180.End();
  game.LeaveLoginSession();
  // Must follow LeaveLoginSession, which empties the message through ResetWorldUI.
  SetMessage(
      LL("A pálya betöltése túl sokáig tartott. Visszaléptünk a bejelentkezéshez. A karaktered helye nem "
         "változott.",
         "The map took too long to load. We returned to sign-in. Your character position was not changed."));
}

bool WorldLoad::MapReady() const { return game.map && game.map->Ready; }
bool WorldLoad::InWorld() const { return game.Stage() == "playing" && MapReady() && !loading; }

bool WorldLoad::Failed() const { return gate.Failed() && QzSnapshotPolicy::HasWorld(game.Stage()); }

void WorldLoad::UpdateWorldGraphicsV139() {
  // While priming, the world is drawn behind its cover, to have a whole frame before it is shown.
  const bool seen = !gate.Covered() || gate.Priming();
  if (InWorld() && seen && !game.commerce->CoversWorld())
    game.world->Show();
  else
    game.HideWorldV139();
}

void WorldLoad::ObserveWorldPresentationV139() {
  if (!gate.Covered() || !game.state || !game.state->main) return;
  // Read before Holds is asked, so the entrance is recorded only when it wasn't showing yet. While
  // it holds, the gate isn't asked and its wait for the own actor can't begin.
  const bool blocked = game.quests->arrival->Shows();
  if (game.quests->arrival->Holds()) {
    if (!blocked) Record("jungle-blocked-entrance");
    return;
  }
  const Actor* own = game.actors->Own();
  const QzWorldRevealGateV139::View view{.playing = game.Stage() == "playing",
                                         .mapReady = MapReady(),
                                         .ownRenderable = game.state->main->dead || (own && own->renderable),
                                         .cameraReady = bool(game.view)};
  if (!gate.Observe(Lease(), view, game.GetEngine().clock.Now())) return;
  // Shows the world at once, so that the frame now ending is the one the routine waits for.
  UpdateWorldGraphicsV139();
  game.StartRoutine(FinishWorldPresentationV139(Lease()));
}

Routine WorldLoad::FinishWorldPresentationV139(QzWorldLoadLease lease) {
  co_await EndOfFrame();
  // A reset may have come before the frame ended.
  const bool current = lease.Current(worldLoadGeneration, game.state.get(), game.Stage());
  if (current && MapReady() && gate.CompleteFrame(lease))
    LogInfo("QZ_V139_WORLD_REVEALED first_complete_frame=1 generation=" + std::to_string(lease.Generation));
}
