#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "ui/list.h"

class ChatEditor;
class ChatFeed;
class QzMorvGame;
class QzTransientChat;
struct PanelRow;
struct QzChat;

struct QzPcChatPolicy {
  // That players talk on, in the order of their buttons: near, party, guild, shout.
  static constexpr int Channels[] = {0, 3, 4, 6};

  static bool SendChannel(int type);
  static bool Visible(int type, std::string_view text, int selected, bool all);
  static Rect Window(float keyboardHeight);
  static Color TextColour(int type);
};

// The window in which everybody talks.
class PublicChat {
 public:
  PublicChat(QzMorvGame& game, ChatFeed& feed, const QzTransientChat& told, ChatEditor& editor)
      : game(game), feed(feed), told(told), editor(editor) {}

  PanelRow Row();
  void ForgetPlayer();
  void Write();  // the player does, in the editor

  std::string publicDraft;  // what is written, and not sent yet

 private:
  struct Line {
    int64_t id;
    std::string text;
    Color color;
    float height;
  };
  struct Shown {  // what the lines were made for
    std::shared_ptr<const QzChat> chat;
    int channel = 0;
    bool all = true, english = false;
    bool operator==(const Shown&) const = default;
  };

  void PcPublicChatGUI();
  void DrawChannels(const Rect& window);
  void DrawLines(const Rect& viewport);
  void PrepareLines(float width);
  void SendPublicMessage();

  QzMorvGame& game;
  ChatFeed& feed;
  const QzTransientChat& told;
  ChatEditor& editor;
  int chatChannel = 0;    // that the player talks on
  bool publicAll = true;  // the others are listed, too
  Shown shown;
  std::vector<Line> lines;
  ScrollList list;
};
