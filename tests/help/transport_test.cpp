/*
 * Plays a player's talk with the staff from end to end, with a practice desk that answers over
 * HTTP and a game made of a few lambdas. AtTheDesk holds both: the transport asks for a proof,
 * gets it with the next Tick, sends its request and passes the receipt on through the chat. Game
 * time moves only in Pass, while the desk answers in real time, and Settle bridges the two. The
 * tests then break one link at a time and look at what is kept, repeated or refused.
 */
#include <gtest/gtest.h>

#include <thread>

#include "companions/practice_support_desk.h"
#include "engine/base/clock.h"
#include "session/systems_document.h"
#include "support/help_transport.h"

namespace {

constexpr int64_t player = 7, begins = 1'700'000'000;
const std::string name = "e1726f6e";

// The length is counted from the body, so even a body that is broken JSON arrives whole. A header
// has to bring its own line end, because Content-Length follows it directly.
std::string Reply(std::string status, std::string body = "", std::string header = "") {
  return "HTTP/1.1 " + status + "\r\n" + header + "Content-Length: " + std::to_string(body.size()) +
         "\r\n\r\n" + body;
}

// A player at the staff's desk, without a game around them.
struct AtTheDesk {
  // Runs after the members are set up, so the transport is already open when the desk learns the
  // time. No request has gone out by then, since that takes a Tick.
  AtTheDesk() { desk.SetTime(begins); }

  Clock clock{Clock::Mode::Manual};
  PracticeSupportDesk desk;
  int64_t plays = player;
  bool takes = true;   // the game server, what is said in the chat
  bool proves = true;  // it gives a proof to whoever asks
  std::vector<std::string> said;
  QzSupportSnapshot272 told;
  std::optional<QzHelpRequest272> kept;
  // Has to stay the last member. Open uses the clock and the desk and hands out lambdas that point
  // to the fields above, so these must exist before the transport and outlive it.
  std::unique_ptr<QzHelpTransport272> transport = Open();

  std::unique_ptr<QzHelpTransport272> Open(std::optional<QzHelpRequest272> left = {}) {
    return std::make_unique<QzHelpTransport272>(
        QzHelpTransport272::Surroundings{
            .clock = clock,
            .endpoint = desk.Address(),
            .trustedCertificates = desk.Certificate(),
            .player = [this] { return plays; },
            .connected = [] { return true; },
            .askForProof =
                [this] {
                  if (proves) Prove();
                },
            .send = [this](const std::string& command) { return takes && (said.push_back(command), true); },
            .keep = [this](const auto& message) { kept = message; },
            .nameHex = name,
            .english = [] { return true; }},
        std::move(left));
  }
  // The serial goes up with every proof, since one that was seen before is not taken up again. The
  // proof is for player even while plays is another.
  void Prove() { told = {told.serial + 1, desk.Proof(player, name, 600)}; }

  void Pass(double seconds) {
    clock.Advance(seconds);
    clock.BeginFrame();
    transport->Tick(&told);
  }
  // Until the desk has answered.
  void Settle() {
    Pass(0.01);
    // Each turn takes a ten-thousandth of a second of game time, so 10,000 turns of waiting for
    // the network are one second to the transport and its time limits stay far off.
    while (transport->Pending()) {
      std::this_thread::yield();
      Pass(0.0001);
    }
  }
  size_t Messages() const { return transport->Current() ? transport->Current()->messages->size() : 0; }
};

}  // namespace

TEST(HelpTransport, SavesAQuestionAndTellsTheStaff) {
  AtTheDesk at;
  EXPECT_FALSE(at.transport->Send("x"));
  EXPECT_FALSE(at.transport->Send(std::string(1501, 'x')));
  EXPECT_FALSE(at.transport->Send("my password: hunter2"));
  EXPECT_TRUE(at.transport->Status().starts_with("Do not send passwords")) << "players are told why";
  at.transport->EmailNotify = true;
  ASSERT_TRUE(at.transport->Send("  Hol van a lovam? „Őrült”\n"));
  EXPECT_FALSE(at.transport->List()) << "one at a time";
  at.Settle();
  ASSERT_EQ(at.Messages(), 1u);
  const int64_t id = at.transport->Current()->id;
  EXPECT_EQ(at.transport->Current()->messages->front().body, "Hol van a lovam? „Őrült”");
  EXPECT_EQ(at.transport->TakeConfirmed(), "Hol van a lovam? „Őrült”");
  EXPECT_TRUE(at.transport->EmailNotify);
  EXPECT_EQ(at.transport->Status(), "Saved as #" + std::to_string(id) + ". Staff will reply here.");

  // For one second the chat refuses everything. The pieces must wait for the next second and not
  // count as sent.
  at.takes = false;
  for (int i = 0; i < 5; ++i) at.Pass(0.2);
  EXPECT_TRUE(at.said.empty());
  at.takes = true;
  for (int i = 0; i < 5; ++i) at.Pass(0.2);
  std::string receipt;
  for (const std::string& command : at.said) {
    ASSERT_LE(command.size(), 512u);
    // The piece is what follows the last space of a command. Joined in the order they were said,
    // the pieces must give the receipt that the desk recognises.
    receipt += command.substr(command.rfind(' ') + 1);
  }
  EXPECT_TRUE(at.desk.Alert(receipt)) << "whole, though it was refused at first";

  // The desk has a time of its own, apart from the game clock. Moving it lets the staff's answer
  // come due, and the 16 seconds below make the transport look.
  at.desk.SetTime(begins + 60);
  at.Pass(16);
  at.Settle();
  ASSERT_EQ(at.Messages(), 2u) << "an open case is looked at by itself";
  EXPECT_EQ(at.transport->Status(), "Staff replied.");
  ASSERT_TRUE(at.transport->List());
  at.Settle();
  EXPECT_EQ(at.transport->Tickets().size(), 1u);

  at.desk.Instead(Reply("503 Busy"));
  at.Pass(16);
  at.Settle();
  EXPECT_EQ(at.transport->Status(), "Your cases can't be refreshed now. What was saved stays saved.");
}

// Whatever happens on the way, the desk gets the message once.
TEST(HelpTransport, SendsNothingTwice) {
  const std::string cases[] = {
      "",  // silence, until the player gives up
      Reply("401 Unauthorized", "{\"error\":\"AUTH\"}"),
      Reply("302 Found", "", "Location: /elsewhere\r\n"),
      Reply("200 OK", std::string(1'048'577, ' ')),
      Reply("200 OK", "{\"ok\":true,\"ticket\":"),
      Reply("200 OK", "{\"ok\":true}"),
      Reply(
          "200 OK",
          R"({"ok":true,"ticket":{"id":5,"status":"seen","messages":[{"body":"Help!","author":"","staff":1}]}})"),
      Reply("503 Busy", "{\"error\":\"UNAVAILABLE\"}"),
  };
  for (const std::string& answer : cases) {
    AtTheDesk at;
    at.desk.Instead(answer);
    ASSERT_TRUE(at.transport->Send("Help!"));
    if (answer.empty()) {  // and another character comes and goes meanwhile
      // The first pass brings the proof, the second sends the message with it. The real pause lets
      // the request reach the desk before the character changes.
      at.Pass(0.1), at.Pass(0.1);
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
      at.plays = 8;
      at.Pass(0.1);
      EXPECT_FALSE(at.transport->Alive());
      at.plays = player;
      // The desk answers by itself again, and the new transport knows of the message only through
      // what was kept.
      at.desk.Instead("", 0);
      at.transport = at.Open(at.kept);
    } else {
      at.Settle();
    }
    EXPECT_TRUE(at.transport->Uncertain()) << answer.substr(0, 80);
    EXPECT_EQ(at.transport->TakeConfirmed(), "");
    EXPECT_FALSE(at.transport->Current());
    if (!at.transport->Inherited()) at.transport->Local();
    ASSERT_TRUE(at.transport->Uncertain()) << "it can't be left like that";

    // The new words only set off the repeat: what gets confirmed is "Help!", and the desk still
    // has one case with one message.
    ASSERT_TRUE(at.transport->Send("something else")) << "the first goes out again";
    at.Settle();
    EXPECT_FALSE(at.transport->Uncertain());
    EXPECT_FALSE(at.kept);
    EXPECT_EQ(at.transport->TakeConfirmed(), "Help!");
    EXPECT_EQ(at.Messages(), 1u) << answer.substr(0, 80);
    ASSERT_TRUE(at.transport->List());
    at.Settle();
    EXPECT_EQ(at.transport->Tickets().size(), 1u) << answer.substr(0, 80);
  }
}

// The same words in another case are another message, also when the first never left the device.
TEST(HelpTransport, WritesIntoTheCaseThatIsOpen) {
  AtTheDesk at;
  for (const char* text : {"first", "second"}) {
    at.transport->Local();
    ASSERT_TRUE(at.transport->Send(text));
    at.Settle();
  }
  const int64_t second = at.transport->Current()->id;
  const int64_t first = at.transport->Tickets().back().id;
  ASSERT_NE(first, second);

  at.proves = false;
  // The refusal makes the transport ask for a new proof, and none comes. The message is therefore
  // still waiting for one after 12 seconds and was never sent, which is why it may be dropped
  // without doubt.
  at.desk.Instead(Reply("401 Unauthorized"));
  at.transport->List();
  at.Settle();
  ASSERT_TRUE(at.transport->Send("hello?"));
  at.Pass(12.1);
  EXPECT_FALSE(at.transport->Pending());
  EXPECT_FALSE(at.transport->Uncertain());
  EXPECT_EQ(at.transport->Status(), "Authentication did not arrive. Your draft was kept; retry.");

  at.proves = true;
  ASSERT_TRUE(at.transport->Select(first));
  at.Settle();
  ASSERT_TRUE(at.transport->Send("hello?"));
  at.Settle();
  EXPECT_EQ(at.transport->Current()->id, first);
  EXPECT_EQ(at.Messages(), 2u);
}

TEST(HelpTransport, TakesOnlyWhatACaseCanBe) {
  const auto list = [](const std::string& tickets) {
    return Reply("200 OK", R"({"ok":true,"tickets":[)" + tickets + "]}");
  };
  const auto ticket = [](int id, const std::string& status = "seen") {
    return "{\"id\":" + std::to_string(id) + ",\"status\":\"" + status + "\"}";
  };
  std::string many = ticket(1);
  for (int id = 2; id <= 256; ++id) many += ',' + ticket(id);
  // One bad row costs the whole list: two tickets with the same id give none, not one. The 257th
  // has a new id, so only the number is wrong there.
  const std::pair<std::string, size_t> cases[] = {
      {list(many), 256},
      {list(many + ',' + ticket(257)), 0},
      {list(ticket(1) + ',' + ticket(1)), 0},
      {list(ticket(1, "closed")), 0},
      {list(ticket(0)), 0},
  };
  for (const auto& [answer, count] : cases) {
    AtTheDesk at;
    at.desk.Instead(answer);
    at.transport->List();
    at.Settle();
    EXPECT_EQ(at.transport->Tickets().size(), count) << answer.substr(0, 120);
  }
}

TEST(HelpTransport, TellsHowLongOneHasWaited) {
  using Message = QzHelpMessage272;
  const Message asked{"a", "", 1000, 0}, again{"b", "", 1200, 0}, answered{"c", "", 1300, 1},
      undated{"d", "", 0, 0};
  // The wait counts from the first message without an answer: at 1300 that is 300 seconds since
  // 1000, though the second message is only 100 old. Three hours are 10'800 seconds, so 11'799 is
  // still before the deadline and 11'800 is on it.
  const struct {
    std::vector<Message> messages;
    int64_t now;
    const char* begins;
  } cases[] = {
      {{asked, again}, 1299, "Saved · waiting"},
      {{asked, again}, 1300, "Waiting for staff · priority"},
      {{asked}, 11'799, "Waiting"},
      {{asked}, 11'800, "The stated 3-hour deadline"},
      {{asked, answered}, 99'999, "Staff replied."},
      {{asked, answered, again}, 1201, "Saved · waiting"},
      {{undated}, 99'999, "Saved case."},
  };
  for (const auto& [messages, now, begins] : cases) {
    const QzHelpTicket272 ticket{.id = 1, .status = "seen", .messages = messages};
    EXPECT_EQ(QzHelpTransport272::Service(&ticket, now, true).find(begins), 0u) << begins;
  }
}
