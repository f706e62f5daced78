/*
 * Draws the panel shown while updates are looked for, offered or broken off, and carries out its
 * buttons. UpdateRoom248 reads the start-up's state anew at each call: Offered, Interrupted,
 * Required and CanLeave decide titles, texts and buttons alike, so these always agree within one
 * drawing. The texts come before the buttons, so a message set by a press appears at the next
 * drawing. The only thing kept here between calls is entryStatus248.
 */
#include "core/update_room.h"

#include "core/start_up.h"
#include "core/update_check.h"
#include "core/update_module.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "game/game.h"
#include "ui/harbor.h"
#include "ui/ui.h"

namespace {
constexpr const char* downloadPage = "https://halvanor.example/download";  // unless the settings name another

std::string_view BackToSignIn(bool english) { return LL("Vissza a belépéshez", "Back to sign-in", english); }

}  // namespace

void UpdateRoom::UpdateRoom248(const Rect& safe, bool english) {
  Rect panel = QzHarbor248::Recovery(safe);
  HarborPanel248(panel, true);
  DrawTexts(panel, english);
  if (Offered() || Interrupted()) return DrawButtons(panel, english);
  // While the check runs there is one button at most, and it isn't even drawn until the check
  // takes long.
  if (game.updateCheck->TakesLong() &&
      HarborButton248(QzHarbor248::Secondary(panel, 0, false), BackToSignIn(english)))
    GoBack();
}

void UpdateRoom::GoBack() {
  // Takes the same ways out as the drawn buttons, under the same conditions. Where no such button
  // is drawn, going back does nothing.
  if (Offered() || Interrupted()) {
    if (CanLeave()) PressLeave();
  } else if (game.updateCheck->TakesLong()) {
    game.updateCheck->Return();
  }
}

bool UpdateRoom::Offered() const { return QzHarbor248::Offered(game.startUp->bootState); }

bool UpdateRoom::Interrupted() const {
  return game.startUp->bootState == "error" || game.startUp->bootState == "cancelled";
}

bool UpdateRoom::Required() const {
  return game.startUp->require248 || game.startUp->bootState == "program-required";
}

// laterAllowed248 is enough by itself, whatever Required says. Without it, only a failed start on
// the review screen that needs no update may be left.
bool UpdateRoom::CanLeave() const {
  return game.startUp->laterAllowed248 || (game.updateCheck->reviewScreen248 && Interrupted() && !Required());
}

void UpdateRoom::DrawTexts(const Rect& panel, bool english) {
  // Measures y from the panel's top and keeps 24 free on both sides: a panel 400 wide gives rows
  // 352 wide.
  auto row = [&](float y, float height) { return Rect{panel.x + 24, panel.y + y, panel.width - 48, height}; };
  HarborText248(row(14, 28), LL("HALVANOR   /   FRISSÍTÉSEK", "HALVANOR   /   UPDATES", english), 15, sand248,
                true);
  HarborText248(row(48, 52), Title(english), 28, pearl248, true, Anchor::MiddleLeft, true);
  HarborText248(row(104, 86), Detail(english), 19, hint248, false, Anchor::UpperLeft, true);
  HarborText248(row(195, 33), Status(english), 15, sand248, false, Anchor::MiddleLeft, true);
}

std::string_view UpdateRoom::Title(bool english) const {
  // Failure is asked first, so it wins over the other titles; Detail and Status keep the same
  // order.
  if (Interrupted()) return LL("A frissítés megakadt", "Update interrupted", english);
  if (!Offered()) return LL("Frissítés keresése…", "Checking for updates…", english);
  return Required() ? LL("A játékhoz frissítés szükséges", "Update needed to play", english)
                    : LL("Új verzió érhető el", "A new version is available", english);
}

std::string_view UpdateRoom::Detail(bool english) const {
  const StartUp& boot = *game.startUp;
  // This one error is explained even when the state doesn't count as interrupted.
  if (Interrupted() || boot.bootError == "UPDATE_SOURCE_SETTINGS")
    return QzHarbor248::Problem(boot.bootError, english);
  if (!Offered()) return LL("A telepített játékod megmarad.", "Your installed game is kept.", english);
  // The same flag picks the label of the main button in DrawButtons, so the text and the button
  // speak of the same step.
  if (boot.sourceCanInstall237)
    return LL(
        "Csak a telepített verziódhoz tartozó javítást töltjük le. A játékadataid és a beállításaid "
        "megmaradnak.",
        "Only the matching patch is downloaded. Your game data and preferences stay on this device.",
        english);
  return LL(
      "Programfrissítéshez az Android jóváhagyást kérhet. Engedélyezd ezt a forrást, majd térj vissza. A "
      "játékadatok frissítéséhez nem kell ilyen engedély.",
      "Android needs your approval for this app to install a program update. Allow this source, then come "
      "back. Game data updates do not need this permission.",
      english);
}

std::string_view UpdateRoom::Status(bool english) const {
  // A message left by a press hides the usual status until another press clears it. The result may
  // point into entryStatus248 or bootError, so it must be used before either changes.
  if (!entryStatus248.empty()) return entryStatus248;
  if (Interrupted()) return game.startUp->bootError;
  if (!Offered()) return {};
  return Required() ? LL("A szerverhez szükséges", "Required for this server", english)
                    : LL("Választható · most is játszhatsz", "Optional · you can play now", english);
}

void UpdateRoom::DrawButtons(const Rect& panel, bool english) {
  const StartUp& boot = *game.startUp;
  const bool canLeave = CanLeave();

  // With this error there is no main button at all; the other two don't depend on it.
  if (boot.bootError != "BOOT_ASSETS") {
    std::string_view label = !Offered() ? LL("Újrapróbálom", "Try again", english)
                             : boot.sourceCanInstall237
                                 ? LL("Javítás letöltése", "Download the patch", english)
                                 : LL("Android-beállítás megnyitása", "Open Android settings", english);
    if (HarborButton248(QzHarbor248::Primary(panel), label, true, true)) PressPrimary(english);
  }
  std::string_view leave = Offered() || boot.laterAllowed248
                               ? LL("Most játszom", "Play this version", english)
                               : BackToSignIn(english);
  if (canLeave && HarborButton248(QzHarbor248::Secondary(panel, 0, true), leave)) PressLeave();
  // Takes the second place beside the leave button, or the first when that one is missing.
  if (HarborButton248(QzHarbor248::Secondary(panel, canLeave ? 1 : 0, canLeave),
                      LL("Hivatalos letöltés", "Official download page", english))) {
    entryStatus248.clear();
    Engine& engine = game.GetEngine();
    engine.device.OpenBrowser(engine.preferences.GetText("QzDownloadPage", downloadPage));
  }
}

void UpdateRoom::PressPrimary(bool english) {
  entryStatus248.clear();
  if (!Offered()) {
    // The start is tried again only if the native side took the press.
    if (game.updates->NativeButton248("retry248")) game.startUp->TryAgain();
  } else if (!game.updates->NativeButton248("choose248")) {
    entryStatus248 = LL("Egy pillanat múlva próbáld újra.", "Please try again in a moment.", english);
  }
}

void UpdateRoom::PressLeave() {
  entryStatus248.clear();
  // Without laterAllowed248 this is the way back to sign-in. With it, the start runs again once
  // the native side has taken "later248", so that it can go on with the present version.
  if (!game.startUp->laterAllowed248)
    game.updateCheck->Return();
  else if (game.updates->NativeButton248("later248"))
    game.startUp->TryAgain();
}
