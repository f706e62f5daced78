#include "core/entry_gallery.h"

#include "core/game.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "engine/scene/scene.h"
#include "session/character_policy.h"
#include "session/session.h"
#include "ui/language_pick.h"

namespace {

constexpr double settling = 1.5;  // s

struct Walk {
  Engine& engine;
  QzMorvGame& game;
  GuiProbe screen{engine};

  void Seconds(double seconds) {
    for (const double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) engine.Frame();
  }
};

}  // namespace

void SaveEntryPictures(Engine& engine, const std::function<void(const std::string& name)>& save) {
  Walk walk{engine, *engine.scene.FindFirst<QzMorvGame>()};
  std::vector<uint8_t> account{'g', 'a', 'l', 'l', 'e', 'r', 'y'}, password = account;
  walk.game.session->LoginRaw(account, password, account);
  walk.Seconds(settling);
  const auto picture = [&](const std::string& name) {
    walk.Seconds(settling);
    save(name);
  };
  picture("characters");
  walk.screen.Press(LL("Karakter részletei", "Character details"));
  picture("character-details");
  walk.screen.Press(LL("Üres hely", "Empty slot"));
  picture("new-character");
  walk.screen.Press(LL("Nő", "Female"));
  walk.screen.Press(LL("Sámán", "Shaman"));
  picture("new-character-2");
}
