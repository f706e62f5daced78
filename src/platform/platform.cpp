/*
 * Owns the helpers that deal with the phone and passes the game's calls on to them. Poll gives the
 * ones that need it their turn in each frame, and Rest and Resume enclose the time in which the
 * player is away. That state is kept only in MobilePower, where Away reads it.
 */
#include "platform/platform.h"

#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "platform/account_actions.h"
#include "platform/combat_mode.h"
#include "platform/device_screen.h"
#include "platform/diagnostics_page.h"
#include "platform/graphics_probe.h"
#include "platform/layout_editor.h"
#include "platform/mobile_power.h"
#include "platform/offline_world.h"
#include "platform/settings_desk.h"
#include "platform/three_fingers.h"
#include "ui/kit.h"
#include "ui/panels.h"

Platform::Platform(QzMorvGame& game)
    : Room(game),
      power(std::make_unique<MobilePower>(game)),
      settings(std::make_unique<SettingsDesk>(game)),
      account(std::make_unique<AccountActions>(game)),
      combatMode(std::make_unique<CombatMode>(game)),
      screen(std::make_unique<DeviceScreen>(game)),
      offlineWorld(std::make_unique<OfflineWorld>(game)),
      graphicsProbe(std::make_unique<GraphicsProbe>(game)),
      layoutEditor(std::make_unique<LayoutEditor>(game)),
      diagnostics(std::make_unique<DiagnosticsPage>(game)),
      threeFingers(std::make_unique<ThreeFingers>(game)) {}
// Defined here because the header only declares the helpers' classes, and unique_ptr needs them
// complete to delete them.
Platform::~Platform() = default;

void Platform::ConfigureMobileScreen() { screen->ConfigureMobileScreen(); }
void Platform::PollAndroidInsets() { screen->PollAndroidInsets(); }
void Platform::ScreenHasChanged() { screen->ScreenHasChanged(); }
Rect Platform::SurfaceTouch249() const { return screen->SurfaceTouch249(); }
bool Platform::KeyboardShown() const { return screen->KeyboardShown(); }
bool Platform::Away() const { return power->Paused(); }
bool Platform::Unseen() const {
  const Engine& engine = game.GetEngine();
  return Away() || !engine.Focused() || engine.clock.StoodStill();
}
// The page is chosen before the panel opens, since Page246 doesn't open it. The name must match
// deskPanel in settings_desk.cpp.
void Platform::OpenLogout() {
  constexpr int accountPage = 2;
  settings->Page246(SettingsDesk::gameplay, accountPage);
  OpenPanel("Beállítások");
}

Routine Platform::Offline() { return offlineWorld->Offline(); }
void Platform::OfflineUiFixtures() { offlineWorld->OfflineUiFixtures(); }

float Platform::PowerScale() const { return power->CurrentPowerScale(); }

void Platform::ReadPreferences() { power->LoadMobilePower(); }
void Platform::Resume() { power->SetMobilePowerPaused(false); }
std::vector<PanelRow> Platform::Panels() {
  return {settings->Row(), layoutEditor->Row(), diagnostics->Row()};
}
bool Platform::HoldsThePlayer() const { return account->CharacterChangePending(); }

// TickPrefs246 has to run with the desk shut as well: that is how it notices that another panel
// has taken its place and saves what is pending.
void Platform::Poll() {
  const Clock& clock = game.GetEngine().clock;
  if (Unseen()) game.ui->notices.Wait(clock.Now(), clock.Delta());
  power->ApplyMobilePower();
  graphicsProbe->Poll();
  settings->TickPrefs246();
  account->Poll();
  threeFingers->Poll();
}

void Platform::Rest() {
  power->SetMobilePowerPaused(true);
  // This writes only when a setting is still unsaved, so a layout that is being arranged needs the
  // save of its own below.
  settings->LeaveDesk246();
  if (game.hud->Arranging()) game.hud->layout.SaveLayout();  // the phone may end the application
}
