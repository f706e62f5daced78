#include "platform/platform.h"

#include "platform/device_screen.h"
#include "platform/graphics_probe.h"
#include "platform/mobile_power.h"
#include "platform/offline_world.h"
#include "platform/settings_desk.h"
#include "ui/panels.h"

Platform::Platform(QzMorvGame& game)
    : Room(game),
      power(std::make_unique<MobilePower>(game)),
      settings(std::make_unique<SettingsDesk>(game)),
      screen(std::make_unique<DeviceScreen>(game)),
      offlineWorld(std::make_unique<OfflineWorld>(game)),
      graphicsProbe(std::make_unique<GraphicsProbe>(game)) {}
Platform::~Platform() = default;

void Platform::ConfigureMobileScreen() { screen->ConfigureMobileScreen(); }
void Platform::PollAndroidInsets() { screen->PollAndroidInsets(); }
void Platform::ScreenHasChanged() { screen->ScreenHasChanged(); }
Rect Platform::SurfaceTouch249() const { return screen->SurfaceTouch249(); }
bool Platform::KeyboardShown() const { return screen->KeyboardShown(); }
Routine Platform::Offline() { return offlineWorld->Offline(); }
void Platform::OfflineUiFixtures() { offlineWorld->OfflineUiFixtures(); }

void Platform::ReadPreferences() { power->LoadMobilePower(); }
void Platform::Resume() { power->SetMobilePowerPaused(false); }
std::vector<PanelRow> Platform::Panels() { return {settings->Row()}; }

void Platform::Poll() {
  power->ApplyMobilePower();
  graphicsProbe->Poll();
  settings->TickPrefs246();
}

void Platform::Rest() {
  power->SetMobilePowerPaused(true);
  settings->LeaveDesk246();
}
