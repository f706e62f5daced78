#pragma once
#include <memory>
#include <string>

#include "engine/device/secret.h"
#include "session/keyboard_documents.h"

class Module;
class QzMorvGame;

// What the player signs in with. Both are typed in an editor of the phone, which lies over the game, and are
// followed here while it is open.
class LoginFields {
 public:
  explicit LoginFields(QzMorvGame& game) : game(game) {}

  std::string account;
  Secret password;
  bool PasswordVisible() const { return passwordVisible208; }
  bool Editing() const { return nativeLogin208; }
  bool Editing(bool secret) const { return nativeLogin208 && editsPassword == secret; }

  void Open(bool secret);  // the editor, for the password or for the account
  bool Poll();             // each frame; true: the player has finished both
  void Commit();           // takes what is typed, closes the editor and hides the password
  void Close();            // the editor, and forgets the password
  void Conceal();          // the player leaves the application
  void ShowPassword(bool visible);

 private:
  Module& Editor();
  NativeLogin208 Read();  // the text goes into its field
  void EndEditing();

  QzMorvGame& game;
  bool nativeLogin208 = false, editsPassword = false;
  bool passwordVisible208 = false;
  std::shared_ptr<Module> editor;
};
