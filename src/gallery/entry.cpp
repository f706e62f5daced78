/*
 * Walks through signing in, creating a character and trying to delete it, pressing what a player
 * would press, and hands each picture's name to the caller's save. Walk bundles the engine, the
 * probe and save for the steps. The steps form one chain: the characters need the sign-in before
 * them, and the deletion needs the character just created. The scene has to hold a QzMorvGame
 * already.
 */
#include "gallery/entry.h"

#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "engine/scene/scene.h"
#include "entry/creation_layout.h"
#include "entry/entry.h"
#include "entry/login_fields.h"
#include "game/game.h"
#include "ui/ui.h"

namespace {

constexpr double settling = 1.5;  // s

struct Walk {
  Engine& engine;
  const std::function<void(const std::string& name)>& save;
  // Built from engine, which therefore has to be declared before it.
  GuiProbe screen{engine};

  void Seconds(double seconds) {
    for (const double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) engine.Frame();
  }
  void Press(std::string_view hungarian, std::string_view english) {
    screen.Press(LL(hungarian, english));
    engine.Frame();
  }
  void Picture(const std::string& name) {
    // Lets movements and answers come to rest first; states that soon pass go to save directly,
    // one frame after the press.
    Seconds(settling);
    save(name);
  }
};

void ShowSignIn(Walk& walk, LoginFields& fields) {
  const auto enter = [&](std::string_view password) {
    // The password goes straight into the fields rather than through the keyboard, and is set anew
    // at each try.
    fields.password = Secret(password);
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
  enter("longer than sixteen");
  walk.Picture("sign-in-refused");
  enter("practice");
  walk.save("sign-in-waiting");
}

void ShowCreation(Walk& walk) {
  walk.Press("Üres hely", "Empty slot");
  walk.Picture("new-character");
  walk.Press("Nő", "Female");
  walk.Press("Sámán", "Shaman");
  // Three rounds over three rows, so each row is tapped three times, 24 units inside its right
  // edge.
  for (int step = 0; step < 3; ++step)
    for (int row = 0; row < 3; ++row) {
      const Rect choice = QzPcEntryLayout::Choice(row);
      walk.screen.Tap({choice.Right() - 24, choice.Center().y});
    }
  walk.screen.Tap(QzPcEntryLayout::CreateName.Center());
  // The button that deletes the character carries this name, so ShowCharacters must press the same
  // one.
  walk.screen.Type("Zsófi");
  walk.Picture("new-character-name");
  walk.Press("Kész", "Done");
  walk.screen.Tap(QzPcEntryLayout::MountModel.Center());
  walk.Picture("new-character-mount");
  walk.Press("×", "×");
  walk.Press("ELLENŐRZÉS", "REVIEW CHOICES");
  walk.Picture("new-character-review");
  walk.Press("LÉTREHOZÁS", "CREATE CHARACTER");
  walk.save("new-character-sent");
}

void ShowCharacters(Walk& walk) {
  walk.Picture("characters-none");
  ShowCreation(walk);
  walk.Picture("characters");
  walk.Press("Karakter részletei", "Character details");
  walk.Picture("character-details");
  walk.Press("Karakter törlése…", "Delete character…");
  walk.Picture("delete-character");
  walk.screen.Tap({640, 411});  // the code's field
  walk.screen.Type("7654321");
  walk.Press("Kész", "Done");
  walk.Press("VÉGLEG TÖRLÖM: Zsófi", "PERMANENTLY DELETE: Zsófi");
  walk.save("delete-character-sent");
  walk.Picture("delete-character-refused");
}

}  // namespace

void SaveEntryPictures(Engine& engine, const std::function<void(const std::string& name)>& save) {
  Walk walk{engine, save};
  SetMessage("");
  ShowSignIn(walk, *engine.scene.FindFirst<QzMorvGame>()->entry->fields);
  ShowCharacters(walk);
}
