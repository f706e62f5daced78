/*
 * Compares panels by the family that the table of names gives them, sorts HUD elements by name,
 * and turns a speed in percent into a factor. No state is kept between calls.
 */
#include "ui/phone_layout.h"

#include <algorithm>

#include "ui/panel_names.h"

namespace {
constexpr int fastest = 1100;  // percent
}  // namespace

std::string_view QzMobileOverhaulPolicy::PanelFamily(std::string_view panel) {
  const PanelName* known = FindPanelName(panel);
  // A panel without a family is its own: the name passed in comes back.
  return known && !known->family.empty() ? known->family : panel;
}

bool QzMobileOverhaulPolicy::ToggleCloses(std::string_view open, std::string_view requested) {
  // Without the first test, two empty names would count as one family.
  return !open.empty() && PanelFamily(open) == PanelFamily(requested);
}

bool QzMobileOverhaulPolicy::Shortcut(std::string_view element) {
  static constexpr std::string_view elements[] = {"inventory", "settings",      "character",
                                                  "chat",      "whisper",       "mount",
                                                  "statPlus",  "systemsToggle", "skillPlus"};
  return std::ranges::find(elements, element) != std::end(elements);
}

bool QzMobileOverhaulPolicy::ShortcutPanel(std::string_view open) {
  if (open.empty()) return true;
  const PanelName* family = FindPanelName(PanelFamily(open));
  // The family's name needs a row in the table too, else the answer is no.
  return family && family->besideShortcuts;
}

bool QzMobileOverhaulPolicy::MigrateHud(std::string_view element) {
  return !element.empty() && !element.starts_with("quick");
}

float QzMobileOverhaulPolicy::PcMoveRate(int speed) {
  // 150 gives 1.5; 2000 is cut to 1100 and gives 11.
  return static_cast<float>(std::clamp(speed, 0, fastest)) / 100;
}
