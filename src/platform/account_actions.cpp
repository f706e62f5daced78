/*
 * Sends the request to go back to the character selection, then waits for its outcome in Poll. A
 * single flag keeps the request open, so no second one goes out until the stage has left "playing"
 * or the patience has run out.
 */
#include "platform/account_actions.h"

#include "engine/engine.h"
#include "game/game.h"
#include "session/session.h"
#include "ui/notices.h"

namespace {
constexpr double patience = 15;  // s
}

void AccountActions::ChangeCharacter() {
  if (game.offline || characterChangePending) return;
  if (!game.session->SystemAction("character_select"))
    return SetMessage("A karakterváltás most nem kérhető. Fejezd be a megnyitott műveletet.");
  characterChangePending = true;
  characterChangeAt = game.GetEngine().clock.Now();
  SetMessage("Visszatérés a karakterválasztáshoz…");
}

void AccountActions::Poll() {
  if (!characterChangePending) return;
  if (game.Stage() != "playing") {
    characterChangePending = false;
    // The old world stays presented during the wait and goes only when the stage has really
    // changed.
    game.ClearPresentedWorld();
  } else if (game.GetEngine().clock.Now() - characterChangeAt > patience) {
    characterChangePending = false;
    SetMessage("A karakterváltás nem érkezett meg. Ne ismételd meg automatikusan; ellenőrizd a kapcsolatot.");
  }
}
