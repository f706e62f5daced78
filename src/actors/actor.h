#pragma once
#include <cstdint>
#include <string>
#include <utility>

#include "actors/looks.h"
#include "actors/optional_appearances.h"
#include "actors/remote_walk.h"
#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "models/visual_retry.h"
#include "session/world_document.h"

class Node;
class QzMorvOriginalModel;

// How one actor of the world is shown.
struct Actor {
  RemoteWalk walk;  // of everybody else than the player
  QzActorVisualIdentityV132 visualIdentity;
  Handle<Node> node;                     // with a capsule for the player's taps; what is below goes with it
  Handle<QzMorvOriginalModel> model;     // none: it couldn't be built; a fixed shape stands in, or nothing
  std::vector<OptionalAppearance> worn;  // wings, glows and the like
  QzActorSnapshot state;                 // as last shown
  std::string signature;                 // of the looks it was built for
  float nameHeight = 2.5f;               // m above the node
  Handle<QzMorvOriginalModel> mount;     // that it rides; none: none, or it couldn't be built yet
  float cameraRideBindHeight = 0;        // m; of the saddle
  std::pair<int64_t, uint32_t> clipsFor{-1, 0};  // what it held and rode when its clips were chosen
  double mountClear242 = 0;                      // s; until then it is still seen on a mount that is gone
  double deadUntil = 0;                          // s; when its corpse is taken away; 0: it lives
  bool visualReady = false;                      // all that the looks ask for is there
  bool renderable = false;                       // it shows something
  QzActorVisualRetry visualRetry;
};
