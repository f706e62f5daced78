#pragma once
#include <cstdint>

#include "core/world_load_diagnostic.h"
#include "core/world_load_lease.h"
#include "core/world_reveal_gate.h"
#include "engine/scene/routine.h"
#include "world/world_entry_budget.h"

class Engine;
class QzMorvGame;

// Replaces the whole world when the server has another one for the player, and keeps it covered until it can
// be seen whole. A load may be overtaken at any moment: by a sign-out, or by the next world.
class WorldLoad {
 public:
  explicit WorldLoad(QzMorvGame& game) : game(game) {}

  // Each frame:
  void StartWhenWanted();
  void TellPrepared();                  // the server, once each time that it waits for the world
  void PollWorldEntryV180();            // an entry that takes too long ends at the sign-in
  void UpdateWorldGraphicsV139();       // whether the world is drawn
  void ObserveWorldPresentationV139();  // whether it can be uncovered; last, with the camera in its place

  void Resume();     // the player was away, and has waited for nothing meanwhile
  void Interrupt();  // the game's routines have ended: a world on its way begins anew
  void Reset();      // there is no world, and no load counts any more
  bool Loading() const { return loading; }
  bool Begun() const { return epoch != -1; }  // there is a world, or one on its way
  bool WorldCoveredV139() const { return loading || gate.Covered(); }
  bool Priming() const { return gate.Priming(); }  // its first whole frame is drawn, still covered
  bool InWorld() const;  // playing on a map that is ready, though it may still be covered
  bool WorldShows() const { return InWorld() && !gate.Covered(); }
  bool Failed() const;  // it can't be shown, and nothing is done about that any more
  int Generation() const { return worldLoadGeneration; }

 private:
  Routine Run(QzWorldLoadLease lease);
  Routine LoadWorld(QzWorldLoadLease lease);
  bool Step(Routine& steps, const QzWorldLoadLease& lease);
  void Drain(const QzWorldLoadLease& lease);
  void ConfigureMap();
  void Finish(const QzWorldLoadLease& lease);
  void Fail(const std::exception& failure);
  Routine FinishWorldPresentationV139(QzWorldLoadLease lease);

  QzWorldLoadLease Lease() const;  // for the present world
  bool StillWanted(const QzWorldLoadLease& lease);
  bool MapReady() const;
  void DropMap();
  void Record(std::string_view phase);

  QzMorvGame& game;
  bool loading = false;
  int64_t epoch = -1;     // of the last world that was loaded; -1: none
  int64_t prepared = -1;  // of the one that the waiting server knows to be prepared
  int worldLoadGeneration = 0;
  QzWorldEntryBudgetV180 worldEntryV180;
  QzWorldRevealGateV139 gate;
};
