#pragma once
#include <memory>

#include "engine/base/math.h"
#include "engine/scene/routine.h"
#include "game/room.h"
#include "platform/launch_flags.h"

class AccountActions;
class CombatMode;
class DeviceScreen;
class DiagnosticsPage;
class GraphicsProbe;
class LayoutEditor;
class MobilePower;
class OfflineWorld;
class SettingsDesk;
class ThreeFingers;

// What the client asks of the phone around it.
class Platform : public Room {
 public:
  explicit Platform(QzMorvGame& game);
  ~Platform() override;

  void ConfigureMobileScreen();  // full screen; again whenever the phone may have changed it
  void PollAndroidInsets();      // every frame
  void ScreenHasChanged();       // it is looked at again in the next frame
  Rect SurfaceTouch249() const;  // where touches reach the game, in pixels from the bottom left
  bool KeyboardShown() const;    // the phone's own, by what the phone says
  bool Away() const;             // the player has left the application for a while
  bool Unseen() const;           // since the last frame nobody could look at the screen
  void OpenLogout();             // the page of the settings where one logs out
  float PowerScale() const;  // how richly the world may be drawn, by the phone's heat and battery; 1: fully

  Routine Offline();         // into the world without a server
  void OfflineUiFixtures();  // once that is loaded

  void ReadPreferences() override;
  void Poll() override;
  void Rest() override;
  void Resume() override;
  std::vector<PanelRow> Panels() override;
  bool HoldsThePlayer() const override;

  LaunchFlags launch;
  const std::unique_ptr<MobilePower> power;      // platform/mobile_power.h
  const std::unique_ptr<SettingsDesk> settings;  // platform/settings_desk.h
  const std::unique_ptr<AccountActions> account;
  const std::unique_ptr<CombatMode> combatMode;

 private:
  std::unique_ptr<DeviceScreen> screen;
  std::unique_ptr<OfflineWorld> offlineWorld;
  std::unique_ptr<GraphicsProbe> graphicsProbe;
  std::unique_ptr<LayoutEditor> layoutEditor;
  std::unique_ptr<DiagnosticsPage> diagnostics;
  std::unique_ptr<ThreeFingers> threeFingers;
};
