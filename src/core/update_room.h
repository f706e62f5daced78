#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"

class QzMorvGame;

// Explains a failed or interrupted start, offers a program update, and has the buttons for both.
class UpdateRoom {
 public:
  explicit UpdateRoom(QzMorvGame& game) : game(game) {}

  void UpdateRoom248(const Rect& safe, bool english);
  void GoBack();  // out of it, if the game can be played as it is

  std::string entryStatus248;  // why a button did nothing

 private:
  bool Offered() const;      // a program update waits for an answer
  bool Interrupted() const;  // start-up has failed
  bool Required() const;
  bool CanLeave() const;
  void DrawTexts(const Rect& panel, bool english);
  std::string_view Title(bool english) const;
  std::string_view Detail(bool english) const;
  std::string_view Status(bool english) const;
  void DrawButtons(const Rect& panel, bool english);
  void PressPrimary(bool english);
  void PressLeave();

  QzMorvGame& game;
};
