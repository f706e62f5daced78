/*
 * Shows the pages of the settings by turning to them on the settings desk, without pressing
 * buttons, and ends with the panel for error reports.
 */
#include "gallery/moments.h"
#include "game/game.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "ui/panels.h"

namespace {

using Desk = SettingsDesk;

// Category and page are template arguments because Moment::set is a plain function pointer and
// can't carry them. The page is set before the panel opens, and a panel that is already open is
// kept.
template <int category, int page>
void Open(QzMorvGame& game) {
  game.platform->settings->Page246(category, page);
  if (game.panel.empty()) OpenPanel("Beállítások");
}

const Moment moments[] = {
    {"settings-quality", Open<Desk::graphics, 0>},
    {"settings-light", Open<Desk::graphics, 1>},
    {"settings-performance", Open<Desk::graphics, 2>},
    {"settings-sound", Open<Desk::sound, 0>},
    {"settings-quests", Open<Desk::gameplay, 0>},
    {"settings-account", Open<Desk::gameplay, 2>},
    {"settings-motion", Open<Desk::controls, 0>},
    {"settings-buttons", Open<Desk::controls, 1>},
    {"settings-review", [](QzMorvGame& game) { game.platform->settings->Ask(Review246::Reset); }},
    {"settings-themes", Open<Desk::interface, 0>},
    {"settings-elements", Open<Desk::interface, 1>},
    {"settings-diagnostics", [](QzMorvGame&) { OpenPanel("Mobilos hibajelentés"); }, 0.5},
};

}  // namespace

std::span<const Moment> SettingsMoments() { return moments; }
