#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "social/community.h"
#include "ui/list.h"

class ChatEditor;
class Friends;
class QzMorvGame;
class Texture;
struct PanelRow;

// The community's window: who is there of friends, guild and staff, and what can be done about them.
class MessengerWindow {
 public:
  static constexpr std::string_view panel = "Barátok", requests = "Felkérések";  // its page of requests

  MessengerWindow(QzMorvGame& game, Friends& friends, ChatEditor& editor);
  ~MessengerWindow();

  PanelRow Row();
  Circle Shows() const { return community.Shows(); }
  void Poll();  // each frame; the staff's list is asked for while it shows
  void ForgetWorld();

 private:
  enum class Field { None, Search, Name };

  void Open(std::string_view requested);
  void JumpTab238(Circle next);

  void MessengerGUI238();
  void DrawTab238(int index, const Rect& rect);
  void List238(const Rect& area);
  void DrawFilters(const Rect& area);
  void DrawPeople(const Rect& area);
  void DrawPerson(const QzFriend224& somebody, const Rect& row);
  void Tap(const QzFriend224& somebody);
  void SocialInvites224(const Rect& area);
  void EmptyCard238(const Rect& area);

  void Details238(const Rect& area);
  void DrawNameEntry(const Rect& area);
  void RefreshButton(const Rect& rect);
  void Sheen238(const Rect& rect);

  void Write(Field wanted);
  bool Input(const Rect& rect, Field of);

  QzMorvGame& game;
  Friends& friends;
  ChatEditor& editor;
  Community community;
  ScrollList list;
  Field field = Field::None;  // that was typed in last
  int64_t tapped = -1;        // a row's key
  double tappedAt = 0;        // s
  std::unique_ptr<Texture> sheen;
};
