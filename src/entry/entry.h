#pragma once
#include <string>
#include <string_view>

#include "core/room.h"
#include "engine/base/handle.h"
#include "engine/base/math.h"

class Texture;

// The way into the game: signing in, a channel, a character.
class Entry : public Room {
 public:
  using Room::Room;

  void ReadPreferences() override;
  void PcEntryGUI();  // while no world can be seen

  std::string account;  // that the sign-in offers
  Handle<Texture> background;

 private:
  void LoginNotice(const Rect& rect, std::string_view text) const;
};
