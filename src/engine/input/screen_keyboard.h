#pragma once
#include <string>

#include "engine/base/handle.h"
#include "engine/input/keys.h"

struct KeyboardOptions {
  enum class Type { Default, Ascii };
  Type type = Type::Default;
  bool autocorrection = false;
  bool multiline = false;  // Return begins a line instead of finishing
  bool secure = false;     // what is typed isn't shown, nor left in memory
  bool alert = false;
  std::string placeholder;
  int limit = 0;      // UTF-16 units; 0: any length
  bool edits = true;  // false: typing stays with the input events, for text fields with a caret of their own
};

// The phone's keyboard while it is open for one text. Input::OpenKeyboard gives it to its owner, who
// reads it every frame; letting go of it closes it. Only one is visible: the next one takes the focus.
class ScreenKeyboard : public Tracked {
 public:
  enum class Status { Visible, Done, Cancelled, LostFocus };

  ScreenKeyboard(std::string text, KeyboardOptions options);
  ~ScreenKeyboard() override;

  const KeyboardOptions options;

  const std::string& Text() const { return text; }  // also after it was closed or cancelled
  void SetText(std::string newText);                // cut to the limit
  Status GetStatus() const { return status; }
  bool Active() const { return status == Status::Visible; }
  void Close(Status how = Status::LostFocus);  // the player's "done" and "cancel", in tests too

  // For Input: what is typed on it or on a real keyboard.
  void Type(std::string_view typed);
  void Press(Key key);

 private:
  std::string text;
  Status status = Status::Visible;
};
