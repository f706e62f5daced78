/*
 * Ties the desk to its pages through a table of categories whose pages are plain functions, so
 * that they can be listed and drawn without knowing what they contain.
 */
#pragma once
#include <span>
#include <string_view>

class SettingsDesk;
struct QzSettingsLayout246;

// A page of the settings desk: its tab, and what draws its rows into the layout's body.
struct SettingsPage {
  std::string_view hungarian, english;
  // Needed in input passes as well as repaints, since pages handle presses as they draw.
  void (*draw)(SettingsDesk& desk, const QzSettingsLayout246& at);
};

struct SettingsCategory {
  std::string_view hungarian, english;
  // Doesn't own the pages; the array behind it must outlive the category.
  std::span<const SettingsPage> pages;
};
std::span<const SettingsCategory> SettingsCategories();

// Graphics
void QualityPage(SettingsDesk& desk, const QzSettingsLayout246& at);
void LightPage(SettingsDesk& desk, const QzSettingsLayout246& at);
void PerformancePage(SettingsDesk& desk, const QzSettingsLayout246& at);
// Sound
void MixerPage(SettingsDesk& desk, const QzSettingsLayout246& at);
// Gameplay
void QuestsPage(SettingsDesk& desk, const QzSettingsLayout246& at);
void GuidesPage(SettingsDesk& desk, const QzSettingsLayout246& at);
void AccountPage(SettingsDesk& desk, const QzSettingsLayout246& at);
// Controls
void MotionPage(SettingsDesk& desk, const QzSettingsLayout246& at);
void ButtonsPage(SettingsDesk& desk, const QzSettingsLayout246& at);
// Interface
void ThemesPage(SettingsDesk& desk, const QzSettingsLayout246& at);
void ElementsPage(SettingsDesk& desk, const QzSettingsLayout246& at);
