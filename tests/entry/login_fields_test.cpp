/*
 * Plays both login fields through the running game. Keys, typed text and button presses go in
 * through the client, and the outcome is read from the LoginFields object, from the texts on the
 * screen and from the number of login calls that reached the session. A test builds its own
 * client, so nothing typed in one reaches the next.
 */
#include "entry/login_fields.h"

#include <gtest/gtest.h>

#include "engine/modules/local_module.h"
#include "entry/entry.h"
#include "session/world_document.h"
#include "tests/support/at_the_harbour.h"

namespace {

struct Fields : testing::Test {
  AtTheHarbour client;
  // Bound once when the fixture is built: client must stay declared above it, and the entry must
  // keep this same object throughout the test.
  LoginFields& fields = *client.game.entry->fields;
};

TEST_F(Fields, OnlyWhoIsDoneWithTheNameIsAskedForThePassword) {
  client.Press("Felhasználónév…");
  client.screen.Type("Vándor");
  client.Press(Key::Escape);
  EXPECT_FALSE(fields.Editing());
  EXPECT_EQ(fields.account, "Vándor");  // what is typed stays
  client.Press("Vándor");
  client.Press(Key::Return);
  EXPECT_TRUE(fields.Editing(true));
}

TEST_F(Fields, KeysOfADesktopLeadThroughThemAndSignIn) {
  client.Press(Key::Tab);
  client.screen.Type("Vándor");
  client.Press(Key::Tab);
  client.screen.Type("titok");
  client.Press(Key::Tab);
  // The argument tells the fields apart: true asks for the password, false for the name. The third
  // Tab has gone round from the password to the name, so the first Return below only moves on and
  // the second one signs in.
  EXPECT_TRUE(fields.Editing(false));
  EXPECT_EQ(fields.account, "Vándor");
  client.Press(Key::Return);
  EXPECT_EQ(client.session->Calls("login"), 0);
  client.Press(Key::Return);
  EXPECT_EQ(client.session->Calls("login"), 1);
}

TEST_F(Fields, WhoIsDoneOnAPhoneSignsInWithTheButton) {
  client.engine.input.mobile = true;
  client.Press("Felhasználónév…");
  for (const char* typed : {"Vándor", "titok"}) client.Type(typed, Key::Return);
  EXPECT_EQ(client.session->Calls("login"), 0);
  client.Press("Belépés a játékba");
  EXPECT_EQ(client.session->Calls("login"), 1);
}

TEST_F(Fields, ThePasswordIsHiddenAgainWhenThePlayerLeaves) {
  client.FillIn("Vándor", "titok");
  fields.ShowPassword(true);
  client.Frames(1);
  EXPECT_FALSE(client.Shows("•••••"));
  client.engine.SetPaused(true);
  client.engine.SetPaused(false);
  client.Frames(1);
  EXPECT_TRUE(client.Shows("•••••"));
}

TEST_F(Fields, ThePasswordIsHiddenAgainAfterALogin) {
  client.session->Says("tick", QzWorldSnapshot{.stage = "error", .message = "Hibás jelszó."});
  client.FillIn("Vándor", "titok");
  fields.ShowPassword(true);
  client.Press("Belépés a játékba");
  client.Seconds(1);
  client.Press("Jelszó megadása…");
  // Five letters again, though six bytes in UTF-8, so that five dots stand for this new password
  // too.
  client.screen.Type("másik");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("•••••"));
}

TEST_F(Fields, AnEditorThatFailsIsClosed) {
  auto editor = std::make_shared<LocalModule>();  // knows no other operation
  client.engine.modules.Add("hu.skelna.mobile.QzLoginKeyboard208", editor);
  client.Press("Felhasználónév…");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("A biztonságos beviteli mező nem nyitható meg. Próbáld újra."));

  editor->On("open", [](PhoneObject, std::string_view, bool, bool, bool) {});
  // An unfinished JSON text is forgiven and the editor stays open; only the exception further down
  // closes it.
  editor->On("snapshot", [] { return std::string("{"); });
  client.Press("Felhasználónév…");
  client.Frames(2);
  EXPECT_TRUE(fields.Editing()) << "the next answer may be whole";
  editor->On("snapshot", []() -> std::string { throw ModuleError("gone"); });
  client.Frames(1);
  EXPECT_FALSE(fields.Editing());
}

}  // namespace
