#pragma once
#include <optional>
#include <string_view>

#include "engine/base/math.h"
#include "entry/password_eye.h"

class QzMorvGame;

struct QzLoginLayout225 {
  static Mat4 Transform(const Rect& safe);  // of the panels, which are laid out on 920 x 480 units
};

// The sign-in: the fields for name and password, and beside them the channels, saved names and the community.
class HarborLogin {
 public:
  explicit HarborLogin(QzMorvGame& game) : game(game) {}

  void HarborHeader248();
  void HarborLogin248();
  void Enter();  // with what is typed

 private:
  void SetLoginLanguage(std::string_view language);
  void DrawFields();
  void DrawRequests();
  void InspectLogin248();

  void DrawChannels();
  void DrawAccounts();
  void SelectSaved249(std::string_view name);
  void SaveEntryAccount(int place);
  void RemoveEntryAccount(int place);
  void DrawCommunity();

  QzMorvGame& game;
  PasswordEye eye;
  int entryTab248 = 0;
  std::optional<Handle<Texture>> discord237;  // once it was asked for
};
