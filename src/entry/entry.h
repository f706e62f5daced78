#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "game/room.h"

class Channels;
class Characters;
class HarborLogin;
class LoginFields;
class RulesPages;
class SignIn;
class Texture;

// The way into the game: signing in, a channel, a character.
class Entry : public Room {
 public:
  explicit Entry(QzMorvGame& game);
  ~Entry() override;

  const std::unique_ptr<LoginFields> fields;
  const std::unique_ptr<Channels> channels;
  const std::unique_ptr<SignIn> signIn;
  const std::unique_ptr<RulesPages> rules;
  const std::unique_ptr<Characters> characters;  // the screens after the sign-in

  void ReadPreferences() override;
  void ForgetWorld() override;
  void ForgetSession() override;
  void Rest() override;
  void Resume() override;
  void Poll() override;
  bool Typing() const override;
  void EndTyping() override;
  void PcEntryGUI();  // while no world can be seen
  void Leave();       // what was begun here is given up

  Handle<Texture> background;

 private:
  bool SigningIn() const;
  void DrawSignIn();
  void DrawCharacters();
  std::string_view Notice() const;
  void LoginNotice(const Rect& rect);
  void ScrollNotice(const Rect& button, float end, float step);

  const std::unique_ptr<HarborLogin> harbor;
  std::string loginNoticeKey;  // the text that is scrolled
  Vec2 loginNoticeScroll{0};
};
