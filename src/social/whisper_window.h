#pragma once
#include "social/emojis.h"
#include "social/whisper_frame.h"
#include "social/whisper_rows.h"
#include "ui/confirmation.h"
#include "ui/list.h"

class ChatEditor;
class QzMorvGame;
struct OverlayRow;
struct PanelRow;

// The window of private messages. It shows one conversation, and the world stays in use beside it.
class WhisperWindow {
 public:
  WhisperWindow(QzMorvGame& game, Whispers& whispers, const ChatFeed& feed, ChatEditor& editor)
      : game(game),
        whispers(whispers),
        feed(feed),
        editor(editor),
        frame(game),
        rows(whispers, feed, emojis) {}

  PanelRow Row();
  OverlayRow List();  // of emojis or conversations, over the window
  void Poll();        // each frame; whoever taps beside the window has finished typing
  void ForgetPlayer();
  bool WhisperUiHitV166(Vec2 point) const;

 private:
  bool ListOpen() const;
  Rect Window() const;
  Rect WhisperThreadsRectV166(const Rect& window) const;
  static Rect WhisperEmojiRectV166(const Rect& window);
  void DrawList();

  void WhisperGUI();
  void DrawTitle(const Rect& window);
  void DrawConversation(const Rect& window);
  void DrawDraft(const Rect& window);
  void WhisperThreadsGUIV166(const Rect& area);
  void WhisperEmojiGUIV166(const Rect& area);
  void UseKeyboard();

  void WriteRecipient();
  void WriteMessage();
  void Send();
  void Add(int emoji);

  QzMorvGame& game;
  Whispers& whispers;
  const ChatFeed& feed;
  ChatEditor& editor;
  WhisperFrame frame;
  SocialArt art;
  Emojis emojis{art};
  WhisperRows rows;
  ScrollList threads;
  bool whisperEmojiV166 = false;      // the emojis are open
  Rect list;                          // where those or the conversations lay last
  Confirmation<std::string> journey;  // to that player
  std::string journeyTo;              // who was shown in the last frame
};
