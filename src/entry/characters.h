#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "entry/map_preflight.h"

class CharacterCreation;
class CharacterDeletion;
class CharacterSelection;
class EntryPreviews;
class QzMorvGame;
class ScreenKeyboard;
struct QzCharacterSlot;

// From the list of characters into the world: the screens from the session's stage "select" on.
class Characters {
 public:
  explicit Characters(QzMorvGame& game);
  ~Characters();

  bool Shown() const;    // one of these screens is to be seen
  bool Noticed() const;  // and it was for a moment: nobody taps on at what was there before
  void Poll();           // each frame
  // In an interface pass, over the background:
  void Draw();
  Rect Notice() const;               // where the game's messages have their place
  void DrawOver();                   // over those
  ScreenKeyboard* Keyboard() const;  // while something is typed on these screens; else none
  bool AnythingOpen() const;         // over the choice of characters, or instead of it
  void GoBack();                     // from the uppermost of that
  void Leave();                      // the session has ended

  const std::unique_ptr<CharacterSelection> selection;
  const std::unique_ptr<CharacterCreation> creation;
  const std::unique_ptr<CharacterDeletion> deletion;
  const std::unique_ptr<EntryPreviews> previews;

  // What they share
  int selectedSlot = -1;                 // whose character is shown and would enter; -1: none
  bool selectionEnterRequested = false;  // that is on its way
  std::optional<QzCharacterMapPreflight::Result> selectionMap;  // where it waits; none: not looked at yet
  const QzCharacterSlot* InSlot(int slot) const;                // none: the slot is empty
  const QzCharacterSlot* PreviewCharacter() const { return InSlot(selectedSlot); }

 private:
  bool Choosing() const;
  void KeepSomebodySelected();
  void CheckMap();
  void StopEntering();
  void HearRefusal();

  QzMorvGame& game;
  std::string selectionMapKeyV167;  // of the character whose place was looked at
  std::string heard;                // the server's last word in the list
  double unseen = 0, quiet = 0;     // s; when these screens didn't show, and nobody wanted to enter, last
};
