/*
 * Drives the session bridge with scripted module answers and checks what it accepts, what it calls
 * and what it tells the player. Says and Fails set the answer to an operation, which stays until
 * it is replaced; a frame or a direct call then makes the bridge ask for it. The outcome is read
 * from the returned value, LastError, the held world and the module's list of calls. Tables mostly
 * build a new ScriptedSession for each row, so that an earlier row's error or world can't hide a
 * later result.
 */
#include "session/session.h"

#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/scene/scene.h"
#include "session/snapshot_policy.h"
#include "tests/session/scripted_session.h"

namespace {

constexpr const char* playing = R"({"stage":"playing","worldEpoch":7,"main":{"id":5,"x":1,"y":2}})";
// This is for text that parses but breaks a rule. Text that doesn't parse gives an error with the
// exception's name instead.
constexpr const char* refused = "Érvénytelen Halvanor-állapot. A kapcsolat biztonságosan leállt.";

// The first actor is written before the loop, so a count below 1 still gives one.
std::string Actors(int count) {
  std::string text = R"({"stage":"select","actors":[{})";
  for (int i = 1; i < count; ++i) text += ",{}";
  return text + "]}";
}

}  // namespace

TEST(Session, AcceptsOnlySoundDocuments) {
  // An empty error means accepted. A world at the error stage is accepted too, and its message
  // becomes LastError. The position is judged only when playing: x of 1e39, too large for a float,
  // passes at the select stage and is refused at playing. 4096 actors are the most that is taken.
  // The 8 << 20 spaces push a good document over the size limit, which is reported with the same
  // words as an empty text.
  const struct {
    std::string document, error;
  } cases[] = {
      {R"({"stage":"idle"})", ""},
      {R"({"stage":"select","main":{"x":1e39}})", ""},
      {playing, ""},
      {Actors(4096), ""},
      {R"({"stage":"error","message":"Túl sok kapcsolat."})", "Túl sok kapcsolat."},
      {R"({"stage":"error"})", ""},
      {Actors(4097), refused},
      {R"({"stage":"Idle"})", refused},
      {R"({})", refused},
      {" null ", refused},
      {R"({"stage":"idle","testOnly":true})", refused},
      {R"({"stage":"playing"})", refused},
      {R"({"stage":"playing","main":{"x":1,"y":2}})", refused},
      {R"({"stage":"playing","main":{"id":5,"x":1e39}})", refused},
      {R"({"stage":"playing","main":{"id":5,"y":2147483648}})", refused},
      {R"({"stage":"idle",)", "Állapotfeldolgozási hiba: FormatError"},
      {R"({"stage":"idle","level":2147483648})", "Állapotfeldolgozási hiba: FormatError"},
      {"", "Hiányos vagy túl nagy világállapot."},
      {R"({"stage":"idle"})" + std::string(8 << 20, ' '), "Hiányos vagy túl nagy világállapot."},
  };
  for (const auto& [document, error] : cases) {
    SCOPED_TRACE(document.substr(0, 80));
    ScriptedSession session;
    // A first world puts the sequence at 1, so a refusal can be seen to leave both the held world
    // and the count alone.
    ASSERT_TRUE(session.bridge.TryAcceptWorldSnapshot(R"({"stage":"characters"})"));
    const auto before = session.bridge.WorldSnapshot();
    const bool accepted = session.bridge.TryAcceptWorldSnapshot(document);
    EXPECT_EQ(accepted, error.empty() || error == "Túl sok kapcsolat.");
    EXPECT_EQ(session.bridge.LastError(), error);
    EXPECT_EQ(session.bridge.WorldSnapshot() == before, !accepted);
    EXPECT_EQ(session.bridge.SnapshotSequence(), accepted ? 2u : 1u);
  }
}

TEST(Session, PollsUntilADocumentIsRefused) {
  ScriptedSession session;
  // The world is ready before the login, so an empty list of calls shows that the bridge didn't
  // ask, not that there was nothing to tell.
  session.module->Says("tick", playing);
  session.engine.Frame();
  EXPECT_TRUE(session.module->calls.empty());  // no session yet

  ASSERT_TRUE(session.Login());
  session.engine.Frame();
  ASSERT_TRUE(session.bridge.WorldSnapshot());
  EXPECT_EQ(session.bridge.WorldSnapshot()->worldEpoch, 7);

  const auto held = session.bridge.WorldSnapshot();
  // An empty answer means that nothing is new; the held world stays.
  session.module->Says("tick", "");
  session.engine.Frame();
  session.module->Fails("tick", "TimeoutError");
  session.engine.Frame();
  EXPECT_EQ(session.bridge.WorldSnapshot(), held);  // nothing new, and a call that failed, end nothing
  EXPECT_EQ(session.bridge.LastError(), "Android-híd hiba: TimeoutError");

  session.module->Says("tick", R"({"stage":"nowhere"})");
  // Cleared so that the comparison below sees only the calls made from the refused document on.
  session.module->calls.clear();
  session.engine.Frame();
  session.engine.Frame();
  // Two frames give one tick(): the refusal disconnects within the first frame, and the second
  // asks nothing more.
  EXPECT_EQ(session.module->calls, (std::vector<std::string>{"tick()", "disconnect()"}));
  EXPECT_FALSE(session.bridge.SessionStarted());
  // The first was the playing world. The second is the bridge's own error world, by which the
  // refusal reaches the player.
  EXPECT_EQ(session.bridge.SnapshotSequence(), 2u);
  EXPECT_EQ(session.bridge.WorldSnapshot()->stage, "error");
  EXPECT_EQ(session.bridge.WorldSnapshot()->message, refused);
}

TEST(Session, KeepsNoOldDocuments) {
  ScriptedSession session;
  session.module->Says("tick", Actors(4096));
  ASSERT_TRUE(session.Login());
  // Each frame replaces a world of 4096 actors, so an old one that is still held shows up in the
  // heap.
  auto heapAfter = [&](int documents) {
    for (int i = 0; i < documents; ++i) session.engine.Frame();
    return session.engine.device.HeapUse().allocated;
  };
  // Ten documents go first, so that buffers which grow once are already counted in the starting
  // value.
  const int64_t before = heapAfter(10);
  // 1500 documents, one a frame.
  constexpr int minute = 60 * 25;
  EXPECT_LT(heapAfter(minute) - before, 1 << 20);  // one of them takes more than that
  // The heap limit proves something only if every frame really took a document: 10 + 1500.
  EXPECT_EQ(session.bridge.SnapshotSequence(), 10u + minute);
}

TEST(Session, EndsWithItsComponent) {
  ScriptedSession session;
  ASSERT_TRUE(session.Login());
  session.bridge.GetNode().Destroy();
  session.engine.Frame();
  // disconnect() must be the last call, so no poll may follow once the component is gone.
  EXPECT_EQ(session.module->calls.back(), "disconnect()");
}

TEST(Session, LogsInOrSaysWhyNot) {
  const std::string fallback = "A Halvanor-kapcsolat nem indítható. Ellenőrizd az internetkapcsolatot.";
  // The state is what tick tells after the login. When the login is refused, only an error stage
  // with a message replaces the general text; an error stage without one doesn't.
  const struct {
    std::string account, answer, state, error;
  } cases[] = {
      {"Qz", "true", "", ""},
      {"", "true", "", "Írd be a Halvanor-fiók felhasználónevét."},
      {"Qz", "false", "", fallback},
      {"Qz", "false", R"({"stage":"idle"})", fallback},
      {"Qz", "false", R"({"stage":"error"})", fallback},
      {"Qz", "false", R"({"stage":"error","message":"Hibás jelszó."})", "Hibás jelszó."},
      {"Qz", "fails", "", "Android-híd hiba: TimeoutError"},
      {"Qz", "other rules", "", "A kliens harci modulja nem egyezik a verzióval. Frissítsd a tesztklienst."},
  };
  for (const auto& [account, answer, state, error] : cases) {
    SCOPED_TRACE(answer + state);
    ScriptedSession session;
    session.module->Says("tick", state);
    if (answer == "false") session.module->Says("login", false);
    if (answer == "fails") session.module->Fails("login", "TimeoutError");
    // The login fails because the module refuses the systemAction. The failing disconnect that
    // follows must not replace that reason with its own.
    if (answer == "other rules") {
      session.module->Says("systemAction", false);
      session.module->Fails("disconnect", "TimeoutError");
    }
    const std::vector<uint8_t> name(account.begin(), account.end()), token{1};
    std::vector<uint8_t> password{'p', 'w'};
    EXPECT_EQ(session.bridge.LoginRaw(name, password, token), error.empty());
    EXPECT_EQ(session.bridge.SessionStarted(), error.empty());
    EXPECT_EQ(session.bridge.LastError(), error);
    // LoginRaw overwrites the caller's password in place and keeps its length. That holds on each
    // path in the table, also when the account is empty.
    EXPECT_EQ(password, (std::vector<uint8_t>{0, 0}));
  }
}

TEST(Session, ARefusedLoginOpensNoWorld) {
  ScriptedSession session;
  session.module->Says("login", false);
  // After a refused login the bridge may look at tick for the reason, but it must not take a
  // playing world from it.
  session.module->Says("tick", playing);  // the module still holds the last session's world
  EXPECT_FALSE(session.Login());
  EXPECT_FALSE(session.bridge.WorldSnapshot());
  // The same refusal with an error world does get through, since that carries the reason.
  session.module->Says("tick", R"({"stage":"error","message":"Hibás jelszó."})");
  EXPECT_FALSE(session.Login());
  EXPECT_EQ(session.bridge.WorldSnapshot()->message, "Hibás jelszó.");
}

TEST(Session, ChecksTheConnectionWithoutAnAccount) {
  ScriptedSession session;
  session.module->Says("check", false);
  session.module->Says("tick", R"({"stage":"idle"})");
  EXPECT_FALSE(session.bridge.CheckTestConnection());
  EXPECT_EQ(session.bridge.LastError(),
            "A Halvanor szervere nem érhető el. Ellenőrizd az internetkapcsolatot.");
  session.module->Fails("check", "TimeoutError");
  EXPECT_FALSE(session.bridge.CheckTestConnection());
  EXPECT_EQ(session.bridge.LastError(), "Kapcsolatpróba-hiba: TimeoutError");

  // A new success must also clear the error that the failed checks left.
  session.module->Says("check", true);
  session.module->Says("tick", R"({"stage":"checked"})");
  EXPECT_TRUE(session.bridge.CheckTestConnection());
  EXPECT_EQ(session.bridge.LastError(), "");
  // The checked connection is polled like a session, so one frame brings in its world.
  session.engine.Frame();
  EXPECT_EQ(session.bridge.WorldSnapshot()->stage, "checked");
  session.module->calls.clear();
  // While that connection is open, another check is turned down before the module is called.
  EXPECT_FALSE(session.bridge.CheckTestConnection());
  EXPECT_TRUE(session.module->calls.empty());
}

TEST(Session, TellsThatTheWorldIsPreparedWhenThatIsWaitedFor) {
  ScriptedSession session;
  ASSERT_TRUE(session.Login());
  // The login's own calls are dropped, so the list shows just what MarkWorldPrepared does.
  session.module->calls.clear();
  session.bridge.MarkWorldPrepared();
  EXPECT_TRUE(session.module->calls.empty());
  // The world is handed over directly instead of through a frame, so no tick() gets into the calls
  // compared below.
  session.bridge.TryAcceptWorldSnapshot(R"({"stage":"world-loading"})");
  session.module->Fails("worldPrepared", "TimeoutError");
  session.bridge.MarkWorldPrepared();
  EXPECT_EQ(session.module->calls, std::vector<std::string>{"worldPrepared()"});
  EXPECT_EQ(session.bridge.LastError(), "Pályabetöltési hiba: TimeoutError");
}

TEST(Session, EntersOnlyWithACharacterThatIsStillListed) {
  const std::string settled = R"("selection233":{"schema":233,"ready":true},)";
  // Both characters have slot 2, so the slot alone can't tell that 9 was meant: slot and id must
  // both match.
  const std::string listed = R"("characters":[{"slot":2,"id":8},{"slot":2,"id":9}]})";
  // The columns are what tick tells, what the module answers to select, and the expected error. If
  // the module refuses, the world's own message is preferred to the general one. Rows where select
  // would answer true yet an error is expected show checks that the bridge makes itself.
  const struct {
    std::string state;
    bool selects;
    std::string error;
  } cases[] = {
      {R"({"stage":"select",)" + settled + listed, true, ""},
      {"", false, "A karakterlista ellenőrzése még tart. A belépés rövidesen elérhető lesz."},
      {R"({"stage":"select",)" + settled + listed, false, "A belépési kérés nem küldhető el."},
      {R"({"stage":"select","message":"Tele a csatorna.",)" + settled + listed, false, "Tele a csatorna."},
      {R"({"stage":"select",)" + settled + R"("characters":[{"slot":1,"id":9}]})", true,
       "A karakterlista megváltozott. Válaszd ki újra a karakteredet."},
      {R"({"stage":"select","selection233":{"schema":233,"creating":true}})", true,
       "A szerver létrehozza a karakteredet. Kérlek, várj."},
      {R"({"stage":"characters",)" + settled + listed, true,
       "A karakterlista ellenőrzése még tart. A belépés rövidesen elérhető lesz."},
      {R"({"stage":"error","message":"Vége."})", true, "Vége."},
      {"{", true, "Állapotfeldolgozási hiba: FormatError"},
  };
  for (const auto& [state, selects, error] : cases) {
    SCOPED_TRACE(state);
    ScriptedSession session;
    ASSERT_TRUE(session.Login());
    // No frame runs between this and the choice, so SelectCharacter has to fetch the list itself
    // instead of trusting an older one.
    session.module->Says("tick", state);
    session.module->Says("select", selects);
    EXPECT_EQ(session.bridge.SelectCharacter(2, 9), error.empty());
    EXPECT_EQ(session.bridge.LastError(), error);
  }

  ScriptedSession session;
  ASSERT_TRUE(session.Login());
  // Without an id the choice rests on a list held before the call. The first attempt fails
  // although tick has a good list ready; after a frame it succeeds, even when tick has nothing
  // new.
  session.module->Says("tick", R"({"stage":"select",)" + settled + listed);
  EXPECT_FALSE(session.bridge.SelectCharacter(2));  // nothing is known yet
  session.engine.Frame();
  session.module->Says("tick", "");
  EXPECT_TRUE(session.bridge.SelectCharacter(2));  // nothing is new
}

TEST(Session, ReadsDocumentsOnlyWithinASession) {
  ScriptedSession session;
  // Scripted before the login, so the first empty result comes from the lack of a session and not
  // from the module.
  session.module->Says("inventory", "{}");
  EXPECT_EQ(session.bridge.ReadInventory(), "");
  ASSERT_TRUE(session.Login());
  EXPECT_EQ(session.bridge.ReadInventory(), "{}");
  session.module->Fails("inventory", "TimeoutError");
  EXPECT_EQ(session.bridge.ReadInventory(), "");
  EXPECT_EQ(session.bridge.LastError(), "Android-híd hiba: TimeoutError");
}

TEST(Session, MovesByValidAnswersOnly) {
  // The id is the largest that 32 unsigned bits hold, so reading it as a signed int would spoil
  // it.
  const std::string sound = R"("known":true,"worldEpoch":7,"id":4294967295,"x":10,"y":20,)";
  // limitCm is valid from 20 to 33020, both included. In a receipt the serial must not be 0, and
  // accepted must agree with the reason: true goes with "accepted" and false with another one. The
  // padded row is refused for its length alone.
  const struct {
    std::string operation, answer;
    bool valid;
  } cases[] = {
      {"movementWindow", "{" + sound + R"("limitCm":20})", true},
      {"movementWindow", "{" + sound + R"("limitCm":33020})", true},
      {"movementWindow", "{" + sound + R"("limitCm":19.9})", false},
      {"movementWindow", "{" + sound + R"("limitCm":33020.5})", false},
      {"movementWindow", "{" + sound + R"("limitCm":1e39})", false},
      {"movementWindow", "{" + sound + R"("limitCm":20,"positionRevision":-1})", false},
      {"movementWindow", "{" + sound + R"("limitCm":20,"id":0})", false},
      {"movementWindow", "", false},
      {"movementWindow", "{", false},
      {"moveChecked", "{" + sound + R"("serial":1,"accepted":true,"reason":"accepted"})", true},
      {"moveChecked", "{" + sound + R"("serial":1,"reason":"rate"})", true},
      {"moveChecked", "{" + sound + R"("serial":1,"accepted":true,"reason":"rate"})", false},
      {"moveChecked", "{" + sound + R"("serial":1,"reason":"accepted"})", false},
      {"moveChecked", "{" + sound + R"("serial":0,"reason":"rate"})", false},
      {"moveChecked", "{" + sound + R"("serial":1,"reason":"rate"})" + std::string(1024, ' '), false},
  };
  ScriptedSession session;
  ASSERT_TRUE(session.Login());
  const auto ask = [&](const std::string& operation) {
    return operation == "moveChecked" ? session.bridge.MoveChecked(10, 20, 90, true).has_value()
                                      : session.bridge.ReadMovementWindow().has_value();
  };
  // One session serves all rows: an invalid answer gives no value, but it neither sets an error
  // nor ends the session for the next row.
  for (const auto& [operation, answer, valid] : cases) {
    session.module->Says(operation, answer);
    EXPECT_EQ(ask(operation), valid) << operation << answer.substr(0, 200);
    EXPECT_EQ(session.bridge.LastError(), "");
  }
  // The last row asked moveChecked, so the last call shows how its arguments were passed on.
  EXPECT_EQ(session.module->calls.back(), "moveChecked(10, 20, 90.000000f, true)");
  // A call that fails, unlike an invalid answer, does set LastError, with a different text for
  // each operation.
  session.module->Fails("moveChecked", "TimeoutError");
  EXPECT_FALSE(ask("moveChecked"));
  EXPECT_EQ(session.bridge.LastError(), "Mozgáshíd hiba: TimeoutError");
  session.module->Fails("movementWindow", "TimeoutError");
  EXPECT_FALSE(ask("movementWindow"));
  EXPECT_EQ(session.bridge.LastError(), "Mozgásidőzítés hiba: TimeoutError");
}

TEST(Session, AsksAtMostOnceAFrame) {
  // The clock keeps its state in elapsed, so the order of the lines matters. A frame of 1 s holds
  // 25 intervals of 0.04 s, yet just one more poll is due after it, so a long pause isn't followed
  // by a burst.
  float elapsed = 0;
  EXPECT_TRUE(QzMobilePollClock::Due(elapsed, 1, 0.04f));
  EXPECT_TRUE(QzMobilePollClock::Due(elapsed, 0, 0.04f));  // one interval of credit is left
  EXPECT_FALSE(QzMobilePollClock::Due(elapsed, 0, 0.04f));
  EXPECT_FALSE(QzMobilePollClock::Due(elapsed, 0.03f, 0.04f));
  // A negative step makes nothing due, and on the next line an interval of NaN still ends in a
  // poll.
  EXPECT_FALSE(QzMobilePollClock::Due(elapsed, -1, 0.04f));
  EXPECT_TRUE(QzMobilePollClock::Due(elapsed, 0.01f, NAN));
  // The interval of 5 s is cut to 0.2 s, so two steps of 0.1 s are enough.
  EXPECT_FALSE(QzMobilePollClock::Due(elapsed, 0.1f, 5));  // at most 0.2 s
  EXPECT_TRUE(QzMobilePollClock::Due(elapsed, 0.1f, 5));
}
