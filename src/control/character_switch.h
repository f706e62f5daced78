#pragma once
#include <string>

class QzMorvGame;

// A setting that each of the player's characters has for itself. It is off while nobody plays.
class CharacterSwitch {
 public:
  CharacterSwitch(QzMorvGame& game, std::string preference) : game(game), preference(std::move(preference)) {}

  bool On() const;
  bool Chosen() const;  // the player has switched it, either way
  void Set(bool on);

 private:
  std::string Key() const;  // empty: nobody plays

  QzMorvGame& game;
  const std::string preference;
};
