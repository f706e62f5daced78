/*
 * Checks that a new world shows nothing left from the former one, and that the same character
 * keeps unfinished texts. BusyVillage plays in a practice village and records the server's
 * documents as text; a Visitor then replays them under an epoch of choice, so two clients can be
 * given the same world. One client acts in the former world and moves on, the other only ever sees
 * the next. Seen collects their texts by place, and the two collections have to agree.
 */
#include <gtest/gtest.h>

#include "control/control.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "inventory/quick_desk.h"
#include "session/chat_document.h"
#include "session/quest_document.h"
#include "session/systems_document.h"
#include "social/social.h"
#include "tests/support/in_the_village.h"
#include "tests/support/logged_in.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

using Documents = std::map<std::string, std::string>;

// What the village tells of somebody who shops, trades and reads journals.
Documents BusyVillage() {
  InTheVillage client;
  client.Seconds(1);
  for (const char* journal : {"Kalóz krónika", "Sárkánynevelde", "Yonah precizitása"}) {
    OpenPanel(journal);
    client.Seconds(2);
  }
  TryCloseJourneyPanel();
  client.Seconds(1);
  const auto tap = [&](std::string_view name) {
    // The name must belong to somebody in the world's state, because the result of the search is
    // used directly.
    TapOn(client, std::ranges::find(client.game.state->actors, name, &QzActorSnapshot::name)->id);
  };
  Documents documents;
  const auto keep = [&](std::initializer_list<const char*> names) {
    // Files each answer under the name of the call that gave it. Enter later hands it to the
    // session under that same name.
    for (const char* name : names) documents[name] = client.server->Call<std::string>(name);
  };
  // Taken before the trading starts. The shop follows once its panel is open and the systems come
  // last, so that they hold the exchange with Anna.
  keep({"tick", "inventory", "skills", "quickSlots", "emotions", "letters", "movementWindow"});
  tap("Kalmár");
  client.Reply("1.   Mutasd az árudat!");
  EXPECT_TRUE(client.Until([&] { return client.game.panel == "Bolt"; })) << client.game.panel;
  keep({"shop"});

  TryCloseJourneyPanel();
  client.Seconds(1);
  client.WalkTo({7, -1});
  client.game.control->Look(90, 34);
  client.Frames(2);
  tap("Anna");
  client.Press("Kereskedés");
  client.Seconds(2.5);
  QzSystems systems = *ReadRecord<QzSystems>(client.server->Call<std::string>("systems"));
  systems.progression273.receipts.clear();  // gifts that were seen in one world aren't news in the next
  documents["systems"] = WriteRecord(systems);
  return documents;
}

// Somebody in a world of that number, in which nothing moves.
struct Visitor : LoggedIn {
  void Enter(const Documents& documents, int epoch) {
    // What Seen lists as asked should stem from this entry alone.
    session->calls.clear();
    // Copies name and text, so the documents stay at epoch 1 and can be used for another entry.
    for (auto [name, text] : documents) {
      // The comma belongs to the pattern: without it, 1 would also match the start of 12. For
      // epoch 2, "worldEpoch":1, becomes "worldEpoch":2, wherever it stands in the document.
      const std::string was = R"("worldEpoch":1,)", is = "\"worldEpoch\":" + std::to_string(epoch) + ',';
      // Goes on behind what was just written. With epoch 1 old and new text are the same, and a
      // search from the same place would find it for ever.
      for (size_t at = 0; (at = text.find(was, at)) != text.npos; at += is.size())
        text.replace(at, was.size(), is);
      session->Says(name, text);
    }
    // At a second entry the former world may still show, and the wait below would be over at once.
    // The new documents get half a second to arrive first.
    Seconds(0.5);
    Until([this] { return game.WorldShows(); });
    Seconds(1);
  }
  void Open(std::string_view panel) {
    OpenPanel(panel);
    Seconds(0.5);
  }
  // One step back may lead to another panel, so this repeats until none is open or the closing is
  // refused.
  void Close() {
    while (!game.panel.empty() && TryCloseJourneyPanel()) continue;
    Seconds(0.5);
  }
  // On the screen and in each panel, and at last what the server was asked for.
  std::map<std::string, std::string> Seen() {
    std::map<std::string, std::string> seen;
    const auto keep = [&](const auto& texts, std::string_view where) {
      for (const std::string& text : texts)
        if (!text.starts_with("Lv "))  // over heads, where names give way to each other
          (seen[std::string(where)] += text) += '\n';
    };
    keep(screen.Texts(), "world");
    std::set<std::string> asked;
    // Cuts a call at its first comma or closing bracket, so a call such as move(1,2) would count
    // as "move(1". In a set, repeated calls count once, and it doesn't matter how often a document
    // was polled. This happens before the panels are opened, so what they ask for isn't included.
    for (const std::string& call : session->calls) asked.insert(call.substr(0, call.find_first_of(",)")));
    asked.erase("emotions(");  // the same in all worlds
    keep(asked, "asked");
    for (const PanelRow& row : game.ui->panels.rows) {
      if (row.names[0] == "Rendszerüzenetek") continue;      // stays readable
      if (row.names[0] == "Mobilos hibajelentés") continue;  // counts what the whole run has done
      Open(row.names[0]);
      keep(screen.Texts(), row.names[0]);
      Close();
    }
    return seen;
  }
};

// What the player does in the former world, and what comes of it. Each goes on from the one before.
struct Deed {
  // Has to be on the screen or be the current message once the deed is done.
  const char* seen;
  void (*act)(Visitor& client);
};
const Deed deeds[] = {
    {"700",
     [](Visitor& client) {
       client.Press("Yang megadása");
       client.Seconds(0.5);
       // Taps at a fixed position, as other deeds do. It has to follow when the layout of the
       // window changes.
       client.screen.Tap({600, 267});
       client.screen.Type("700");
     }},
    {"Smaragdvért+6",
     [](Visitor& client) {
       client.Open("Bolt");
       client.Press("Felszerelés");
       client.screen.Tap({184, 384});
     }},
    {"125%",
     [](Visitor& client) {
       client.Open("Térkép");
       client.Press("+");
     }},
    {"Jégsárkány",
     [](Visitor& client) {
       client.Open("Sárkánynevelde");
       client.Press("Következő ›");
     }},
    {"Acélhegyű nyíl",
     [](Visitor& client) {
       client.Open("Leltár");
       // The stack is found by the text "500" in the inventory, and the tap brings up its name.
       client.screen.Tap(client.screen.FindText("500")->rect.Center());
     }},
    {"Suttogás",
     [](Visitor& client) {
       client.session->Says("shop", "{}");
       client.Close();
       client.game.control->selection.PlayerTappedV166(
           *std::ranges::find(client.game.state->actors, "Anna", &QzActorSnapshot::name));
       client.Seconds(0.5);
     }},
    {"Képességváltás elküldve; szerverválaszra várunk.",
     [](Visitor& client) { client.screen.Tap(client.game.hud->HudSkillRect(0).Center()); }},
    {"Félig írt válasz",
     [](Visitor& client) {
       // The [INPUT] in the source gives the quest a field to write in, which leaves a
       // half-written answer behind.
       client.session->Says("quest", QzQuest{.serial = 4, .source = "Mi a neved?\n[INPUT]"});
       client.Seconds(0.5);
       client.screen.Tap({900, 212});
       client.screen.Type("Félig írt válasz");
     }},
};

TEST(NewWorld, ShowsAndAsksForNothingOfTheOneBefore) {
  const Documents former = BusyVillage();
  Documents next = former;
  // The last deed makes the session tell of a quest. Without an empty one here, that quest would
  // be told in the next world too, and the newcomer never had it.
  next["quest"] = "{}";
  Visitor newcomer;
  newcomer.Enter(next, 2);
  const auto expected = newcomer.Seen();

  Visitor client;
  client.Enter(former, 1);
  for (const Deed& deed : deeds) {
    deed.act(client);
    // Proves that the deed took effect. Otherwise the comparison below could succeed because there
    // was nothing to forget.
    EXPECT_TRUE(client.Shows(deed.seen) || client.game.ui->messageText == deed.seen) << deed.seen;
  }
  client.Enter(next, 2);
  const auto seen = client.Seen();
  // A place that the client lacks makes at() throw, so a missing panel fails the test as well.
  for (const auto& [where, texts] : expected) EXPECT_EQ(seen.at(where), texts) << where;
}

TEST(NewWorld, OpensNoWindowOfTheOneBeforeWhileItsDocumentsAreLate) {
  const Documents former = BusyVillage();
  for (const char* late : {"inventory", "skills", "systems"}) {
    Visitor client;
    client.Enter(former, 1);
    // The trade in the former documents has opened a window, so there is something that could
    // wrongly stay or come back.
    ASSERT_NE(client.game.panel, "");
    Documents next = former;
    QzSystems systems = *ReadRecord<QzSystems>(former.at("systems"));
    systems.exchange = {};
    next["systems"] = WriteRecord(systems);
    next["shop"] = "{}";
    // Comes after the systems and the shop are written, because for "systems" it replaces the
    // document made just above. The empty text stands for one that hasn't arrived.
    next[late] = "";
    client.Enter(next, 2);
    EXPECT_EQ(client.game.panel, "") << late;
  }
}

// The character stays the same here, so drafts outlive the change of world: "Félbe" in the chat
// and "Épp" to Bence. The test with another character expects the opposite.
TEST(NewWorld, LeavesWhatIsHalfWritten) {
  Documents documents = BusyVillage();
  QzChat chat{.sessionId = 1,
              .whispers = {{.serial = 1, .peer = "Bence", .text = "Jössz?", .direction = "incoming"}}};
  documents["chat"] = WriteRecord(chat);
  Visitor client;
  client.Enter(documents, 1);
  client.Open("Csevegés");
  client.screen.Tap(client.screen.FindText("Írj üzenetet…")->rect.Center());
  client.screen.Type("Félbe");
  client.game.social->whispers.Talk("Bence");
  client.Seconds(0.5);
  client.screen.Tap(client.screen.FindText("Írd ide az üzeneted…")->rect.Center());
  client.screen.Type("Épp");
  // Added to the list that already has Bence's whisper, so the next world tells of serial 1 again.
  // It must not count as unread a second time, while Réka's serial 2 is new.
  chat.whispers.push_back({.serial = 2, .peer = "Réka", .text = "Itt vagy?", .direction = "incoming"});
  documents["chat"] = WriteRecord(chat);
  client.Enter(documents, 2);
  EXPECT_EQ(client.game.social->whispers.Inbox().Count("Bence"), 0) << "it was read";
  client.Open("Privát üzenetek");
  EXPECT_EQ(client.game.social->whispers.Peer(), "Réka") << "she still waits for an answer";
  client.Open("Csevegés");
  EXPECT_TRUE(client.Shows("Félbe"));
  client.game.social->whispers.Talk("Bence");
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("Épp"));
}

// What the player leaves behind in each panel: something typed into every field, and each list turned.
void LeaveTraces(Visitor& client) {
  // Compared as whole texts, which is why "Következő" is listed with one space and with two.
  constexpr std::string_view hints[] = {"Írj üzenetet…", "Ide írd a kérdésedet…", "Keresés a listában…",
                                        "Játékos neve…"},
                             onward[] = {"›", "Tovább ›", "Következő ›", "Következő  ›"};
  const auto fill = [&](auto wanted) {
    // The places are gathered before the first tap, since tapping and typing change the items that
    // the loop goes through.
    std::vector<Vec2> places;
    for (const GuiItem& item : client.screen.Items())
      if (wanted(item)) places.push_back(item.rect.Center());
    for (const Vec2& place : places) {
      client.screen.Tap(place);
      client.screen.Type("7");
    }
  };
  for (const PanelRow& row : client.game.ui->panels.rows) {
    client.Open(row.names[0]);
    // A field is known by its kind or by the hint it shows. The second pass reads the screen anew,
    // after the typing, and looks for controls that turn a list onward.
    fill([&](const GuiItem& item) {
      return item.kind == GuiItem::Kind::TextField || std::ranges::count(hints, item.text) > 0;
    });
    fill([&](const GuiItem& item) { return item.IsControl() && std::ranges::count(onward, item.text) > 0; });
    client.Close();
  }
}

TEST(NewWorld, AnotherCharacterFindsNothingOfTheOneBefore) {
  Documents former = BusyVillage(), next = former;
  QzWorldSnapshot world = *ReadRecord<QzWorldSnapshot>(former.at("tick"));
  // Makes this another character although the name stays, so what the client keeps for a player
  // has to go by the id.
  ++world.main->playerId;
  next["tick"] = WriteRecord(world);
  next["chat"] = "{}";
  former["chat"] = WriteRecord(
      QzChat{.sessionId = 1,
             .whispers = {{.serial = 1, .peer = "Bence", .text = "Jössz?", .direction = "incoming"}}});
  Visitor newcomer;
  newcomer.Enter(next, 2);
  const auto expected = newcomer.Seen();

  Visitor client;
  client.Enter(former, 1);
  LeaveTraces(client);
  // Choices that a panel could remember. Each is left at something the newcomer would not find
  // there.
  for (const auto& [panel, choice] : {std::pair{"Leltártípus", "2"},
                                      {"Leltártípus", "Kövek"},
                                      {"Csevegés", "Hívás"},
                                      {"PC képességfejlesztés", "Lélekkő · G–X11"},
                                      {"Gyorslap", "D"}}) {
    client.Open(panel);
    client.Press(choice);
  }
  client.game.social->whispers.Talk("Bence");
  client.Seconds(0.5);
  client.Press("Írd ide az üzeneted…");
  client.screen.Type("Titok");
  client.Close();
  client.session->Says("shop", "{}");  // who trades can't sort
  // Ends the exchange as well, for the same reason as the shop, but in a copy that keeps the rest
  // of the systems.
  QzSystems systems = *client.game.systems;
  systems.exchange = {};
  client.session->Says("systems", systems);
  client.Open("Leltártípus");
  client.Press("Rendezés / halmozás…");
  EXPECT_TRUE(client.Shows("Halmozás"));
  client.game.items->quickDesk->OpenQuickDesk256(4);
  client.Close();
  // Goes by way of the character selection, then enters the next world with the other id.
  client.Adopt(WriteRecord(QzWorldSnapshot{.stage = "select"}));
  client.Enter(next, 2);
  const auto seen = client.Seen();
  // The newcomer was never in the former world, so a draft, a choice or the name of a whisperer
  // that remained would make the texts differ at that place.
  for (const auto& [where, texts] : expected) EXPECT_EQ(seen.at(where), texts) << where;
}

}  // namespace
