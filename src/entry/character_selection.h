#pragma once
#include <string_view>

class Characters;
class QzMorvGame;
struct QzCharacterSlot;
struct QzSelectionLayout225;

// The screen on which one chooses a character and enters the world with it.
class CharacterSelection {
 public:
  CharacterSelection(QzMorvGame& game, Characters& characters) : game(game), characters(characters) {}

  void SelectionHeader225() const;
  void VoyageSelection249();
  bool EnterSelection196();  // true: the request has gone out

 private:
  void ChoosePreviewCharacter(int slot);
  bool CanChoose() const;  // nothing else is going on
  bool CanEnter() const;
  void DrawCharacter(const QzSelectionLayout225& layout, const QzCharacterSlot& character);
  void DrawDetails(const QzSelectionLayout225& layout, const QzCharacterSlot& character) const;
  void DrawInvitation(const QzSelectionLayout225& layout) const;
  void DrawSlot(const QzSelectionLayout225& layout, int slot);
  void DrawNotice(const QzSelectionLayout225& layout) const;
  std::string_view Obstacle() const;  // why nobody enters now; empty: there is none

  QzMorvGame& game;
  Characters& characters;
  bool showStats235 = false;  // the details are open
};

std::string_view SelectionClass(int race);  // in the player's language
