/*
 * Two modules, for a login field and for a chat line, each put one Editor on the engine's
 * keyboard. The handlers of a module share its editor, which lives as long as they do; the Input
 * must outlive it. Opening starts a new text, and snapshots then report its state, its words and
 * its generation.
 */
#include "companions/practice_keyboards.h"

#include "engine/base/at_exit.h"
#include "engine/device/secret.h"
#include "engine/input/input.h"
#include "engine/json/record.h"
#include "engine/modules/local_module.h"
#include "session/keyboard_documents.h"

namespace {

constexpr int longestLogin = 30;  // UTF-16 units

// One text being typed; it can still be read when the player has finished.
struct Editor {
  Input& input;
  std::unique_ptr<ScreenKeyboard> keyboard = nullptr;
  // Lets a reader of snapshots tell a new text from the last one, even when both hold the same
  // words.
  int64_t generation = 0;  // counts the texts
  bool revealed = false;

  void Open(std::string_view text, KeyboardOptions options) {
    keyboard = input.OpenKeyboard(std::string(text), std::move(options));
    ++generation;
  }

  std::string State() const {
    if (keyboard && keyboard->Active()) return "open";
    // Whatever ended in another way than Done counts as closed, as does having no keyboard at all.
    return keyboard && keyboard->GetStatus() == ScreenKeyboard::Status::Done ? "done" : "closed";
  }
  std::string Text() const { return keyboard ? keyboard->Text() : ""; }
  bool Secret() const { return keyboard && keyboard->options.secure; }
};

}  // namespace

std::shared_ptr<Module> PracticeLoginKeyboard(Input& input) {
  auto module = std::make_shared<LocalModule>();
  auto editor = std::make_shared<Editor>(input);
  module->On("open", [editor](PhoneObject, std::string_view text, bool secret, bool revealed, bool) {
    editor->Open(text, {.secure = secret, .limit = longestLogin});
    editor->revealed = revealed;
  });
  module->On("snapshot", [editor] {
    NativeLogin208 state{editor->State(), editor->Text(), editor->Secret(), editor->revealed,
                         editor->generation};
    // Runs after the record has been written into the return value, so this copy of the login text
    // doesn't stay in memory.
    const AtExit wiped([&] { Wipe(state.text); });
    return WriteRecord(state);
  });
  module->On("previewSecure", [editor](PhoneObject, bool revealed) { editor->revealed = revealed; });
  module->On("conceal", [editor] { editor->revealed = false; });
  // Drops the keyboard and with it the text: the next snapshot is closed and empty, with the
  // generation unchanged.
  module->On("clear", [editor] { editor->keyboard.reset(); });
  return module;
}

std::shared_ptr<Module> PracticeChatKeyboard(Input& input) {
  auto module = std::make_shared<LocalModule>();
  auto editor = std::make_shared<Editor>(input);
  module->On("open",
             [editor](PhoneObject, std::string_view text, std::string_view hint, int32_t limit, bool) {
               editor->Open(text, {.placeholder = std::string(hint), .limit = limit});
             });
  module->On("snapshot", [editor] {
    return WriteRecord(NativeChatV182{editor->State(), editor->Text(), editor->generation});
  });
  module->On("close", [editor] {
    // Keeps the keyboard, unlike the login's clear, so that the text can still be read afterwards.
    if (editor->keyboard) editor->keyboard->Close();
  });
  return module;
}
