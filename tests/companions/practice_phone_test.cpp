/*
 * Finds the modules that PracticePhone adds to an engine by their names and compares what they
 * report after a few calls. The two editors have no keys of their own: open brings up the engine's
 * visible keyboard, typing goes into the editor opened last, and its text and state are read back
 * from a snapshot. Each test builds its own engine and phone.
 */
#include "companions/practice_phone.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/json/record.h"
#include "engine/modules/modules.h"
#include "session/keyboard_documents.h"

TEST(PracticePhone, TypesIntoItsOwnEditors) {
  Engine engine({.draw = false, .time = Clock::Mode::Steady});
  PracticePhone().AddTo(engine);
  auto login = engine.modules.Find("hu.skelna.mobile.QzLoginKeyboard208");
  // Reads a new snapshot at every use, so each check sees the state after the call before it.
  auto typed = [&] { return *ReadRecord<NativeLogin208>(login->Call<std::string>("snapshot")); };

  login->Call("open", PhoneObject::Activity, "Q", false, false, true);
  engine.input.VisibleKeyboard()->Type("z");
  EXPECT_EQ(typed().text, "Qz");
  EXPECT_EQ(typed().state, "open");
  // Return ends the editing and adds no line break to the text.
  engine.input.VisibleKeyboard()->Press(Key::Return);
  EXPECT_EQ(typed().text, "Qz");
  EXPECT_EQ(typed().state, "done");

  login->Call("open", PhoneObject::Activity, "", true, true, true);
  EXPECT_TRUE(typed().secret && typed().revealed);
  login->Call("conceal");
  EXPECT_FALSE(typed().revealed);
  engine.input.VisibleKeyboard()->Type("titok");
  login->Call("clear");
  EXPECT_EQ(typed().text, "");
  EXPECT_FALSE(engine.input.VisibleKeyboard());

  auto chat = engine.modules.Find("hu.skelna.mobile.QzChatKeyboard");
  // The text may have 4 letters: "Szi" is there already, so of "asztok" just the "a" fits and
  // "Szia" remains, even after close.
  chat->Call("open", PhoneObject::Activity, "Szi", "Üzenet", 4, false);
  engine.input.VisibleKeyboard()->Type("asztok");
  chat->Call("close");
  const auto line = *ReadRecord<NativeChatV182>(chat->Call<std::string>("snapshot"));
  EXPECT_EQ(line.text, "Szia");
  EXPECT_EQ(line.state, "closed");
}

TEST(PracticePhone, KeepsWhichRulesWereAccepted) {
  Engine engine({.draw = false, .time = Clock::Mode::Steady});
  PracticePhone().AddTo(engine);
  auto receipt = engine.modules.Find("hu.skelna.mobile.QzRulesReceipt237");
  EXPECT_EQ(receipt->Call<std::string>("read", PhoneObject::Activity, false), "");
  EXPECT_TRUE(receipt->Call<bool>("accept", PhoneObject::Activity, false, "5f"));
  EXPECT_EQ(receipt->Call<std::string>("read", PhoneObject::Activity, false), "5f");
}

TEST(PracticePhone, TellsWhatMemoryIsUsed) {
  Engine engine({.draw = false, .time = Clock::Mode::Steady});
  PracticePhone().AddTo(engine);
  // The bound tells KiB from MiB: a process of 50 MiB has to report 51200, while 50 would fail.
  EXPECT_GT(engine.modules.Find("android.os.Debug")->Call<int64_t>("getPss"), 1024);  // KiB
}
