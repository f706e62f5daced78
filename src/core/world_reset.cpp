// What the game forgets when a world is left, and when the player leaves the game for a while.
#include "assets/native_assets.h"
#include "core/content_update.h"
#include "core/world_load.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "entry/entry.h"
#include "game/game.h"
#include "game/room.h"
#include "platform/platform.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/systems_desk.h"
#include "ui/ui.h"

void QzMorvGame::LeaveLoginSession() {
  entry->Leave();
  session->Disconnect();
  offline = false;
  state = nullptr;
  EndSession();
  ResetWorldUI();
  LogInfo("QZ_MORV_LOGIN_CANCELLED world_generation=" + std::to_string(worldLoad->Generation()));
}

// Each frame, since the server, an error or a damaged document may have ended it as well as the player.
void QzMorvGame::ForgetWhatEnded() {
  const std::string_view stage = Stage();
  if (worldLoad->Begun() && !QzSnapshotPolicy::OnTheWay(stage)) ResetWorldUI();
  if (!QzSnapshotPolicy::SignsIn(stage))
    inSession = true;
  else if (inSession)
    EndSession();
  if (const int64_t now = state && state->main ? state->main->playerId : 0; now > 0) ForgetPlayer(now);
}

void QzMorvGame::ForgetPlayer(int64_t next) {
  if (std::exchange(player, next) == next) return;
  systemsDesk->ForgetPlayer();
  Each(&Room::ForgetPlayer);
}

void QzMorvGame::EndSession() {
  inSession = false;
  ForgetPlayer(0);
  Each(&Room::ForgetSession);
}

void QzMorvGame::ForgetWorld() {
  documents.inventory = nullptr;
  documents.shop = nullptr;
  documents.systems = nullptr;
  Each(&Room::ForgetWorld);
}
void QzMorvGame::LetGo() { Each(&Room::LetGo); }

// The order is part of the game's behaviour.
void QzMorvGame::ResetWorldUI() {
  ForgetWorld();
  ui->notices.Reset();
  worldLoad->Reset();
  assets->ReleaseWorldTextures();
  documents = {.emotions = emotions};
  ui->panels.panel.clear();
  SetMessage("");
}

void QzMorvGame::OnPause(bool paused) {
  contentUpdate->PauseContent250(paused);
  Each(paused ? &Room::Rest : &Room::Resume);
  if (!paused) return worldLoad->Resume();
  GetEngine().preferences.Save();
  ResetPanelGesture();
  LetGo();
}

void QzMorvGame::OnFocus(bool focused) {
  if (!focused) LetGo();
  if (focused && !KeyboardOpen()) platform->ConfigureMobileScreen();
}

void QzMorvGame::OnDisable() {
  LetGo();
  worldLoad->Interrupt();
}

// The map stands beside the game in the scene, but lives on its content.
void QzMorvGame::OnDestroy() { worldLoad->Reset(); }
