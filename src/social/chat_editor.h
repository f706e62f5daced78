#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "session/keyboard_documents.h"

class Module;
class QzMorvGame;
class ScreenKeyboard;

// What the player writes to others is typed in an editor of the phone, and followed here while it is open.
class ChatEditor {
 public:
  struct Field {
    std::string hint;
    int longest = 0;              // UTF-16 units
    bool name = false;            // of a player
    std::function<bool()> shows;  // it is still on the screen
    std::function<std::string()> get;
    std::function<void(std::string)> put;
    std::function<void()> done = [] {};  // the player has confirmed it
  };

  static std::string_view MessageHint();

  explicit ChatEditor(QzMorvGame& game);
  ~ChatEditor();

  void OpenChatEditorV182(Field typed);
  void PollChatEditorV182();   // each frame
  void CloseChatEditorV182();  // what is typed stays
  bool Editing() const { return field.has_value(); }
  float KeyboardHeight() const;  // as much of the canvas as the engine's keyboard covers

 private:
  Module& Native();
  std::optional<NativeChatV182> Read();  // none: there is no answer
  void End();

  QzMorvGame& game;
  std::optional<Field> field;
  std::shared_ptr<Module> native;
  std::unique_ptr<ScreenKeyboard> keyboard;  // the engine's, where the phone has no such editor
};

// Shows what was typed, or a hint in its place. True: the player wants to type.
bool ChatInput(const Rect& rect, std::string_view text, std::string_view hint, bool typing);
bool ReturnPressed();  // and nobody types
