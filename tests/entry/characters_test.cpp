/*
 * Plays character selection, creation and deletion through the whole client, by pressing what the
 * screen shows and reading what it shows next. Choosing talks to a practice session that answers
 * by itself. Listed sends world snapshots written by the test, so delays, refusals and lost
 * connections can be staged. Its tests change the list and then call Tell, which sends it and lets
 * half a second pass.
 */
#include "entry/characters.h"

#include <gtest/gtest.h>

#include "companions/practice_session.h"
#include "engine/device/files.h"
#include "engine/modules/modules.h"
#include "entry/character_selection.h"
#include "entry/creation_layout.h"
#include "entry/entry.h"
#include "platform/platform.h"
#include "session/world_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/client.h"
#include "tests/support/log_in.h"
#include "tests/support/logged_in.h"
#include "ui/canvas.h"
#include "ui/ui.h"

namespace {

// A player who has signed in to the practice server, where a warrior waits.
struct Choosing : Client {
  // The practice session is put in place before any time passes, and the second after LogIn leaves
  // room for the list to arrive.
  Choosing() {
    engine.modules.Add("hu.skelna.mobile.ClientNative", std::make_shared<PracticeSession>(engine.clock));
    Seconds(1);
    LogIn(*game.session);
    Seconds(1);
  }
  // Typing adds to what the field already holds: after "vándor", a second call with "_2" gives
  // "vándor_2".
  void Name(std::string_view name) {
    screen.Tap(QzPcEntryLayout::CreateName.Center());
    screen.Type(name);
    Press("Kész");
  }
  void TypeCode(std::string_view code) {
    // The code field is tapped by its place, so this point has to follow when the deletion dialog
    // is laid out anew.
    screen.Tap({640, 411});
    screen.Type(code);
    Press(Key::Return);
  }
};

TEST(Characters, ANewOneIsMadeAndEntersTheWorld) {
  Choosing player;
  player.Seconds(0.5);
  player.Press("Üres hely");
  player.Press("Nő");
  player.Press("Sámán");
  player.Name("Zsófi");
  player.Press("ELLENŐRZÉS");
  player.Seconds(1);
  player.Press("LÉTREHOZÁS");
  ASSERT_TRUE(player.Until([&] { return player.Shows("Belépés a világba"); }));
  EXPECT_TRUE(player.Shows("Sámán  ·  Szint: 1"));
  player.Press("Belépés a világba");
  EXPECT_TRUE(player.Until([&] { return player.game.WorldShows(); }));
  EXPECT_EQ(player.game.state->main->name, "Zsófi");
}

// The offline start sets the measure: if it takes 100 frames, a player who has signed in may take
// 106.
TEST(Characters, EnteringTakesNoLongerThanTheOfflineStart) {
  const auto framesToWorld = [](Client& client) {
    const int before = client.engine.clock.Frame();
    client.Until([&] { return client.game.WorldShows(); });
    return client.engine.clock.Frame() - before;
  };
  Client alone;
  // The routine starts once the game has booted, so the time for booting stays out of the count.
  alone.Until([&] { return alone.game.gameBootReady; });
  alone.game.StartRoutine(alone.game.platform->Offline());
  const int offline = framesToWorld(alone);
  Choosing player;
  player.Press("Belépés a világba");
  EXPECT_LE(framesToWorld(player), offline + 6) << "which the server takes";
}

TEST(Characters, BackClosesWhatLiesOverTheList) {
  Choosing player;
  player.Seconds(0.5);
  // After each Escape the details are opened and closed again, which takes a list with no dialog
  // left over it.
  for (const char* dialog : {"Üres hely", "Karakter törlése…"}) {
    player.Press(dialog);
    player.Frames(1);
    player.Press(Key::Escape);
    player.Press("Karakter részletei");
    player.Press("Részletek bezárása");
  }
  // With nothing left to close, going back leaves the list itself and ends the session.
  player.Press(Key::Escape);
  EXPECT_EQ(player.game.Stage(), "idle");
}

TEST(Characters, TheWayBackLeadsToTheSignIn) {
  Choosing player;
  player.Press("‹ Vissza");
  player.Frames(1);
  EXPECT_EQ(player.game.Stage(), "idle");

  LogIn(*player.game.session);
  player.Seconds(1);
  player.Press("Karakter törlése…");
  player.TypeCode("1234567");
  player.Seconds(1);
  player.Press("VÉGLEG TÖRLÖM: Vándor");
  // This way out is taken while the deletion is still unanswered, so leaving must not depend on
  // the answer.
  player.Press("Vissza a bejelentkezéshez");
  player.Frames(1);
  EXPECT_EQ(player.game.Stage(), "idle");
}

TEST(Characters, ATakenNameLeavesTheOtherChoices) {
  Choosing player;
  player.Seconds(0.5);
  player.Press("Üres hely");
  player.Press("Sura");
  // The waiting warrior is called Vándor, so the name counts as taken although its case differs.
  player.Name("vándor");
  player.Press("ELLENŐRZÉS");
  player.Seconds(1);
  player.Press("LÉTREHOZÁS");
  ASSERT_TRUE(player.Until([&] { return player.Shows("Ez a név már foglalt."); }));
  EXPECT_TRUE(player.Shows("vándor"));
  player.Name("_2");
  player.Press("ELLENŐRZÉS");
  EXPECT_TRUE(player.Shows("vándor_2 · Sura\nHagyományos viselet\nHagyományos frizura\nPusztai farkas"));
}

// A wrong code ends with its reason and leaves the dialog open, so the second code is typed
// without opening it again. After the right one the list is empty and shows its welcome.
TEST(Characters, ADeletionTellsHowItEnded) {
  Choosing player;
  player.Press("Karakter törlése…");
  player.TypeCode("7654321");
  player.Seconds(1);
  player.Press("VÉGLEG TÖRLÖM: Vándor");
  EXPECT_TRUE(player.Shows("Vissza a bejelentkezéshez")) << "nothing else can be done now";
  ASSERT_TRUE(player.Until([&] { return player.Shows("Hibás törlőkód. A gyakorlófiókoké: 1234567"); }));
  player.TypeCode("1234567");
  player.Seconds(1);
  player.Press("VÉGLEG TÖRLÖM: Vándor");
  EXPECT_TRUE(player.Until([&] { return player.Shows("A karakter törlődött."); }));
  EXPECT_TRUE(player.Shows("Itt kezdődik a kalandod"));
}

TEST(Characters, ADeletionNeedsItsCode) {
  Choosing player;
  player.Press("Karakter törlése…");
  // Six digits are one too few, so the press sends nothing and the dialog stays.
  player.TypeCode("123456");
  player.Seconds(1);
  player.Press("VÉGLEG TÖRLÖM: Vándor");
  EXPECT_TRUE(player.Shows("Mégse · a karakter marad"));
  // Leaving the app and coming back closes the dialog, along with the code typed into it.
  player.engine.SetPaused(true);
  player.engine.SetPaused(false);
  player.Frames(2);
  EXPECT_FALSE(player.Shows("Mégse · a karakter marad")) << "nobody else shall find the dialog open";
}

// A list that the test writes.
struct Listed : LoggedIn {
  // A list from which one can enter: the schema is 233 and ready is set. TheListHasToBeSettled
  // spoils these one at a time.
  QzWorldSnapshot list{.stage = "select",
                       .characters = {{.slot = 1, .level = 30, .race = 1, .id = 7, .name = "Lili"}},
                       .selection233 = {.schema = 233, .ready = true}};
  void Tell() {
    session->Says("tick", list);
    Seconds(0.5);
  }
};

TEST(Characters, OneThatIsGoneMeanwhileDoesNotEnter) {
  Listed client;
  client.Tell();
  QzWorldSnapshot without = client.list;
  without.characters.clear();
  client.session->Says("tick", without);  // which is read just before the request goes out
  // Called directly and before the next frame, so the client still holds the list with Lili while
  // the one without her is waiting. The choice has to be checked against the newer list before a
  // request goes out.
  client.game.entry->characters->selection->EnterSelection196();
  client.Frames(3);
  EXPECT_TRUE(client.Shows("A karakterlista megváltozott. Válaszd ki újra a karakteredet."));
  EXPECT_EQ(client.session->Calls("select"), 0);
}

TEST(Characters, ALostConnectionDoesNotTellHowADeletionEnded) {
  Listed client;
  client.list.deletion = {.status = "pending", .slot = 1, .id = 7};
  client.Tell();
  // This snapshot has no characters either. Their absence must not be read as a deletion that
  // succeeded, so the message about the connection has to win.
  client.session->Says("tick", QzWorldSnapshot{.stage = "error", .message = "Megszakadt a kapcsolat."});
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("Megszakadt a kapcsolat."));
}

TEST(Characters, ASlowServerIsNotTakenForOneThatRefusesToDelete) {
  Listed client;
  client.Tell();
  client.Press("Karakter törlése…");
  client.screen.Tap({640, 411});
  client.screen.Type("1234567");
  client.Press(Key::Return);
  client.Seconds(1);
  client.Press("VÉGLEG TÖRLÖM: Lili");
  // The server has said nothing for five seconds and Lili is still in the last list, which must
  // not be taken for a refusal. Success is read from the next list, where she is gone.
  client.Seconds(5);
  EXPECT_TRUE(client.Shows("Kérés elküldve; szerverválaszra várunk."));
  EXPECT_TRUE(client.Shows("Vissza a bejelentkezéshez")) << "nothing is asked twice";
  client.list.characters.clear();
  client.Tell();
  EXPECT_TRUE(client.Shows("A karakter törlődött."));
}

// The deletion is first reported as over while Lili is still listed, and the list without her
// comes some frames later. A client that judged by the first snapshot would report a failure.
TEST(Characters, TheListMayFollowTheEndOfADeletion) {
  Listed client;
  client.list.deletion = {.status = "pending", .slot = 1, .id = 7};
  client.Tell();
  client.list.deletion = {};
  client.session->Says("tick", client.list);
  client.Frames(3);
  client.list.characters.clear();
  client.Tell();
  EXPECT_TRUE(client.Shows("A karakter törlődött."));
}

TEST(Characters, WhatKeepsThemFromEnteringIsTold) {
  Listed client;
  // The doubtful deletion concerns slot 2, not Lili in slot 1, and still keeps her from being
  // shown as ready.
  client.list.deletion = {.status = "uncertain", .slot = 2, .id = 9};
  client.list.message = "Egy törlés kimenetele bizonytalan.";
  client.Tell();
  EXPECT_TRUE(client.Shows("Egy törlés kimenetele bizonytalan."));
  EXPECT_FALSE(client.Shows("Készen áll a belépésre"));
}

TEST(Characters, TheListHasToBeSettled) {
  Listed client;
  for (const auto& [change, text] :
       {std::pair<void (*)(QzWorldSnapshot&), const char*>{
            [](auto& list) { list.selection233.ready = false; },
            "A karakterlista ellenőrzése még tart. A belépés rövidesen elérhető lesz."},
        {[](auto& list) { list.selection233.creating = true; },
         "A szerver létrehozza a karakteredet. Kérlek, várj."},
        {[](auto& list) { list.selection233.schema = 232; },
         "A karakterlista ellenőrzése még tart. A belépés rövidesen elérhető lesz."}}) {
    // The settled list is put back after each case, so just one condition is broken at a time. The
    // button is pressed regardless, and no request may go out.
    const QzWorldSnapshot settled = client.list;
    change(client.list);
    client.Tell();
    EXPECT_TRUE(client.Shows(text));
    client.Press("Belépés a világba");
    EXPECT_EQ(client.session->Calls("select"), 0);
    client.list = settled;
  }
}

TEST(Characters, OneWhoseMapIsMissingIsNotSentThere) {
  Listed client;
  // This position lies on no map that the client has, so the reason must be known before the
  // server is asked.
  client.list.characters[0].x = client.list.characters[0].y = 5000000;
  client.Tell();
  client.Press("Belépés a világba");
  EXPECT_EQ(client.session->Calls("select"), 0);
  client.game.language = "en";
  SetMessage("Character deleted.");  // which doesn't hide the reason
  client.Seconds(0.2);
  const GuiItem* reason = client.screen.FindText(
      "This character's Morv map package is still missing. You can choose another one; this one won't be "
      "moved. Test position: 5000000, 5000000.");
  ASSERT_TRUE(reason);
  // The sentence with its coordinates is long, so it is also checked that all of it fits its
  // place.
  EXPECT_FALSE(reason->Clipped());
}

TEST(Characters, AModelThatCannotBeReadKeepsNobodyFromTheWorld) {
  Listed client;
  const ScratchFolder folder;
  std::filesystem::create_directories(folder / "models/assassin");
  // The file is there but is no model, so reading it fails. It is written before the list arrives,
  // when the client comes to show Lili.
  WriteFile(folder / "models/assassin/model.gr2", "damaged");
  client.Download(folder / "");
  client.Tell();
  EXPECT_TRUE(
      client.Shows("Az eredeti karaktermodell nem tölthető be. A már meglévő karakter belépése ettől még "
                   "elérhető lehet."));
  client.Press("Belépés a világba");
  EXPECT_EQ(client.session->Calls("select"), 1);
}

TEST(Characters, AConnectionLostOnTheWayIntoTheWorldIsTold) {
  Listed client;
  client.Tell();
  client.Press("Belépés a világba");
  client.list.stage = "connecting-game";
  client.Tell();
  EXPECT_TRUE(client.Shows("Betöltés..."));
  client.session->Says("tick", QzWorldSnapshot{.stage = "error", .message = "Megszakadt a kapcsolat."});
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("Megszakadt a kapcsolat."));
  // The stage is still connecting-game, so the client goes through it once more before the list
  // returns.
  client.Tell();
  client.list.stage = "select";
  client.Tell();
  EXPECT_TRUE(client.Shows("Belépés a világba")) << "one can try again";
}

TEST(Characters, ARefusedEntryIsNotWaitedFor) {
  Listed client;
  client.Tell();
  client.Press("Belépés a világba");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Betöltés..."));
  // The stage stays at select, so the message alone tells that the entry was refused.
  client.list.message = "A csatorna megtelt.";
  client.Tell();
  EXPECT_TRUE(client.Shows("A csatorna megtelt."));
  client.Press("Belépés a világba");
  // No new snapshot comes after this press and the old one holds the same message, so the waiting
  // has to end by time.
  client.Seconds(6);
  EXPECT_TRUE(client.Shows("A csatorna megtelt.")) << "once more";
  client.Press("Belépés a világba");
  client.list.stage = "entering-game";
  client.Tell();
  client.list.stage = "select";
  client.Tell();
  // Longer than the wait that ends the session in the next test. The return to select must have
  // stopped that wait, or the list would be gone.
  client.Seconds(41);
  EXPECT_TRUE(client.Shows("Belépés a világba"));
}

TEST(Characters, AServerThatIsNeverReadyEndsTheSession) {
  Listed client;
  client.list.stage = "creating";
  client.Tell();
  client.Seconds(41);
  EXPECT_EQ(client.game.Stage(), "idle");
}

TEST(Characters, ANewOneThatTheServerForgetsEndsTheSession) {
  Listed client;
  client.list.characters.clear();
  client.Tell();
  client.Seconds(0.5);
  client.Press("Üres hely");
  client.Frames(1);
  client.screen.Tap(QzPcEntryLayout::CreateName.Center());
  client.screen.Type("Zsófi");
  client.Press("Kész");
  client.Press("ELLENŐRZÉS");
  client.Seconds(1);
  client.Press("LÉTREHOZÁS");
  // The limit lies between 39 and 41 seconds: just before it the client still waits, just after it
  // the session ends with the reason. The test sends no list in the meantime.
  client.Seconds(39);
  EXPECT_TRUE(client.Shows("A szerver visszaigazolására várunk…"));
  client.Seconds(2);
  EXPECT_TRUE(
      client.Shows("A Halvanor nem válaszolt időben. Ellenőrizd az internetkapcsolatot és próbáld újra."));
  EXPECT_EQ(client.game.Stage(), "idle");
}

}  // namespace
