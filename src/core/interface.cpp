// What the drawing kit and its panels need to know of the game.
#include "assets/native_assets.h"
#include "control/control.h"
#include "core/game.h"
#include "core/world_load.h"
#include "platform/platform.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/notices.h"
#include "ui/systems_desk.h"

void QzMorvGame::SetUpInterface() {
  KitQuestions& answers = ui->questions;
  answers.Loading = [this] { return worldLoad->Loading(); };
  answers.SurfaceTouch249 = [this] { return platform->SurfaceTouch249(); };
  answers.KeyboardCovers = [this] { return platform->KeyboardShown(); };
  answers.ContentPicture = [this](const std::string& file, const Rect& part) {
    if (part.width <= 0 || part.height <= 0) return &assets->Texture(file, true);
    return &assets->SubImage(file, int(part.x), int(part.y), int(part.Right()), int(part.Bottom()));
  };
  answers.ContentText = [this](const std::string& path) { return assets->Text(path); };
  answers.SessionContext = [this] {
    return std::string(Stage()) + '|' + std::to_string(state ? state->worldEpoch : 0);
  };
  // Outside the world nobody tells the controls that a finger has gone.
  answers.PointerInWorld = [this] { return worldLoad->WorldShows() && control->OwnsPointer(); };
  answers.PanelControlsChanged = [this](std::string_view next) { control->PanelControlsChanged(next); };
  ui->canvas.whenItChanges.push_back([this] { control->ResetTouchControls(); });
  ui->panels.rows = PanelTable();
}

// Every panel of the game: its names, and who draws it. One that isn't here is an empty window.
std::vector<PanelRow> QzMorvGame::PanelTable() {
  return {
      systemsDesk->Row(),
      {.names = {"Rendszerüzenetek"}, .draw = NoticeHistoryGUI},
  };
}
