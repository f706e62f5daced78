/*
 * Draws what the player sees before the world appears. PcBootstrapDisplayV139 serves the start and
 * its updates: it paints the backdrop, sets up the canvas and lets DrawPanel choose a box by the
 * boot state. PcEntryLoadingV139 serves the way into the world, with a blocked arrival, a failure
 * or a plain loading line over the same backdrop. The two share the artwork, which is loaded at
 * the first drawing. The boot boxes get the language as an argument, while the entry screens ask
 * for the current one.
 */
#include "core/boot_display.h"

#include "core/start_up.h"
#include "core/update_check.h"
#include "core/update_presentation.h"
#include "core/update_progress.h"
#include "core/update_room.h"
#include "core/world_load.h"
#include "engine/device/preferences.h"
#include "engine/device/resources.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "game/game.h"
#include "quests/blocked_arrival.h"
#include "quests/quests.h"
#include "ui/canvas.h"
#include "ui/display_language.h"
#include "ui/harbor.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr LinearColor backdrop{0.012f, 0.018f, 0.025f, 1}, boxColor{0.027f, 0.047f, 0.069f, 0.985f},
    failureColor{0.015f, 0.025f, 0.033f, 0.9f};

void DrawText(const Rect& rect, std::string_view text, float size, const Color& color = {},
              bool bold = false) {
  Style style = gui::Skin().label;
  style.size = size;
  style.bold = bold;
  style.anchor = Anchor::MiddleCenter;
  style.wrap = true;
  style.SetText(color);
  gui::Label(rect, text, style);
}

// As wide as the pages of the entry screens, in the middle of the safe area.
Rect MessageBox(const Rect& safe, float height) {
  // A safe area 800 wide gives a box of 772, with 14 free on either side; from 870 on it stays at
  // 842.
  float width = std::min(safe.width - 28, 842.0f);
  Rect box{safe.Center().x - width / 2, safe.Center().y - height / 2, width, height};
  gui::Fill(box, boxColor);
  return box;
}

void DrawContentComplete(const Rect& safe, bool english) {
  Rect box = MessageBox(safe, 170);
  gui::Fill({box.x + 10, box.y, box.width - 20, 2}, {0.85f, 0.7f, 0.43f, 1});
  DrawText({box.x + 16, box.y + 14, box.width - 32, 50},
           LL("A frissítés elkészült · a játék újraindul", "Update applied · restarting the game", english),
           27);
  DrawText({box.x + 22, box.y + 65, box.width - 44, 87},
           LL("A játék az új fájlokkal indul. Ha nem indulna el, nyisd meg újra a Halvanort.",
              "Starting with the updated files. If it doesn’t start, reopen Halvanor.", english),
           19);
}

void DrawContentOutOfRange(const Rect& safe, bool english) {
  Rect box = MessageBox(safe, 165);
  DrawText(
      {box.x + 22, box.y + 32, box.width - 44, 108},
      LL("Ez a programverzió jelenleg nem támogatott. A részletekhez nyisd meg újra a Halvanort. A "
         "játékadataid megmaradtak.",
         "This engine is outside the supported range. Reopen Halvanor for details. Your game data is safe.",
         english),
      24);
}

void DrawMinimalLoadingV167(const Rect& safe, bool english) {
  Rect line{safe.Center().x - 180, safe.Bottom() - 82, 360, 44};
  std::string_view text = LL("Betöltés...", "Loading...", english);
  // The same text in black, shifted by 1 and 2 units, must be drawn first to lie as a shadow under
  // the light one, which keeps it readable on the picture.
  DrawText({line.x + 1, line.y + 2, line.width, line.height}, text, 25, {0, 0, 0, 0.92f});
  DrawText(line, text, 25, {0.94f, 0.90f, 0.79f, 1});
}

}  // namespace

void BootDisplay::PcBootstrapDisplayV139() {
  DrawLoadingBackdropV139(true);
  // The backdrop sets its canvas under a Keep of its own, so this one is set up again for the
  // panel.
  gui::Keep keep;
  QzCanvasLayout::Frame canvas = CurrentUICanvas();
  gui::SetCanvas(canvas.Matrix());
  // The game reads its language only once the content is ready.
  bool english = game.GetEngine().preferences.GetText("QzLoginLanguage", "hu") == "en";
  DrawPanel(QzAndroidCanvas::Safe(canvas), english);
}

void BootDisplay::DrawLoadingBackdropV139(bool boot) {
  // The flag is set before the result is known, so a picture that fails to load isn't tried again
  // in each frame.
  if (!std::exchange(bootArtworkAttempted, true))
    bootArtwork = LoadResourcePicture(game.GetEngine(), "QzEntryLoading");
  Texture* picture = bootArtwork.get();
  // Only the entry screens fall back to this image; at boot a missing artwork leaves the plain
  // colour. The fallback isn't stored, so it is asked for again at each drawing.
  if (!picture && !boot) picture = EntryImage("loading");

  gui::Keep keep;
  QzCanvasLayout::Frame canvas = CurrentUICanvas();
  gui::SetCanvas(canvas.Matrix());
  Rect full = QzAndroidCanvas::Full(canvas);
  // The fill comes before the test for a picture, so the screen is covered even when there is
  // none.
  gui::Fill(full, backdrop);
  if (!picture) return;
  gui::PicturePart(full, picture,
                   QzEntryPresentationV139::CoverUv(picture->Width(), picture->Height(), full));
}

void BootDisplay::PcEntryLoadingV139() {
  DrawLoadingBackdropV139(false);
  // The order matters: a blocked arrival has its own screen and hides a failed load, and the
  // loading line shows only when neither applies.
  if (game.quests->arrival->Shows())
    game.quests->arrival->Draw();
  else if (game.worldLoad->Failed())
    DrawEntryFailure();
  else
    DrawMinimalLoadingV167(SafeCanvas(), InEnglish());
}

void BootDisplay::DrawEntryFailure() {
  // With the map ready, what failed must be the character's model. Otherwise the map's own failure
  // text is shown if it has one, and the general sentence stays if not.
  const bool mapReady = game.map && game.map->Ready;
  std::string detail(LL("A betöltés megszakadt.", "Loading stopped."));
  if (mapReady)
    detail =
        LL("A karakter kezdeti modellje még nem jeleníthető meg. A pályát nem nyitottuk meg hiányos képpel.",
           "The initial character model could not be displayed. An incomplete world was not revealed.");
  else if (game.map && game.map->Failure)
    detail = ServerText(*game.map->Failure);

  const Rect safe = SafeCanvas();
  const Rect box = QzEntryPresentationV139::LoadingStatusV140(FullCanvas(), safe, 280, 110, 760);
  gui::Fill(box, failureColor);
  GoldRule(box.x + 18, box.y + 1, box.width - 36);
  DrawText({box.x + 16, box.y + 10, box.width - 32, 36},
           LL("A betöltés nem fejezhető be", "Loading could not be completed"), 23, {}, true);
  DrawText({box.x + 16, box.y + 49, box.width - 32, 56}, detail, 15);
  DrawPcLogoV139();
  // The button is drawn and asked in one call; pressing it leaves the login session, which is the
  // way out offered here.
  if (EntryButton({safe.Right() - 274, safe.Bottom() - 69, 250, 46}, LL("Vissza", "Back")))
    game.LeaveLoginSession();
}

void BootDisplay::DrawPanel(const Rect& safe, bool english) {
  const StartUp& boot = *game.startUp;
  const std::string& state = boot.bootState;
  // The prefix takes in each state that begins with "install", whatever follows it.
  bool installs = state == "apk-ready" || state.starts_with("install") || state == "waiting-approval" ||
                  state == "restarting";
  // A check for updates normally runs behind the loading line; it gets the update room only when
  // the review screen is on.
  bool asked = game.updateCheck->reviewScreen248 && state == "checking";
  // The first match wins, so the states that need the player's answer or report an end come before
  // the progress display. A visible state alone isn't enough for that one: without a transfer or
  // an installation there is no progress to show, and the loading line remains.
  if (QzHarbor248::Offered(state) || state == "error" || state == "cancelled" || asked)
    game.updateRoom->UpdateRoom248(safe, english);
  else if (state == "content-range")
    DrawContentOutOfRange(safe, english);
  else if (state == "content-complete")
    DrawContentComplete(safe, english);
  else if (QzUpdatePresentation201::Visible(state) && (boot.bootTransfer223 || installs))
    game.updateProgress->DrawUpdater201(safe, english);
  else
    DrawMinimalLoadingV167(safe, english);
}
