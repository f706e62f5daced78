#pragma once
#include <string>
#include <vector>

#include "assets/defending_bodies.h"

// The actor catalogue's newer documents, as they are written. In all of them `root` is the folder of the
// model, `remaps` tells of other textures ("source=target", parted by "|"), and `weights` are those of the
// clips for waiting, which share 100 %.

struct QzActorAlias267 {
  int id = 0, sourceId = 0;  // that it looks like
  std::string root;
};
struct QzActorAliasCatalogue267 {
  int schema = 0;
  std::vector<QzActorAlias267> entries;
};

struct QzExtraCreature {
  int id = 0;
  std::string root, remaps;
  std::vector<int> weights;
  bool run = false;  // has a clip for it
};
struct QzExtraCreatureData {
  std::vector<QzExtraCreature> entries;
};
struct QzArcticFoxCatalogue268 {
  int schema = 0;
  std::vector<QzExtraCreature> entries;
};

struct QzPcActor {
  int id = 0;
  std::string root, remaps;
  std::vector<int> weights;
  bool bindIdle = false;  // has no clip for waiting
  bool run = false;
  bool staticBody = false;
};
struct QzPcActors {
  int schema = 0;
  std::vector<QzPcActor> entries;
  std::vector<QzActorAlias267> aliases;  // only in the oldest set
};
struct QzSeasonActorDocument259 {
  int schema = 0;
  std::vector<QzPcActor> entries;
  std::vector<QzDefendingBody> bodies;
};
struct QzPcDefenders {
  int schema = 0;
  std::vector<QzRaceDefenderV125> defenders;
};

// How fast a mount runs.
struct QzMountRunProfile {
  int id = 0;
  std::string root;
  float speed = 0;  // m/s
};
struct QzMountRunData {
  int schema = 0;
  std::vector<QzMountRunProfile> profiles;
};
struct QzCombatActorDocumentV125 {
  int schema = 0;
  std::vector<QzRaceDefenderV125> defenders;
  std::vector<QzMountRunProfile> runs;
};

// What a mount does while its rider strikes.
struct QzMountStrike {
  int id = 0;
  int index = 0;  // by which the server names the rider's motion
  std::string root, clip;
  float duration = 0;  // s
};
struct QzMountStrikes {
  int schema = 0;
  std::vector<QzMountStrike> profiles;
};
