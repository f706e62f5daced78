#include "ui/phone_layout.h"

#include <algorithm>

namespace {

constexpr int fastest = 1100;  // percent

template <size_t N>
bool Has(const std::string_view (&names)[N], std::string_view name) {
  return std::ranges::find(names, name) != std::end(names);
}

}  // namespace

std::string_view QzMobileOverhaulPolicy::PanelFamily(std::string_view panel) {
  static constexpr std::string_view bag[] = {"Tárgy", "Leltártípus"};
  static constexpr std::string_view character[] = {"Érzelmek", "Képességek", "Képességfejlesztés"};
  return Has(bag, panel) ? "Leltár" : Has(character, panel) ? "Karakter" : panel;
}

bool QzMobileOverhaulPolicy::ToggleCloses(std::string_view open, std::string_view requested) {
  return !open.empty() && PanelFamily(open) == PanelFamily(requested);
}

bool QzMobileOverhaulPolicy::Shortcut(std::string_view element) {
  static constexpr std::string_view elements[] = {"inventory", "settings",      "character",
                                                  "chat",      "whisper",       "mount",
                                                  "statPlus",  "systemsToggle", "skillPlus"};
  return Has(elements, element);
}

bool QzMobileOverhaulPolicy::ShortcutPanel(std::string_view open) {
  static constexpr std::string_view families[] = {
      "",         "Leltár",     "Térkép",      "Hátasok",         "Csevegés",        "Karakter",
      "Üzenetek", "Rendszerek", "Beállítások", "Privát üzenetek", "Rendszerüzenetek"};
  return Has(families, PanelFamily(open));
}

bool QzMobileOverhaulPolicy::MigrateHud(std::string_view element) {
  return !element.empty() && !element.starts_with("quick");
}

float QzMobileOverhaulPolicy::PcMoveRate(int speed) {
  return static_cast<float>(std::clamp(speed, 0, fastest)) / 100;
}

int QzMobileOverhaulPolicy::MeshStep(int detail) { return detail >= 8 ? 4 : detail >= 4 ? 2 : 1; }
