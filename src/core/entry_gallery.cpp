/*
 * Walks through the entry screens as a player would and has a picture saved at each stop. Walk
 * finds buttons by their label in the current language, and runs frames so that the interface can
 * react. Each step starts from the screen that the last one left, so ShowCharacters relies on the
 * sign-in at the end of ShowSignIn.
 */
#include "core/entry_gallery.h"

#include "core/game.h"
#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "engine/scene/scene.h"
#include "entry/creation_layout.h"
#include "entry/entry.h"
#include "entry/login_fields.h"
#include "ui/ui.h"

namespace {

constexpr double settling = 1.5;  // s

struct Walk {
  Engine& engine;
  const std::function<void(const std::string& name)>& save;
  GuiProbe screen{engine};

  void Seconds(double seconds) {
    // Measured on the engine's clock, which moves on as frames run.
    for (const double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) engine.Frame();
  }
  void Press(std::string_view hungarian, std::string_view english) {
    screen.Press(LL(hungarian, english));
    engine.Frame();
  }
  void Picture(const std::string& name) {
    Seconds(settling);
    save(name);
  }
};

void ShowSignIn(Walk& walk, LoginFields& fields) {
  const auto enter = [&](std::string_view password) {
    fields.password = MakeSecret(password);
    walk.Press("Belépés a játékba", "Enter Halvanor");
  };
  walk.Picture("rules");
  walk.Press("Elfogadom a játékszabályzatot", "I accept the game rules");
  walk.Picture("sign-in");
  fields.account = LL("Vándor", "Wanderer");
  walk.Press("Fiókjaim", "Accounts");
  walk.Press("+", "+");
  walk.Picture("sign-in-accounts");
  walk.Press("Közösség", "Community");
  // This text has 19 characters, more than the sixteen it speaks of.
  enter("longer than sixteen");
  walk.Picture("sign-in-refused");
  enter("practice");
  // Saved at once, without the 1.5 s that Picture lets pass, since the wait could be over by then.
  walk.save("sign-in-waiting");
}

void ShowCharacters(Walk& walk) {
  walk.Picture("characters");
  walk.Press("Karakter részletei", "Character details");
  walk.Picture("character-details");
  walk.Press("Üres hely", "Empty slot");
  walk.Picture("new-character");
  walk.Press("Nő", "Female");
  walk.Press("Sámán", "Shaman");
  walk.Picture("new-character-2");
  walk.screen.Tap(QzPcEntryLayout::CreateName.Center());
  walk.screen.Type(LL("Őrző", "Keeper"));
  walk.Picture("new-character-name");
}

}  // namespace

void SaveEntryPictures(Engine& engine, const std::function<void(const std::string& name)>& save) {
  Walk walk{engine, save};
  SetMessage("");
  ShowSignIn(walk, *engine.scene.FindFirst<QzMorvGame>()->entry->fields);
  ShowCharacters(walk);
}
