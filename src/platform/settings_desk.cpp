/*
 * Runs the settings panel: it keeps the open page and the question being asked, and decides when
 * changes are saved. A drawing pass goes from the frame inwards and stops once a press has led
 * elsewhere. Level marks a change, which TickPrefs246 saves after a short calm; leaving the desk
 * saves it at once, and Choose doesn't wait at all.
 */
#include "platform/settings_desk.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "game/room.h"
#include "hud/hud.h"
#include "platform/settings_layout.h"
#include "platform/settings_pages.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view deskPanel = "Beállítások";
constexpr double savePause = 0.45;     // s
constexpr float leastChange = 0.001f;  // of a level

}  // namespace

PanelRow SettingsDesk::Row() {
  return {.names = {deskPanel},
          .draw = [this] { SettingsDesk246(); },
          .ownWindow = true,
          .coversScreen = true,
          .bounds = [] { return QzSettingsLayout246(SafeCanvas()).Frame; },
          .left =
              [this] {
                LeaveDesk246();
                // The context names category and page, such as 0/2 for the third page of the
                // graphics.
                return true;
              },
          .back = [this] { return BackDesk246(); },
          .context = [this] { return std::to_string(optionTab) + '/' + std::to_string(PageNow()); }};
}

void SettingsDesk::SettingsDesk246() {
  const QzSettingsLayout246 at(SafeCanvas());
  const bool reviews = settingsReview246 != Review246::None;
  DrawFrame(at);
  if (Choice246(at.Close, reviews ? LL("Mégse", "Cancel") : LL("Vissza", "Back"))) {
    TryCloseJourneyPanel();
    return;
  }
  // True means that optionTab or the page has just changed, so the rest waits for the next pass.
  if (DrawRail(at)) return;
  if (reviews) return DrawReview(at);
  if (DrawTabs(at)) return;
  SettingsCategories()[size_t(optionTab)].pages[size_t(PageNow())].draw(*this, at);
  DrawFooter(at);
}

// ---- Where the player is

void SettingsDesk::Page246(int category, int page) {
  // Comes first, so that a change on the old page is saved and its open question dropped.
  LeaveDesk246();
  optionTab = category >= 0 && category < int(SettingsCategories().size()) ? category : int{graphics};
  // Stored as given; PageNow brings it into range when it is read.
  settingsPages246[size_t(optionTab)] = page;
  ResetPanelGesture();
}

int SettingsDesk::PageNow() const {
  const auto pages = SettingsCategories()[size_t(optionTab)].pages;
  // A stored 5 among three pages gives 2. Each category needs at least one page, or the upper
  // bound would fall below the lower.
  return std::clamp(settingsPages246[size_t(optionTab)], 0, int(pages.size()) - 1);
}

bool SettingsDesk::BackDesk246() {
  // Read before LeaveDesk246 clears it.
  const bool reviewed = settingsReview246 != Review246::None;
  LeaveDesk246();
  return reviewed;
}

void SettingsDesk::LeaveDesk246() {
  settingsReview246 = Review246::None;
  Flush246();
}

// ---- Keeping what is set

void SettingsDesk::Level(const Rect& rect, std::string_view name, const PlayerSetting<float>& setting,
                         float step, Room& user, std::string (*shown)(float)) {
  Preferences& preferences = game.GetEngine().preferences;
  const float old = setting.Read(preferences);
  const float next = Level246(rect, name, shown(old), old, {setting.least, setting.most, step});
  // Without this, a level left alone would be marked as changed in each pass and the saving put
  // off again and again.
  if (std::abs(next - old) < leastChange) return;
  preferences.SetFloat(setting.key, next);
  user.ReadPreferences();
  Mark246();
}

void SettingsDesk::Choose(const PlayerSetting<int>& setting, int value, Room& user) {
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(setting.key, value);
  preferences.Save();
  user.ReadPreferences();
}

void SettingsDesk::Mark246() { prefsAt246 = game.GetEngine().clock.RealTime(); }

void SettingsDesk::Flush246() {
  // The exchange clears the mark, so a second call saves nothing.
  if (std::exchange(prefsAt246, std::nullopt)) game.hud->layout.SaveLayout();  // and all else that was set
}

void SettingsDesk::TickPrefs246() {
  if (game.panel != deskPanel)
    LeaveDesk246();
  else if (prefsAt246 && game.GetEngine().clock.RealTime() - *prefsAt246 > savePause)
    Flush246();
}
