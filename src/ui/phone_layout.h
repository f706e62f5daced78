#pragma once
#include <string_view>

// Rules that the phone's layout adds to that of larger screens.
struct QzMobileOverhaulPolicy {
  static std::string_view PanelFamily(std::string_view panel);  // panels that one button opens and closes
  static bool ToggleCloses(std::string_view open, std::string_view requested);
  static bool Shortcut(std::string_view element);    // of the HUD: it opens a panel
  static bool ShortcutPanel(std::string_view open);  // the shortcuts stay in use over it
  static bool MigrateHud(std::string_view element);  // its place is taken over from a layout of the old form
  static float PcMoveRate(int speed);                // from the server's percent
};
