#pragma once
#include <string_view>

class QzMorvGame;

// When the character may act by itself.
class Automation {
 public:
  explicit Automation(QzMorvGame& game) : game(game) {}

  bool AutomationAllowed() const;                   // nothing that is open needs the player
  bool AutoPickupAllowed() const;                   // the same, but also on the pages of functions
  bool AutoPanelAllowedV155() const;                // whatever is open, while the player is there
  bool WorldAllowed(std::string_view panel) const;  // as if that panel were open
  bool Acts() const;                                // it does by itself now what the player could do

 private:
  bool MayAct(std::string_view panel) const;

  QzMorvGame& game;
};
