// The helper's window, as players use it.
#include "support/helper.h"

#include <gtest/gtest.h>

#include <thread>

#include "companions/practice_support.h"
#include "engine/device/preferences.h"
#include "engine/json/record.h"
#include "support/desk_documents.h"
#include "support/support.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

struct AskingForHelp : InTheVillage {
  // desk and helper are bound before this body runs, although they stand below it. The address and
  // certificate are set before the panel opens, so that it starts out with the practice desk.
  AskingForHelp() {
    engine.preferences.SetText("QzSupportDesk", desk.Address());
    engine.preferences.SetText("QzSupportCertificate", desk.Certificate());
    OpenPanel(Helper::panel);
    Frames(3);
  }

  PracticeSupportDesk& desk = server->Get<PracticeSupport>().Desk();
  // Held by reference across logouts: the tests rely on the same helper being there after
  // LeaveAndComeBack, only emptied.
  Helper& helper = *game.support->helper;

  // The field is pressed by what it shows, which is the hint while the draft is empty and the
  // draft itself otherwise. SetText replaces the whole draft and doesn't add to it.
  void Write(const std::string& text) {
    Press(helper.Draft().empty() ? "Ide írd a kérdésedet…" : helper.Draft());
    engine.input.VisibleKeyboard()->SetText(text);
    Frames(2);
  }
  void Ask(const std::string& text) {
    Write(text);
    Press("Küldés");
    Frames(2);
  }
  // Takes two presses, as the first only asks for confirmation.
  void HandOver() {
    Press("Ügyintézőt kérek");
    Seconds(0.5);
    Press("Átadás megerősítése");
  }
  // Logs out and in again and opens the window as the given character. 0 is the one that the tests
  // begin with; for a higher number a new one is made in that place first. Lines and draft must be
  // gone while nobody is logged in.
  void LeaveAndComeBack(int character = 0) {
    game.LeaveLoginSession();
    Seconds(1);
    EXPECT_TRUE(helper.Lines().empty());
    EXPECT_EQ(helper.Draft(), "");
    LogIn(*game.session);
    Seconds(1);
    if (character > 0) {
      const std::vector<uint8_t> name{'L', 'i', 'l', 'i'};
      game.session->CreateStarter(character, 1, name, 979110, 979100, 170411);
      Seconds(2);
    }
    game.session->SelectCharacter(character);
    Until([&] { return game.WorldShows(); });
    OpenPanel(Helper::panel);
    Seconds(1);
  }
  // Needs at least one line, so it can't be asked between logging out and opening the window
  // again.
  const std::string& LastLine() const { return helper.Lines().back().body; }
  // The desk needs real time, which frames alone don't give it, hence the sleep in each round.
  // After 3000 rounds it goes on regardless, and the test's own expectations tell what is missing.
  void UntilTheDeskHasAnswered() {
    for (int i = 0; i < 3000 && helper.Busy(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frames(1);
    }
    Frames(2);
  }
};

}  // namespace

TEST(Helper, AnswersInTheNextFrameAndLeadsThere) {
  AskingForHelp client;
  EXPECT_TRUE(client.LastLine().starts_with("Szia! Miben segíthetek?"));
  client.Ask("hol fejlodjek");
  EXPECT_NE(client.LastLine().find("-es szinten ezt próbálnám"), std::string::npos) << client.LastLine();
  EXPECT_EQ(client.helper.Draft(), "");
  client.Ask("hol van viharkard");
  // The name alone leads to item.10 and "+3" to item.13, since the grade is added to the thing's
  // number.
  EXPECT_EQ(client.helper.Reply()->source->id, "item.10") << client.LastLine();
  client.Press("Új kérdés");
  client.Frames(3);
  // Only the greeting is left.
  EXPECT_EQ(client.helper.Lines().size(), 1u);
  client.Ask("where is Viharkard+3?");
  EXPECT_EQ(client.helper.Reply()->source->id, "item.13") << client.LastLine();
  client.Ask("kamera");
  client.Press("Mutasd a beállítást");
  client.Frames(2);
  EXPECT_EQ(client.game.panel, "Beállítások");
  EXPECT_TRUE(client.Shows("Kamera érzékenysége"));
}

TEST(Helper, KeepsWhatItCouldNotUse) {
  AskingForHelp client;
  client.Ask("a jelszavam: titok12");
  // The question stays in the field, so the player can take the secret out instead of typing it
  // all again.
  EXPECT_EQ(client.helper.Draft(), "a jelszavam: titok12");
  EXPECT_EQ(client.helper.Lines().size(), 2u) << "what is secret isn't repeated";
  // With the secret still in the draft, the way to the staff is closed too: no confirmation is
  // offered.
  client.Press("Ügyintézőt kérek");
  client.Seconds(0.5);
  EXPECT_FALSE(client.Shows("Átadás megerősítése"));
  client.Ask("hogyan hívják a polgármester kutyájának a nagynénjét");
  EXPECT_FALSE(client.helper.Draft().empty()) << "the staff may want to read it";
  // What is typed now replaces the question that stayed behind; it isn't added to its end.
  client.helper.Write();
  client.engine.input.Type("hol a bolt");
  client.Frames(2);
  EXPECT_EQ(client.helper.Draft(), "hol a bolt") << "another question";

  client.Press("Új kérdés");
  client.Frames(3);
  client.Write("Amit még írok");
  // A ready-made question is asked by its button and doesn't go through the field, so it may not
  // clear what stands there.
  client.Press("Hol fejlődjek?");
  client.Frames(2);
  EXPECT_EQ(client.helper.Draft(), "Amit még írok") << "another question was asked";
}

TEST(Helper, BringsAQuestionToTheStaff) {
  AskingForHelp client;
  // Said to the helper before the staff come in, so that the message has something earlier to
  // carry along.
  client.Ask("köszi");
  client.Write("Elakadt a lovam a kapuban.\n");
  client.HandOver();
  client.UntilTheDeskHasAnswered();
  EXPECT_TRUE(client.Shows("TE"));
  ASSERT_EQ(client.helper.Lines().size(), 1u);
  // The new line at the end of the draft is cut off before the earlier question is added, or there
  // would be three in a row.
  EXPECT_EQ(client.LastLine(), "Elakadt a lovam a kapuban.\n\nKorábbi kérdés: köszi");
  EXPECT_EQ(client.helper.Draft(), "");

  client.Write("Már kijött.");
  client.Press("Küldés");
  // Written while "Már kijött." is still on its way. The desk's answer may clear only what was
  // sent, not what stands in the field by then.
  client.Write("És még valami");
  client.UntilTheDeskHasAnswered();
  EXPECT_EQ(client.LastLine(), "Már kijött.");
  EXPECT_EQ(client.helper.Draft(), "És még valami") << "it was written since";
}

// Who changes the character while a message is on its way finds it again, and nobody else does. The same
// holds for who ends the application, since it lies among the preferences.
TEST(Helper, LosesNothingWithTheCharacter) {
  AskingForHelp client;
  client.desk.Instead("");
  client.Write("Hová lett a kardom?");
  client.HandOver();
  client.Seconds(1);
  client.LeaveAndComeBack(1);
  EXPECT_EQ(client.helper.Draft(), "") << "another character wrote it";
  client.LeaveAndComeBack();
  EXPECT_EQ(client.helper.Draft(), "Hová lett a kardom?");
  client.desk.Instead("", 0);  // it may not have come that far
  client.Press("Ugyanazt újrapróbálom");
  client.UntilTheDeskHasAnswered();
  ASSERT_TRUE(client.helper.Transport()->Current());
  // Sending the same message again must leave the desk with one, not two.
  EXPECT_EQ(client.helper.Transport()->Current()->messages->size(), 1u);
  EXPECT_EQ(client.helper.Draft(), "");
}

TEST(Helper, LetsGoOfWhatTheDeskNeverTakes) {
  AskingForHelp client;
  // The desk refuses up to a hundred requests in the same way, so trying again within the test
  // can't succeed by chance.
  client.desk.Instead("HTTP/1.1 400 Bad Request\r\nContent-Length: 0\r\n\r\n", 100);
  client.Write("Hová lett a kardom?");
  client.HandOver();
  client.UntilTheDeskHasAnswered();
  client.Press("Új kérdés");
  EXPECT_TRUE(client.Shows("Ugyanazt újrapróbálom")) << "it may have arrived";
  // Only after coming back does a new question let go of the message. Its text stays as a draft,
  // and the way to the staff is open again.
  client.LeaveAndComeBack();
  client.Press("Új kérdés");
  client.Frames(3);
  EXPECT_TRUE(client.Shows("Ügyintézőt kérek"));
  EXPECT_EQ(client.helper.Draft(), "Hová lett a kardom?");
  // Once let go, the message must not return from the preferences.
  client.LeaveAndComeBack();
  EXPECT_FALSE(client.Shows("Ugyanazt újrapróbálom"));
}

TEST(Helper, ListsCasesClearOfItsButtonsAlsoAboveAKeyboard) {
  AskingForHelp client;
  QzHelpEnvelope272 answer{.ok = true, .tickets = std::vector<QzHelpTicket272>()};
  for (int id = 1; id <= 7; ++id) answer.tickets->push_back({.id = id, .status = "seen"});
  const std::string body = WriteRecord(answer);
  client.desk.Instead("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
                      body);
  client.Press("Ügyeim");
  client.UntilTheDeskHasAnswered();
  // Counts the cases that can be pressed and end above the button for the next page. One that
  // reached down to it would be left out and make the number too small.
  const auto cases = [&] {
    int clear = 0;
    const Rect next = client.screen.FindControl("›")->rect;
    for (const GuiItem& item : client.screen.Items())
      clear += item.IsControl() && item.text.starts_with('#') && item.rect.Bottom() <= next.y;
    return clear;
  };
  EXPECT_EQ(cases(), 5);
  // Set before the field is pressed, so that this brings up a keyboard on the screen. It takes
  // room from the list: five cases fit without it and two with it, so #3 has to go.
  client.engine.input.mobile = true;
  client.Press("Ide írd a kérdésedet…");
  client.Seconds(0.5);
  EXPECT_EQ(cases(), 2);
  EXPECT_FALSE(client.Shows("#3 · seen"));
  // A still higher keyboard leaves no room for a single case; none may be drawn over the buttons
  // instead.
  client.engine.input.SetKeyboardHeight(430);
  client.Frames(3);
  EXPECT_FALSE(client.Shows("#1 · seen")) << "there is no room";
}
