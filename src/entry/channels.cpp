/*
 * Keeps the player's channel and what the last probe learned of each. Poll drives the cycle
 * without holding up the frame: it collects a finished probe, then starts the next one when the
 * stage and the pause allow. Select stores the choice in the preferences, from which Poll reads it
 * again before each probe; Prepare hands it to the session.
 */
#include "entry/channels.h"

#include <algorithm>

#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "entry/channel_probe.h"
#include "game/game.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "ui/ui.h"

namespace {

constexpr const char* chosenKey = "Qz.Login.Channel";
constexpr const char* gameServer = "game.halvanor.example";  // unless the settings name another
constexpr double probePause = 30;                            // s

}  // namespace

Channels::Channels(QzMorvGame& game) : game(game) {}
// Here ChannelProbe is complete, which the unique_ptr needs to delete it.
Channels::~Channels() = default;

void Channels::Select(int channel) {
  selectedChannel239 = channel;
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(chosenKey, channel);
  preferences.Save();
  // Only a channel known to be silent gets the warning; Unknown doesn't.
  SetMessage(StatusOf(channel) == Status::Silent
                 ? LL("Ez a csatorna most nem válaszol. Válassz másikat, vagy futtass kapcsolatpróbát.",
                      "This channel is not responding. Select another or test your connection.")
                 : "");  // what was said of another one
}

bool Channels::Prepare() const { return game.session->SelectLoginChannel239(selectedChannel239); }

// The statuses of the last probe stay until the next one knows all.
void Channels::Poll() {
  // Done comes first because Answers would block until the slowest channel ends.
  if (channelProbe239 && channelProbe239->Done()) {
    std::ranges::transform(channelProbe239->Answers(), channelStatus239.begin(),
                           [](bool answers) { return answers ? Status::Answers : Status::Silent; });
    // Its futures are used up, and a new probe starts only when there is none.
    channelProbe239.reset();
  }
  const double now = game.GetEngine().clock.Now();
  if (channelProbe239 || !QzSnapshotPolicy::SignsIn(game.Stage()) || now < nextChannelProbe239) return;
  // The pause runs from start to start, so a probe that takes longer is followed at once.
  nextChannelProbe239 = now + probePause;
  const Preferences& preferences = game.GetEngine().preferences;
  // A stored number outside 1 to 5 would index past the statuses in StatusOf.
  selectedChannel239 = std::clamp(preferences.GetInt(chosenKey, selectedChannel239), 1, QzChannels239::count);
  channelProbe239 = std::make_unique<ChannelProbe>(preferences.GetText("QzGameServer", gameServer));
}
