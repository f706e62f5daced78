/*
 * Asks for the deletion code and follows a deletion to its end, keeping two characters apart:
 * reviewed is the one in the dialog, awaited the one last asked for, which outlives the dialog.
 * Delete sends the request and starts the wait at once; from then on Poll reads the session's
 * deletion state and the roster each frame and turns them into an answer. Missing from the slot
 * means confirmed, still there after a short delay means refused. The typed code lives in the
 * keyboard, so whoever drops the keyboard drops the code.
 */
#include "entry/character_deletion.h"

#include <algorithm>

#include "engine/device/secret.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "entry/characters.h"
#include "entry/entry_field.h"
#include "entry/keyboard_card.h"
#include "game/game.h"
#include "session/character_policy.h"
#include "session/session.h"
#include "session/snapshot_policy.h"
#include "ui/ui.h"

namespace {

constexpr int codeLength = 7;
constexpr double listFollows = 0.5;  // s at most, after the end of a deletion
constexpr LinearColor dimmed{0, 0, 0, 0.85f};

// The view points into the keyboard's own text, so it must not be used once the keyboard is
// replaced or reset. Without a keyboard it is empty.
std::string_view CodeOf(const ScreenKeyboard* keyboard) {
  return keyboard ? std::string_view(keyboard->Text()) : std::string_view();
}

}  // namespace

bool CharacterDeletion::Locked() const {
  // The request's own wait covers the time right after sending, when the server's state may not
  // show the deletion yet, and the time after its lock until the outcome is known.
  return request.Waiting() || (game.state && QzCharacterDeletion::Locked(game.state->deletion));
}

std::string_view CharacterDeletion::Progress() const {
  // Only while the server is at the deletion is its message taken to be about it.
  if (QzCharacterDeletion::Locked(game.state->deletion) && !game.state->message.empty())
    return ServerText(game.state->message);
  return LL("Egy karakter törlése folyamatban van.", "A character is being deleted.");
}

void CharacterDeletion::PcDeleteOpen(const QzCharacterSlot& character) {
  if (character.id <= 0 || Locked()) return;
  ResetDeleteReview();
  // A copy, so that Current can compare it with whoever is in the slot later. It is set after the
  // reset, which would clear it.
  reviewed = character;
}

void CharacterDeletion::ResetDeleteReview() {
  deleteKeyboard.reset();
  reviewed.reset();
  confirmation.Forget();
}

void CharacterDeletion::Forget() {
  ResetDeleteReview();
  request.Forget();
}

// Needs reviewed to be set. Id and name are compared as well as the slot: if the character with id
// 10 has made way for one with id 11, the result is null.
const QzCharacterSlot* CharacterDeletion::Current() const {
  const QzCharacterSlot* current = characters.InSlot(reviewed->slot);
  return current && current->id == reviewed->id && current->name == reviewed->name ? current : nullptr;
}

void CharacterDeletion::Poll() {
  if (QzSnapshotPolicy::SignsIn(game.Stage())) return;  // nobody will tell how it ended
  if (QzCharacterDeletion::Locked(game.state->deletion)) {
    Await(game.state->deletion);
    // Pushed on in each locked frame, so the time counts from the last one: if the lock was last
    // seen at 20.0 s, a refusal isn't believed before 20.5 s.
    listIsOld = game.GetEngine().clock.Now() + listFollows;
  } else if (QzSelection233::Ready(game.state.get())) {
    const ServerRequest::Answer answer = Answer();
    const bool refused = answer == ServerRequest::Answer::Refused;
    request.Observe(game, answer, refused ? game.state->message : "");
  }
  // While a deletion runs the dialog stays, even if its character has already left the roster.
  if (Locked()) return;
  if (reviewed && !Current()) ResetDeleteReview();
  // Only a cancelled keyboard is dropped. A finished one still holds the code that DrawCode needs.
  if (deleteKeyboard && deleteKeyboard->GetStatus() == ScreenKeyboard::Status::Cancelled)
    deleteKeyboard.reset();
}

void CharacterDeletion::Await(const QzDeletionState& deletion) {
  // Stored on repeated calls too, since that is how the status reaches Answer. Poll also comes
  // here for a deletion that Delete didn't start.
  awaited = deletion;
  if (request.Waiting()) return request.Heard(game);
  request.Begin(
      game, {.patience = 15,
             .confirmed = std::string(LL("A karakter törlődött.", "The character was deleted.")),
             .refused = std::string(LL("A karakter nem törlődött. Ellenőrizd a kódot, és próbáld újra.",
                                       "The character was not deleted. Check the code and try again.")),
             .uncertain = std::string(LL(
                 "A törlésre nem jött válasz. Később nézd meg, megvan-e még a karakter.",
                 "The deletion was not answered. Look again later whether the character is still there."))});
}

// At first the server may tell nothing of a request, and the list is still the one from before.
ServerRequest::Answer CharacterDeletion::Answer() const {
  const QzCharacterSlot* character = characters.InSlot(awaited.slot);
  // An empty slot or another id settles it at once, with no need for a status or a delay.
  if (!character || character->id != awaited.id) return ServerRequest::Answer::Confirmed;
  const bool told = !awaited.status.empty() && game.GetEngine().clock.Now() >= listIsOld;
  return told ? ServerRequest::Answer::Refused : ServerRequest::Answer::None;
}

void CharacterDeletion::PcDeleteGUI() {
  if (!reviewed) return;
  Fill(FullCanvas(), dimmed);
  EntryBoard({355, 167, 570, 430}, true);
  FieldLabel({380, 184, 520, 42}, LL("KARAKTER VÉGLEGES TÖRLÉSE", "PERMANENT CHARACTER DELETION"));
  Text({380, 239, 520, 60},
       reviewed->name + " · Lv " + std::to_string(reviewed->level) + '\n' +
           std::string(LL("A karakter és a hozzá tartozó tárgyak elvesznek.",
                          "The character and its items will be lost.")),
       18, Anchor::UpperLeft);
  // Read once, so that the back button's text and effect agree: if DrawCode sends the deletion in
  // this frame, a press on "Cancel" still only closes the dialog.
  const bool locked = Locked();
  Text({380, 312, 520, 55},
       locked ? Progress()
              : LL("Add meg a fiókod 7 karakteres törlőkódját. Nem a jelszavadat kérjük.",
                   "Enter your account's 7-character deletion code, not your password."),
       18, Anchor::UpperLeft);
  {
    const gui::Keep keep;
    gui::enabled = gui::enabled && !locked;
    DrawCode();
  }
  const std::string_view back = locked ? LL("Vissza a bejelentkezéshez", "Back to sign in")
                                       : LL("Mégse · a karakter marad", "Cancel · keep character");
  if (!EntryButton({380, 526, 520, 44}, back)) return;
  ResetDeleteReview();
  // During a deletion the only way back is out of the session.
  if (locked) game.LeaveLoginSession();
}

void CharacterDeletion::DrawCode() {
  const std::string_view hint = LL("Törlőkód", "Deletion code");
  if (UiButtonV158({380, 387, 520, 48}, deleteKeyboard ? ShownText(*deleteKeyboard) : "", Theme().input)) {
    // An own copy, as the assignment below destroys the keyboard it comes from. It is wiped
    // afterwards so that the code doesn't linger in memory.
    std::string code(CodeOf(deleteKeyboard.get()));
    deleteKeyboard = game.GetEngine().input.OpenKeyboard(code, {.type = KeyboardOptions::Type::Ascii,
                                                                .secure = true,
                                                                .placeholder = std::string(hint),
                                                                .limit = codeLength});
    Wipe(code);
  }
  // Fetched after the field was drawn, because a tap on it replaces the keyboard and with it the
  // text.
  const std::string_view code = CodeOf(deleteKeyboard.get());
  const std::span bytes(reinterpret_cast<const uint8_t*>(code.data()), code.size());
  if (confirmation.Button({380, 461, 520, 48},
                          Phrase(LL("VÉGLEG TÖRLÖM: {}", "PERMANENTLY DELETE: {}"), reviewed->name),
                          reviewed->id, !game.offline && QzCharacterDeletion::ValidCode(bytes)))
    Delete();
}

// The bridge wipes the code, and the keyboard what it holds.
void CharacterDeletion::Delete() {
  // The code must be copied before the keyboard goes. The keyboard is dropped even if sending
  // fails, so another try needs the code typed again.
  Secret code(CodeOf(deleteKeyboard.get()));
  deleteKeyboard.reset();
  if (!game.session->DeleteCharacter(reviewed->slot, reviewed->id, code.Bytes()))
    return SetMessage(LL("A törlés nem indult el. Ellenőrizd a karakterlistát és a kódot.",
                         "Deletion was not sent. Check the roster and code."));
  SetMessage(LL("Kérés elküldve; szerverválaszra várunk.", "Request sent; waiting for server confirmation."));
  // Without a status Answer can't report a refusal yet, but Locked holds from here on and blocks a
  // second request.
  Await({.slot = reviewed->slot, .id = reviewed->id});
}
