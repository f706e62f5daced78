/*
 * Builds the social features and passes the game's calls on to them. Poll reads the chat before
 * the windows are polled; ForgetPlayer and ForgetWorld divide what is dropped with the character
 * from what is dropped with the world. Near and Ask serve the actions on other players: the first
 * measures the distance, the second sends a request with the world, the player's number and a hash
 * of the name.
 */
#include "social/social.h"

#include "engine/base/log.h"
#include "engine/device/hash.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/session.h"
#include "social/emotion_journal.h"
#include "social/friend_dialogs.h"
#include "social/friends_button.h"
#include "social/messenger_window.h"
#include "social/party_notices.h"
#include "social/party_panel.h"
#include "social/public_chat.h"
#include "social/whisper_window.h"
#include "ui/overlays.h"
#include "ui/panels.h"

namespace {

constexpr float reach = 1000;  // cm over the ground

// By which the server sees that the name still belongs to the number.
int32_t PeerHash(const Modules& modules, std::string_view name) {
  // The hash covers the Windows-1250 bytes, not the UTF-8 text, so an accented name hashes
  // differently in the two. The cast keeps the 32 bits, and the result may be negative.
  const std::vector<uint8_t> bytes = Encode1250(modules, name);
  return static_cast<int32_t>(Fnv1a32({reinterpret_cast<const char*>(bytes.data()), bytes.size()}));
}

}  // namespace

// Members are built in the order of the header, so publicChat comes before editor and
// transientChat. That holds because PublicChat's constructor just binds the references; using
// either there would reach an object that doesn't exist yet.
Social::Social(QzMorvGame& game)
    : Room(game),
      actions(game),
      chat(game),
      whispers(game, chat),
      friends(game, chat),
      party(game),
      publicChat(std::make_unique<PublicChat>(game, chat, transientChat, editor)),
      editor(game),
      whisperWindow(std::make_unique<WhisperWindow>(game, whispers, chat, editor)),
      messenger(std::make_unique<MessengerWindow>(game, friends, editor)),
      friendDialogs(std::make_unique<FriendDialogs>(game, friends)),
      partyPanel(std::make_unique<PartyPanel>(game, party)),
      partyNotices(std::make_unique<PartyNotices>(game, party)),
      emotions(std::make_unique<EmotionJournal>(game)) {}
Social::~Social() = default;

void Social::Poll() {
  // Whispers and spoken words are brought up to date when the feed reports a successful read, and
  // Newest() is dereferenced under that condition.
  if (chat.ReadChatIndependently()) {
    whispers.TrackWhispers();
    transientChat.Observe(*chat.Newest(), game.GetEngine().clock.Now());
  }
  editor.PollChatEditorV182();
  whisperWindow->Poll();
  messenger->Poll();
  friendDialogs->Poll();
  party.PartyPoll();
}

// Who travels goes on talking.
void Social::ForgetPlayer() {
  // The editor holds callbacks into the drafts, so it is closed before they are emptied.
  editor.CloseChatEditorV182();
  chat.ForgetPlayer();
  whispers.ForgetPlayer();
  whisperWindow->ForgetPlayer();
  transientChat.ForgetPlayer();
  publicChat->ForgetPlayer();
  emotions->ForgetPlayer();
}

// The feed, the public draft and the spoken words are left out here; adding them would lose them
// at each change of world.
void Social::ForgetWorld() {
  whispers.Leave();
  friends.ForgetWorld();
  friendDialogs->ForgetWorld();
  messenger->ForgetWorld();
  party.ForgetWorld();
}

void Social::DrawHud() {
  CommunityHud226(game);
  partyNotices->PartyNotificationsGUI();
  transientChat.ChatOverlay(game.GetEngine().clock.Now());
}

std::vector<PanelRow> Social::Panels() {
  return {whisperWindow->Row(),
          publicChat->Row(),
          messenger->Row(),
          partyPanel->Row(),
          emotions->Row(),
          // What can be done with a player lies on the world, so this one never stays.
          {.names = {"Játékos"}, .draw = DropPanel, .ownWindow = true}};
}

std::vector<OverlayRow> Social::Overlays() {
  std::vector<OverlayRow> rows = friendDialogs->Rows();
  rows.push_back(whisperWindow->List());
  return rows;
}

Rect Social::SpokenWords() const { return transientChat.Bounds(game.GetEngine().clock.Now()); }

Circle Social::ShownCircle() const { return messenger->Shows(); }

bool Social::Near(const QzActorSnapshot& player) const {
  // Before the player's own figure is known nobody counts as near, which keeps trade, duel and
  // friendship disabled.
  if (!game.state || !game.state->main) return false;
  const QzActorSnapshot& own = *game.state->main;
  // Height is left out. A player 600 and 800 away along the two axes is at exactly 1000 and still
  // near.
  return glm::distance(Vec2(own.x, own.y), Vec2(player.x, player.y)) <= reach;
}

bool Social::Ask(std::string_view request, const QzActorSnapshot& player) {
  if (game.offline) return false;
  // Encoding the name can throw. The exception ends here as a log entry and false, so callers
  // handle it like any request that wasn't sent.
  try {
    return game.session->SystemAction(request, {LowBits(game.state->worldEpoch), LowBits(player.id),
                                                PeerHash(game.GetEngine().modules, player.name)});
  } catch (const std::exception& failure) {
    LogWarning("QZ_PEER_NAME_ENCODING_FAILED type=" + KindOf(failure));
    return false;
  }
}
