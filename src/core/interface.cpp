// What the drawing kit and its panels need to know of the game.
#include <algorithm>

#include "assets/native_assets.h"
#include "audio/audio.h"
#include "control/control.h"
#include "core/world_load.h"
#include "game/game.h"
#include "game/room.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "platform/platform.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/kit.h"
#include "ui/notices.h"
#include "ui/systems_desk.h"

// Runs at the end of the constructor, when all rooms exist and can be asked for their panels and
// overlays. The answers capture only `this` and look up members when they are called. That is why
// they may name `assets`, which Start creates later; none of those that use it may be called
// before then.
void QzMorvGame::SetUpInterface() {
  KitQuestions& answers = ui->questions;
  answers.Loading = [this] { return worldLoad->Loading(); };
  answers.MessageBox = [this](const Rect& usual) { return hud->MessageBox(usual); };
  answers.SurfaceTouch249 = [this] { return platform->SurfaceTouch249(); };
  answers.KeyboardCovers = [this] { return platform->KeyboardShown(); };
  answers.ContentPicture = [this](const std::string& file, const Rect& part) {
    // A part without area stands for the whole picture. Otherwise SubImage is given edges, not
    // sizes: x 10 and width 20 become 10 and 30, with fractions cut off.
    if (part.width <= 0 || part.height <= 0) return &assets->Texture(file, true);
    return &assets->SubImage(file, int(part.x), int(part.y), int(part.Right()), int(part.Bottom()));
  };
  answers.ContentText = [this](const std::string& path) { return assets->Text(path); };
  answers.PlaySystemSoundV158 = [this](std::string_view path) { audio->PlaySystemSoundV158(path); };
  answers.SessionContext = [this] {
    // Changes with the stage or the world, as from "idle|0" to "playing|3"; without a snapshot the
    // number is 0.
    return std::string(Stage()) + '|' + std::to_string(state ? state->worldEpoch : 0);
  };
  answers.MouseInWorld = [this] { return control->OwnsMouse(); };
  answers.PanelControlsChanged = [this](std::string_view next) { control->PanelControlsChanged(next); };
  answers.AutoPickupSystemButton = [this](const Rect& r) { control->pickup.AutoPickupSystemButton(r); };
  answers.Icon = [this](int64_t item) { return items->Icon(item); };
  answers.Fighting = [this] { return control->Fighting(); };
  answers.HoldsThePlayer = [this] { return std::ranges::any_of(rooms, &Room::HoldsThePlayer); };
  ui->canvas.whenItChanges.push_back([this] { LetGo(); });
  ui->panels.rows = PanelTable();
  for (Room* room : rooms)
    for (OverlayRow& row : room->Overlays()) ui->overlays.Add(std::move(row));
}

// Who draws which panel. One that isn't here is an empty window.
std::vector<PanelRow> QzMorvGame::PanelTable() {
  // These two rows belong to no room and come first; the others follow in the order of `rooms`.
  std::vector<PanelRow> table{systemsDesk->Row(), {.names = {"Rendszerüzenetek"}, .draw = NoticeHistoryGUI}};
  for (Room* room : rooms)
    for (PanelRow& row : room->Panels()) table.push_back(std::move(row));
  return table;
}
