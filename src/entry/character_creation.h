#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "engine/input/screen_keyboard.h"
#include "entry/creation_plan.h"
#include "session/starter_choices.h"
#include "ui/confirmation.h"
#include "ui/entry_art.h"

class Characters;
class QzMorvGame;

// The screen on which a new character gets its name and looks. What was chosen is looked over once more
// before it is sent; then the server's answer is awaited.
class CharacterCreation {
 public:
  CharacterCreation(QzMorvGame& game, Characters& characters) : game(game), characters(characters) {}

  void BeginCreation(int slot);  // an empty one
  void ResetCreationUI();
  void GoBack();        // a step; not while the server is at it, for which there is a limit
  void CreationPoll();  // each frame
  void CreationHeader249() const;
  void PcEntryCreationGUI();

  bool Open() const { return creationSlot >= 0; }
  // What is chosen:
  int Race() const { return QzCharacterCreationPlan::RaceFor(creationJob, creationFemale); }
  size_t MountNumber() const { return creationMountIndex; }
  int64_t Mount() const { return starterMounts[creationMountIndex]; }
  QzCharacterSlot Character() const;  // as it would look
  ScreenKeyboard* NameKeyboard() const { return creationKeyboard.get(); }

 private:
  void DrawName();
  void DrawSexes();
  void DrawClasses();
  template <class Items>
  void PcEntryChoice(int row, std::string_view caption, const Items& items, size_t& index);
  void DrawReview();
  void DrawPlan();
  bool Waiting() const;  // for the server
  void Review();
  void Send();
  void DropPlan();
  void WatchPlan();
  bool Occupied() const;

  QzMorvGame& game;
  Characters& characters;
  int creationSlot = -1;  // that is being filled; -1: the screen is closed
  int creationJob = 0;
  bool creationFemale = false;
  size_t creationBodyIndex = 0, creationHairIndex = 0, creationMountIndex = 0;
  std::string creationName;
  std::unique_ptr<ScreenKeyboard> creationKeyboard;     // while it is typed
  std::optional<QzCharacterCreationPlan> creationPlan;  // none: it is still being chosen
  Confirmation<QzCharacterCreationPlan> confirmation{EntryMainButton};
  int createBaseline235 = 0;  // the server's last attempt before this one
};
