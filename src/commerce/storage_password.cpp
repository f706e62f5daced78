/*
 * Draws a masked password field and sends what was typed to the server as character codes. The
 * text stays in the keyboard object, even once that has closed, and Typed only gives a view of it.
 * Send and Forget end that object.
 */
#include "commerce/storage_password.h"

#include <vector>

#include "commerce/storage_policy.h"
#include "engine/device/secret.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "session/session.h"
#include "ui/above_keyboard.h"
#include "ui/ui.h"

namespace {
constexpr Rect field{575, 335, 350, 48};
}

StoragePassword::StoragePassword(QzMorvGame& game) : game(game) {}
StoragePassword::~StoragePassword() = default;

std::string_view StoragePassword::Typed() const {
  return keyboard ? std::string_view(keyboard->Text()) : std::string_view();
}

bool StoragePassword::Complete() const { return QzMallPolicyV163::Pin(Typed()); }
void StoragePassword::Forget() { keyboard.reset(); }

void StoragePassword::StorageKeyboardGUI() {
  std::string shown;
  for (size_t i = Typed().size(); i > 0; --i) shown += "●";
  Style style = Theme().input;
  if (shown.empty()) {
    shown = LL("Jelszó megadása…", "Enter storage password…");
    style.SetText(hintColor);
  }
  if (keyboard) KeepTypedInView(field.Bottom());
  if (!UiButtonV158(field, shown, style)) return;
  // A copy, as assigning the new keyboard destroys the old one, whose text the new one starts
  // from.
  std::string typed(Typed());
  keyboard = game.GetEngine().input.OpenKeyboard(
      typed, {.secure = true,
              .placeholder = std::string(LL("Tárgypiac-raktár", "Itemshop storage")),
              .limit = QzMallPolicyV163::longestPin});
  Wipe(typed);
}

bool StoragePassword::Send() {
  // Must come before Forget, which frees the text that Typed views.
  std::vector<int32_t> codes(Typed().begin(), Typed().end());
  Forget();
  const bool sent = game.session->SystemAction("mall_password_v163", codes);
  WipeMemory(codes.data(), codes.size() * sizeof(codes[0]));
  return sent;
}
