// What the session tells, and when the game takes it.
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "game/room.h"
#include "session/emotions_document.h"
#include "session/inventory_document.h"
#include "session/letters_document.h"
#include "session/read_panel.h"
#include "session/session.h"
#include "session/shop_document.h"
#include "session/skills_document.h"
#include "session/snapshot_policy.h"
#include "social/social.h"
#include "ui/ui.h"

namespace {

constexpr float panelInterval = 0.35f;  // s

}  // namespace

std::string_view QzMorvGame::Stage() const {
  if (offline) return "playing";
  return state ? std::string_view(state->stage) : "idle";
}

// After a disconnect the bridge has none, and whoever disconnected clears `state`.
void QzMorvGame::AdoptSnapshot() {
  if (offline) return;
  const std::shared_ptr<QzWorldSnapshot> before = state, newest = session->WorldSnapshot();
  const bool isNew = newest && newest != state;
  if (isNew) {
    state = newest;
    worldReceivedAt = GetEngine().clock.Now();
  }
  ForgetWhatEnded();
  if (isNew) TellStage(before.get());
  if (Stage() != "playing") documents.letters = nullptr;
}

// Once: the documents go on, and the player may have read something else since.
void QzMorvGame::TellStage(const QzWorldSnapshot* before) {
  const bool isNew = !before || before->stage != state->stage;
  if (state->stage == "error" && (isNew || before->message != state->message))
    SetMessage(state->message.empty() ? session->LastError() : state->message);
  else if (QzSnapshotPolicy::ChoosesCharacter(state->stage) && isNew)
    SetMessage("");
}

// The time grows outside the world too, so that its first frame has documents.
void QzMorvGame::PollPanels() {
  panelTick += static_cast<float>(GetEngine().clock.Delta());
  if (offline || Stage() != "playing" || panelTick <= panelInterval) return;
  panelTick = 0;
  ReadPanels();
}

void QzMorvGame::ReadInventoryNow() {
  documents.inventory = ReadPanel<QzInventory>(session->ReadInventory());
}

// Strikes ask for it again and again, and mostly it has stayed the same.
void QzMorvGame::ReadSkillsNow() {
  std::string newest = session->ReadSkills();
  if (skills && newest == skillsText) return;
  documents.skills = ReadPanel<QzSkills>(newest);
  skillsText = std::move(newest);
}

// After a failure what was read before it counts, and the rest keeps its former values until the next time.
void QzMorvGame::ReadPanels() {
  if (auto read = social->friends.ReadSocialSystems238()) documents.systems = std::move(read);
  try {
    ReadInventoryNow();
    ReadSkillsNow();
    documents.shop = ReadPanel<QzShop>(session->ReadShop());
    documents.letters = ReadPanel<QzLetters>(session->ReadLetters());
    if (!emotions) documents.emotions = ReadPanel<QzEmotions>(session->ReadEmotions());
  } catch (const std::exception& failure) {
    LogWarning("QZ_MORV_PANEL_READ_FAILED " + KindOf(failure));
  }
  Each(&Room::ReadDocuments);
}
