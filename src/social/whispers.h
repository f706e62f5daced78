#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "session/whisper_inbox.h"
#include "social/peer_memory.h"

class ChatFeed;
class QzMorvGame;

// Private conversations: what others have written, and what the player writes to them.
class Whispers {
 public:
  Whispers(QzMorvGame& game, ChatFeed& feed) : game(game), feed(feed) {}

  static constexpr std::string_view panel = "Privát üzenetek";
  bool WhisperPanelOpen() const;

  void Talk(std::string_view name);               // opens the window on that conversation
  void SelectNewest();                            // that wasn't read, if there is one
  void SelectWhisperPeer(std::string_view name);  // empty: somebody whose name the player writes
  void AcceptWhisperRecipientV166();              // who is then this one
  void CloseConversation();                       // what was said in it isn't shown again
  void Leave() { peer.clear(); }                  // the window has closed

  const std::string& Peer() const { return peer; }  // whose conversation the window shows; empty: nobody's
  std::string_view Draft() const;                   // what the player writes there
  void Write(const std::string& name, std::string text);
  bool SendWhisperMessage();
  bool CanTeleport() const;    // and wasn't brought there just now
  void WhisperTeleportV166();  // asks to be brought there

  int64_t ClosedAfter() const;  // messages of this conversation count from there
  std::string_view OwnName() const;
  const QzWhisperInbox& Inbox() const { return whisperInbox; }

  void TrackWhispers();  // there are other messages
  void ForgetPlayer();

  std::string whisperRecipientV166;  // as far as it is written
  bool whisperThreadsV166 = false;   // the window shows the list of all conversations
  static constexpr size_t longestMessage = 240, longestName = 24;  // bytes

 private:
  QzMorvGame& game;
  ChatFeed& feed;
  QzWhisperInbox whisperInbox;
  std::string peer;
  PeerMemory<std::string> whisperDrafts;
  PeerMemory<int64_t> whisperClosedAfterV166;  // by the serials of this session
  int64_t session = -1;
  double whisperTeleportAtV166 = -10;  // s
};
