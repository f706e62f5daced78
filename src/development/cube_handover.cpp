#include "development/cube_handover.h"

#include "control/control.h"
#include "game/game.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr int selVorong = 20091;  // race
constexpr float earshot = 800;    // cm
constexpr int lastCell = 224;

// Of several, the one with the smallest number; 0: none is near.
int64_t FindSel(const QzMorvGame& game) {
  int64_t found = 0;
  for (const QzActorSnapshot& actor : game.state->actors)
    if (actor.type == ActorType::npc && actor.race == selVorong && !actor.dead &&
        glm::distance(Vec2(actor.x, actor.y), game.control->ServerPlace()) < earshot &&
        (found == 0 || actor.id < found))
      found = actor.id;
  return found;
}

}  // namespace

void GiveToSel(const QzMorvGame& game, const QzItemState& item) {
  const int64_t sel = FindSel(game);
  if (sel == 0)
    return SetMessage(LL("Menj Sel-Vorong közelébe. A levett felszerelést választva kérhetsz átváltást.",
                         "Go to Sel-Vorong. Choose equipment that you don't wear to ask for an exchange."));
  const bool fits = item.window == ItemWindow::carried && item.cell <= lastCell && item.count == 1;
  const bool sent =
      !game.offline && fits && game.inventory &&
      game.session->SystemAction(
          "cube_give", {LowBits(game.state->worldEpoch), game.inventory->revision, item.cell, LowBits(sel)});
  SetMessage(sent ? LL("Sel-Vorong ellenőrzi a kiválasztott tárgyat; a szerveres receptre várunk.",
                       "Sel-Vorong is looking at the item; waiting for the server's recipe.")
                  : LL("A tárgy vagy a környezet változott. Ellenőrizd újra.",
                       "The item or what is around you has changed. Check again."));
}
