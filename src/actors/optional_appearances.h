#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/backoff.h"
#include "engine/base/handle.h"

class Camera;
class Node;
class QzMorvGame;
struct Actor;
struct Appearance;
struct Catalogues;
struct QzItemFxEntry;

// What players show beside their bodies and weapons: wings, an aura, and what glows on what they wear. Each
// piece comes by itself, soon after the figure. One that can't be shown is tried again after growing pauses.

struct OptionalAppearance {
  enum class Kind { Wings, Aura, Particles, Mesh } kind;
  int item = 0;
  const Appearance* wings = nullptr;
  std::string aura;  // file
  const QzItemFxEntry* effect = nullptr;
  size_t mesh = 0;   // of the effect
  std::string bone;  // that the effect sits at; empty: the figure's place

  Handle<Node> node;  // none: it isn't there
  Backoff retry{.first = 0.5};
};

// All that somebody wears of this.
std::vector<OptionalAppearance> OptionalAppearancesOf(QzMorvGame& game, const Actor& view);
// Shows what isn't there yet; the dead don't glow. `left`: how many pieces may still be tried in this frame.
// `preview`: the camera of the panel that shows the figure; none: it is in the world.
void ShowOptionalAppearances(QzMorvGame& game, Actor& view, int& left, Handle<Camera> preview = {});
// Once the figure has this frame's bones.
void PlaceOptionalAppearances(const Actor& view);

const Appearance* SeasonWing259(const Catalogues& tables, int item,
                                int race);  // none: nobody wears such wings
