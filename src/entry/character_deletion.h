#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/input/screen_keyboard.h"
#include "game/server_request.h"
#include "session/world_document.h"
#include "ui/confirmation.h"
#include "ui/entry_art.h"

class Characters;
class QzMorvGame;

// The dialog that asks for the account's deletion code, and what the player is told of the outcome.
class CharacterDeletion {
 public:
  CharacterDeletion(QzMorvGame& game, Characters& characters) : game(game), characters(characters) {}

  void PcDeleteOpen(const QzCharacterSlot& character);
  void ResetDeleteReview();  // the code is forgotten, too
  void Forget();             // and what was asked of the server
  void Poll();               // each frame
  void PcDeleteGUI();

  ScreenKeyboard* CodeKeyboard() const { return deleteKeyboard.get(); }
  bool Open() const { return reviewed.has_value(); }
  int ReviewSlot() const { return reviewed ? reviewed->slot : -1; }
  bool Locked() const;                // the server is at it, and nothing else can be done
  std::string_view Progress() const;  // what is told meanwhile

 private:
  const QzCharacterSlot* Current() const;  // the character under review; none: it is gone, or another one
  void Await(const QzDeletionState& deletion);
  ServerRequest::Answer Answer() const;
  void DrawCode();
  void Delete();

  QzMorvGame& game;
  Characters& characters;
  std::optional<QzCharacterSlot> reviewed;              // as it was when the dialog opened
  std::unique_ptr<ScreenKeyboard> deleteKeyboard;       // holds the code, also once it is closed
  Confirmation<int64_t> confirmation{EntryMainButton};  // of the character's number
  ServerRequest request;
  QzDeletionState awaited;  // the last one that was asked for. The server gives it a status.
  double listIsOld = 0;     // s; until then it may still hold who was deleted
};
