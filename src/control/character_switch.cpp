/*
 * Keeps a yes or no per character in the preferences, under the prefix followed by the player's
 * id. With no online character playing, the key is empty: reads give false and Set() does nothing.
 * A stored 0 counts as chosen, but not as on.
 */
#include "control/character_switch.h"

#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/world_document.h"

std::string CharacterSwitch::Key() const {
  const bool plays = game.Stage() == "playing" && !game.offline && game.state->main->playerId > 0;
  return plays ? preference + std::to_string(game.state->main->playerId) : "";
}

bool CharacterSwitch::On() const {
  const std::string key = Key();
  return !key.empty() && game.GetEngine().preferences.GetInt(key) == 1;
}

bool CharacterSwitch::Chosen() const {
  const std::string key = Key();
  return !key.empty() && game.GetEngine().preferences.Has(key);
}

void CharacterSwitch::Set(bool on) {
  const std::string key = Key();
  if (key.empty()) return;
  game.GetEngine().preferences.SetInt(key, on);
  game.GetEngine().preferences.Save();
}
