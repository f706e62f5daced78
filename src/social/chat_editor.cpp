/*
 * Lets the player type in the phone's own editor, or on the engine's keyboard where that fails to
 * open, and draws the text in the game. OpenChatEditorV182 starts with the field's present text,
 * and PollChatEditorV182 copies what is typed back through `put` until the editor reports its end.
 * Editing ends in End, which drops the field and closes whichever editor was open.
 */
#include "social/chat_editor.h"

#include <algorithm>
#include <cmath>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "game/game.h"
#include "platform/platform.h"
#include "ui/above_keyboard.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {
constexpr double blinkTime = 0.5;  // s
constexpr float longTexts = 70;    // a field as high as that is for them, so its letters are smaller
}  // namespace

ChatEditor::ChatEditor(QzMorvGame& game) : game(game) {}
ChatEditor::~ChatEditor() = default;

std::string_view ChatEditor::MessageHint() {
  return LL("Üzenet · a pipa visszatér a Küldés gombhoz", "Message · tap the checkmark to return to Send");
}

Module& ChatEditor::Native() {
  if (!native) native = game.GetEngine().modules.Find("hu.skelna.mobile.QzChatKeyboard");
  return *native;
}

void ChatEditor::OpenChatEditorV182(Field typed) {
  // An editor that is still open hands over its text here. `get` has to come after that, so that
  // reopening the same field starts with the latest text.
  CloseChatEditorV182();
  const std::string text = typed.get();  // with what was typed until now
  game.platform->ConfigureMobileScreen();
  try {
    Native().Call("open", PhoneObject::Activity, std::string_view(text), std::string_view(typed.hint),
                  int32_t(typed.longest), typed.name);
  } catch (const std::exception&) {
    LogWarning("QZ_NATIVE_CHAT_FALLBACK");
    keyboard = game.GetEngine().input.OpenKeyboard(text, {.placeholder = typed.hint, .limit = typed.longest});
  }
  field = std::move(typed);
  game.LetGo();
}

std::optional<NativeChatV182> ChatEditor::Read() {
  using enum ScreenKeyboard::Status;
  // This keyboard exists only after the phone's module failed to open, so it is asked first, and
  // its status is put in the module's words.
  if (keyboard) {
    const ScreenKeyboard::Status status = keyboard->GetStatus();
    return NativeChatV182{status == Visible ? "open" : status == Done ? "done" : "closed", keyboard->Text()};
  }
  try {
    // Only a malformed answer is skipped; another failure goes on to PollChatEditorV182, which
    // ends the editing.
    return ReadRecord<NativeChatV182>(Native().Call<std::string>("snapshot"));
  } catch (const FormatError&) {  // the next answer may be whole
    return std::nullopt;
  }
}

void ChatEditor::PollChatEditorV182() {
  if (!field) return;
  // The field keeps its text, but `done` isn't called.
  if (!field->shows()) return CloseChatEditorV182();
  try {
    const std::optional<NativeChatV182> typed = Read();
    if (!typed) return;
    if (typed->text) field->put(*typed->text);
    if (typed->state != "done" && typed->state != "closed" && typed->state != "error") return;
    // A copy, because End destroys the field. `done` runs after End, so it may open another
    // editor.
    const auto done = typed->state == "done" ? field->done : [] {};
    End();
    done();
  } catch (const std::exception&) {
    End();
  }
}

void ChatEditor::CloseChatEditorV182() {
  if (!field) return;
  try {
    if (const auto typed = Read(); typed && typed->text) field->put(*typed->text);
  } catch (const std::exception&) {  // what was read last stays
  }
  End();
}

float ChatEditor::KeyboardHeight() const {
  constexpr float canvasHeight = 720;
  return keyboard && keyboard->Active() ? canvasHeight - KeyboardTop() : 0;
}

void ChatEditor::End() {
  field.reset();
  game.platform->ScreenHasChanged();
  // The module has nothing open in this case, so it isn't called.
  if (std::exchange(keyboard, nullptr)) return;
  try {
    Native().Call("close");
  } catch (const std::exception&) {  // it is gone already
  }
}

// As much of the end as there is room for.
bool ChatInput(const Rect& r, std::string_view text, std::string_view hint, bool typing) {
  if (gui::Repainting()) {
    gui::Box(r, {}, Theme().input);
    Style style = Caption(r.height < longTexts ? 22 : 18, Anchor::UpperLeft);
    style.clip = false;
    if (text.empty() && !typing) style.SetText(hintColor);
    std::string shown(text.empty() && !typing ? hint : text);
    if (typing && std::fmod(UiKit::Now().Clock(), 2 * blinkTime) < blinkTime) shown += '|';
    const Rect inside{r.x + 12, r.y + 2, r.width - 24, r.height - 4};
    const float height = gui::HeightOf(shown, style, inside.width), free = inside.height - height;
    const gui::Group clipped(inside);
    // Text that fits is centred, and higher text is pushed up until its end shows: in 40 units, a
    // height of 30 gives y = 5 and a height of 60 gives y = -20.
    gui::Label({0, std::min(free / 2, free), inside.width, height}, shown, style);
  }
  return UiHitAreaV158(r);
}

bool ReturnPressed() {
  const bool pressed = gui::CurrentEvent() == gui::Event::Key &&
                       (gui::PressedKey() == Key::Return || gui::PressedKey() == Key::KeypadEnter);
  if (!pressed || UiKit::Now().GetEngine().input.VisibleKeyboard()) return false;
  // Once used up, the key press isn't taken by a second caller in the same event.
  gui::Use();
  return true;
}
