#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "core/room.h"
#include "engine/base/handle.h"
#include "engine/base/math.h"

class Characters;
class Texture;

// The way into the game: signing in, a channel, a character.
class Entry : public Room {
 public:
  explicit Entry(QzMorvGame& game);
  ~Entry() override;

  const std::unique_ptr<Characters> characters;  // the screens after the sign-in

  void ReadPreferences() override;
  void ForgetWorld() override;
  void Rest() override;
  void Poll() override;
  void PcEntryGUI();  // while no world can be seen

  std::string account;  // that the sign-in offers
  Handle<Texture> background;

 private:
  void DrawCharacters();
  void LoginNotice(const Rect& rect, std::string_view text) const;
};
