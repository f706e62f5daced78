/*
 * Holds the state of private conversations: the open peer, the drafts, the inbox and the point up
 * to which each was closed. TrackWhispers takes in the newest chat document and announces
 * arrivals, while SendWhisperMessage and WhisperTeleportV166 check, encode and pass on what the
 * player wants to send. Both refuse with a message on the screen and change nothing then, so the
 * player can try again.
 */
#include "social/whispers.h"

#include <algorithm>

#include "engine/engine.h"
#include "game/game.h"
#include "session/chat_document.h"
#include "session/world_document.h"
#include "social/chat_feed.h"
#include "social/social_ui.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {
constexpr double teleportPause = 2;  // s
constexpr int talk = 0;              // the channel that takes commands
}  // namespace

bool Whispers::WhisperPanelOpen() const { return game.ui->panels.Shows(panel); }

std::string_view Whispers::OwnName() const {
  // The view points into the game's state and must not be kept beyond it. It is empty while there
  // is no player.
  return game.state && game.state->main ? std::string_view(game.state->main->name) : std::string_view();
}

// ---- With whom

void Whispers::Talk(std::string_view name) {
  SelectWhisperPeer(name);
  OpenPanel(panel);
}

void Whispers::SelectNewest() {
  // An unread conversation comes first, then the first in the inbox. With neither, the name stays
  // empty and so does the peer.
  std::string name = whisperInbox.FirstUnread();
  const std::vector<std::string> peers = whisperInbox.Peers();
  if (name.empty() && !peers.empty()) name = peers.front();
  SelectWhisperPeer(name);
}

void Whispers::SelectWhisperPeer(std::string_view name) {
  peer = name;
  whisperRecipientV166.clear();
  whisperThreadsV166 = false;
  // The peer is set even if the name is refused, which is how an empty one starts a new
  // conversation. It just gets no entry in the inbox.
  if (!QzSocialUiV166::Peer(peer)) return;
  whisperInbox.Ensure(peer);
  whisperInbox.Read(peer);
}

void Whispers::AcceptWhisperRecipientV166() {
  const std::string name(Trim(whisperRecipientV166));
  const auto encoded = feed.Encoded(name);
  // Peer counts UTF-16 units, while the limit here is in encoded bytes, so a name can pass the one
  // and fail the other. A refused name stays in the field for correction.
  if (!QzSocialUiV166::Peer(name) || !encoded || encoded->size() > longestName)
    return SetMessage(LL("Adj meg egy érvényes játékosnevet (legfeljebb 24 bájt).",
                         "Enter a valid player name (at most 24 bytes)."));
  SelectWhisperPeer(name);
}

void Whispers::CloseConversation() {
  // With serials 3, 8 and 12 for this peer, 12 is remembered, and WhisperRows shows it again from
  // 13 on. Without a document it is 0, which hides no positive serial.
  int64_t last = 0;
  if (feed.Newest())
    for (const QzWhisper& whisper : feed.Newest()->whispers)
      if (SameIgnoringCase(whisper.peer, peer)) last = std::max<int64_t>(last, whisper.serial);
  whisperClosedAfterV166.Remember(peer, last);
  whisperDrafts.Forget(peer);
  whisperInbox.Close(peer);
  // Last, because the calls above need the name.
  peer.clear();
}

int64_t Whispers::ClosedAfter() const {
  const int64_t* closed = whisperClosedAfterV166.Find(peer);
  return closed ? *closed : 0;
}

// ---- What is said

void Whispers::TrackWhispers() {
  const auto& chat = feed.Newest();
  if (!chat) return;
  const bool anew = std::exchange(session, chat->sessionId) != chat->sessionId;
  // Serials remembered in one session say nothing about those of another and could hide new
  // messages.
  if (anew) whisperClosedAfterV166.Clear();
  // The peer is passed on just while the panel shows it; with the panel closed, no conversation
  // counts as being read.
  if (whisperInbox.Observe(*chat, WhisperPanelOpen() ? peer : ""))
    SetMessage(
        Phrase(LL("Privát üzenet érkezett: {}", "Private message from: {}"), whisperInbox.LastIncoming()),
        true);
  if (!anew) return;
  // After a change of session the open conversation and those with a draft are entered again, so
  // that they can still be chosen from the list.
  if (!peer.empty()) whisperInbox.Ensure(peer);
  for (const auto& [name, draft] : whisperDrafts) whisperInbox.Ensure(name);
}

void Whispers::ForgetPlayer() {
  whisperInbox.Reset();
  peer.clear();
  whisperRecipientV166.clear();
  whisperThreadsV166 = false;
  whisperDrafts.Clear();
  whisperClosedAfterV166.Clear();
}

std::string_view Whispers::Draft() const {
  const std::string* draft = whisperDrafts.Find(peer);
  return draft ? std::string_view(*draft) : std::string_view();
}

void Whispers::Write(const std::string& name, std::string text) {
  // An empty text removes the entry, so TrackWhispers doesn't list a conversation for a draft that
  // was wiped.
  text.empty() ? whisperDrafts.Forget(name) : whisperDrafts.Remember(name, std::move(text));
}

bool Whispers::SendWhisperMessage() {
  const auto refuse = [](std::string_view why) {
    SetMessage(why);
    return false;
  };
  if (!QzSocialUiV166::Peer(peer) || SameIgnoringCase(peer, OwnName()) || IsBlank(Draft()))
    return refuse(
        LL("Válassz másik játékost, és írj üzenetet.", "Choose another player and enter a message."));
  // Both are encoded before anything is sent, because the limits below are in bytes of that
  // encoding.
  const auto receiver = feed.Encoded(peer), message = feed.Encoded(Draft());
  if (!receiver || !message)
    return refuse(LL("Nem támogatott karakter. Használd a PC-s emojiválasztót; a szöveget megőriztük.",
                     "Unsupported character. Use the PC emoji picker; your draft has been kept."));
  if (receiver->size() > longestName || message->size() > longestMessage)
    return refuse(LL("Az üzenet legfeljebb 240 bájtos lehet. A szöveget megőriztük.",
                     "Messages can contain at most 240 bytes. Your draft has been kept."));
  if (game.offline || !feed.Whisper(*receiver, *message))
    return refuse(LL("Az üzenet nem lett elküldve. A szöveget megőriztük.",
                     "Message was not sent. Your text has been kept."));
  // The draft goes only after the feed has accepted the message; each refusal above returns before
  // this.
  whisperDrafts.Forget(peer);
  return true;
}

// ---- Being brought there

bool Whispers::CanTeleport() const {
  // After a request at 100 s the next is possible from 102 s on.
  return !game.offline && QzSocialUiV166::TeleportPeer(peer, OwnName()) &&
         game.GetEngine().clock.Now() >= whisperTeleportAtV166 + teleportPause;
}

void Whispers::WhisperTeleportV166() {
  // Checked here as well, so the pause and the rules for the name hold for whoever calls this.
  if (!CanTeleport()) return;
  const auto command = feed.Encoded("/teleport " + peer);
  if (!command)
    return SetMessage(LL("A játékos neve nem küldhető el.", "The player name cannot be transmitted."));
  if (!feed.Say(talk, *command))
    return SetMessage(
        LL("A teleportkérés most nem küldhető el.", "The teleport request cannot be sent now."));
  // The pause starts with a request that was passed on, so one that failed can be repeated at
  // once.
  whisperTeleportAtV166 = game.GetEngine().clock.Now();
  SetMessage(LL("A teleportkérést a szerver ellenőrzi.", "The server is checking the teleport request."));
}
