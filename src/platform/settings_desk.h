#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "game/settings.h"
#include "platform/settings_widgets.h"
#include "ui/panels.h"

class QzMorvGame;
class Room;
struct QzSettingsLayout246;
struct SettingsPage;

std::string_view GradeName246(int grade);  // of the graphics, 0..4

// What is only done once the player has confirmed it.
enum class Review246 { None, Left, Right, Reset, Character, Logout };

// All that players can set, on the pages of settings_pages.h. It opens where it was left. What is set counts
// at once, and is saved a moment later.
class SettingsDesk {
 public:
  enum Category { graphics, sound, gameplay, controls, interface };

  explicit SettingsDesk(QzMorvGame& game) : game(game) {}

  PanelRow Row();
  void Page246(int category, int page);  // it doesn't open the panel
  void TickPrefs246();                   // each frame
  void LeaveDesk246();

  // For its pages
  void Mark246();  // something was set, and has to be saved
  void Ask(Review246 about) { settingsReview246 = about; }
  void Level(const Rect& rect, std::string_view name, const PlayerSetting<float>& setting, float step,
             Room& user, std::string (*shown)(float) = Pc246);
  void Choose(const PlayerSetting<int>& setting, int value, Room& user);  // saved at once

  QzMorvGame& game;

 private:
  void SettingsDesk246();
  bool BackDesk246();  // false: no review was open
  void Flush246();

  // Each is true when it led to another page.
  bool DrawRail(const QzSettingsLayout246& at);
  bool Profile246(const QzSettingsLayout246& at);
  bool DrawTabs(const QzSettingsLayout246& at);

  void DrawFrame(const QzSettingsLayout246& at) const;
  void DrawReview(const QzSettingsLayout246& at);
  void DrawFooter(const QzSettingsLayout246& at) const;
  int PageNow() const;

  int optionTab = graphics;
  std::array<int, 5> settingsPages246{};  // by category
  Review246 settingsReview246 = Review246::None;
  std::optional<double> prefsAt246;  // s; when something was set that isn't saved yet
};
