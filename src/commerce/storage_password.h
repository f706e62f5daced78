#pragma once
#include <memory>
#include <string_view>

class QzMorvGame;
class ScreenKeyboard;

// The storage's password while it is typed. Only the phone's keyboard holds it, and nothing of it stays.
class StoragePassword {
 public:
  explicit StoragePassword(QzMorvGame& game);
  ~StoragePassword();

  void StorageKeyboardGUI();  // the field
  bool Complete() const;
  bool Send();  // and forgets it; false: the server wasn't asked
  void Forget();

 private:
  std::string_view Typed() const;

  QzMorvGame& game;
  std::unique_ptr<ScreenKeyboard> keyboard;  // also once it has closed, with its text
};
