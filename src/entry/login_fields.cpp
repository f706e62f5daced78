/*
 * Keeps account and password in step with the phone's editor. Open starts it for one of the two,
 * Poll reads a snapshot while it is open, and finishing the account leads on to the password. Each
 * ending goes through EndEditing, which hides the password and clears the editor.
 */
#include "entry/login_fields.h"

#include "engine/base/at_exit.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "game/game.h"
#include "platform/platform.h"
#include "ui/ui.h"

Module& LoginFields::Editor() {
  if (!editor) editor = game.GetEngine().modules.Find("hu.skelna.mobile.QzLoginKeyboard208");
  return *editor;
}

void LoginFields::Open(bool secret) {
  if (nativeLogin208) Commit();
  game.platform->ConfigureMobileScreen();
  try {
    const std::string_view text = secret ? password.Reveal() : std::string_view(account);
    Editor().Call("open", PhoneObject::Activity, text, secret, passwordVisible208, InEnglish());
    // Set after the call, so an editor that failed to open doesn't count as open.
    nativeLogin208 = true;
    editsPassword = secret;
  } catch (const std::exception&) {
    SetMessage(LL("A biztonságos beviteli mező nem nyitható meg. Próbáld újra.",
                  "The secure input editor could not open. Try again."));
  }
}

// What can't be read is no reason to stop: the next answer may be whole.
NativeLogin208 LoginFields::Read() {
  std::string document = Editor().Call<std::string>("snapshot");
  // Wipes the snapshot on each way out, exceptions included, as it may hold the password.
  const AtExit wiped([&] { Wipe(document); });
  try {
    auto read = ReadRecord<NativeLogin208>(document);
    if (!read) return {};
    // The snapshot itself says which field it belongs to; editsPassword isn't asked.
    if (read->secret)
      password = Secret(read->text);
    else
      account = read->text;
    // The caller gets state and secret, but an emptied text.
    Wipe(read->text);
    return *read;
  } catch (const FormatError&) {
    return {};
  }
}

bool LoginFields::Poll() {
  if (!nativeLogin208) return false;
  // Stays an error if the editor can't be reached, which ends editing. A malformed snapshot gives
  // an empty state instead, and polling goes on.
  NativeLogin208 read{.state = "error"};
  try {
    read = Read();
  } catch (const std::exception&) {
  }
  if (read.state != "done" && read.state != "closed" && read.state != "error") return false;
  EndEditing();
  game.platform->ScreenHasChanged();
  if (read.state == "done" && !read.secret) Open(true);
  return read.state == "done" && read.secret;
}

void LoginFields::Commit() {
  try {
    if (nativeLogin208) Read();
  } catch (const std::exception&) {
  }
  EndEditing();
}

void LoginFields::Close() {
  EndEditing();
  password = {};
}

void LoginFields::EndEditing() {
  // Comes before the check below, so the password is hidden even when no editor is open.
  ShowPassword(false);
  if (!std::exchange(nativeLogin208, false)) return;
  try {
    Editor().Call("clear");
  } catch (const std::exception&) {  // it is gone already
  }
}

void LoginFields::ShowPassword(bool visible) {
  passwordVisible208 = visible;
  try {
    Editor().Call("previewSecure", PhoneObject::Activity, visible);
  } catch (const std::exception&) {
    passwordVisible208 = false;
  }
}

void LoginFields::Conceal() {
  ShowPassword(false);
  if (!nativeLogin208) return;
  try {
    Editor().Call("conceal");
  } catch (const std::exception&) {  // it is gone already
  }
}
