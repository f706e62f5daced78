/*
 * Declares the room that owns what has to do with other players and joins it to the game's
 * polling, drawing and forgetting. Parts that others use are public members; the windows and the
 * editor stay private. The parts hold references to one another, so the order of the members is
 * also a rule for building them.
 */
#pragma once
#include <memory>
#include <string_view>

#include "engine/base/math.h"
#include "game/room.h"
#include "social/chat_editor.h"
#include "social/chat_feed.h"
#include "social/circles.h"
#include "social/friends.h"
#include "social/party.h"
#include "social/player_actions.h"
#include "social/social_ui.h"
#include "social/transient_chat.h"
#include "social/whispers.h"

class EmotionJournal;
class FriendDialogs;
class MessengerWindow;
class PartyNotices;
class PartyPanel;
class PublicChat;
class WhisperWindow;
struct QzActorSnapshot;

// Other players, and what the player has to do with them.
class Social : public Room {
 public:
  explicit Social(QzMorvGame& game);
  // Defined in the .cpp, where the classes declared above are complete: unique_ptr can't delete an
  // incomplete type.
  ~Social() override;

  PlayerActions actions;
  // Has to stay before whispers and friends, whose constructors are given it.
  ChatFeed chat;
  Whispers whispers;
  Friends friends;
  Party party;
  const std::unique_ptr<PublicChat> publicChat;
  Rect SpokenWords() const;    // where they show that were just said aloud
  Circle ShownCircle() const;  // in the friends' window

  bool Near(const QzActorSnapshot& player) const;                     // enough to deal with each other
  bool Ask(std::string_view request, const QzActorSnapshot& player);  // the server, for what both must want

  void Poll() override;
  void ReadDocuments() override { friends.ReadDocuments(); }
  void ForgetWorld() override;
  void ForgetPlayer() override;
  void DrawHud() override;
  void Rest() override { editor.CloseChatEditorV182(); }
  std::vector<PanelRow> Panels() override;
  std::vector<OverlayRow> Overlays() override;
  bool HoldsThePlayer() const override { return editor.Editing(); }
  bool Typing() const override { return editor.Editing(); }
  void EndTyping() override { editor.CloseChatEditorV182(); }

 private:
  // Holding the player and typing both follow from this editor, so closing it ends the two
  // together.
  ChatEditor editor;
  const std::unique_ptr<WhisperWindow> whisperWindow;
  QzTransientChat transientChat;
  const std::unique_ptr<MessengerWindow> messenger;
  const std::unique_ptr<FriendDialogs> friendDialogs;
  const std::unique_ptr<PartyPanel> partyPanel;
  const std::unique_ptr<PartyNotices> partyNotices;
  const std::unique_ptr<EmotionJournal> emotions;
};
