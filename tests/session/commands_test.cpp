/*
 * Holds the session's commands to their limits, with a scripted module that writes down the calls
 * it gets. The commands in the table run after one login and then again without a session, and
 * what the module wrote down is compared as text. Separate tests cover deleting a character, where
 * the code is wiped from the caller's memory, and reviewed actions, which can be sent once and
 * only while the review still holds.
 */
#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "session/reviewed_system_action.h"
#include "tests/session/scripted_session.h"

namespace {

using Bridge = QzMorvSessionBridge;

// Builds names, messages and codes where mostly the length matters. A letter of 0 gives what a
// wiped code looks like.
std::vector<uint8_t> Text(size_t length, uint8_t letter = 'a') {
  return std::vector<uint8_t>(length, letter);
}
// The values are all 1, as the rows that use it are about how many numbers an action takes.
std::vector<int32_t> Numbers(size_t count) { return std::vector<int32_t>(count, 1); }

// 2 to the power of 32, one more than the largest unsigned 32-bit number, 4294967295, which other
// rows use as the highest value allowed.
constexpr int64_t tooMany = 4294967296;

}  // namespace

// Each command at the edge of what is allowed, and just beyond: what isn't allowed asks the module nothing.
TEST(Commands, AreCheckedBeforeTheyAreSent) {
  // How many numbers fit depends on the action: teleport refuses five, melee_root takes five but
  // not six, and mall_password_v163 takes six. Many rows come in pairs, the last value that passes
  // and the first that doesn't, such as shop position 119 and 120 or cell 224 and 225 for a sale.
  // When a limit changes, both rows of its pair have to move.
  const struct {
    // Gets the bridge as an argument, so the same rows can run again after the session has ended.
    std::function<bool(Bridge&)> command;
    // The call exactly as the module writes it down, or empty if the command must return false and
    // reach nobody. An L marks a 64-bit number. Target 4294967295 arrives as -1, the same 32 bits
    // read as signed, while an item count of that size stays 4294967295L.
    std::string sent;
  } cases[] = {
      {[](Bridge& b) { return b.SystemAction("teleport", {11}); }, R"(systemAction("teleport", [11]))"},
      {[](Bridge& b) { return b.SystemAction("mall_close_v163"); }, R"(systemAction("mall_close_v163", []))"},
      {[](Bridge& b) { return b.SystemAction(""); }, ""},
      {[](Bridge& b) { return b.SystemAction(std::string(33, 'a')); }, ""},
      {[](Bridge& b) { return b.SystemAction("teleport", Numbers(5)); }, ""},
      {[](Bridge& b) { return b.SystemAction("melee_root", Numbers(5)); },
       R"(systemAction("melee_root", [1 1 1 1 1]))"},
      {[](Bridge& b) { return b.SystemAction("melee_root", Numbers(6)); }, ""},
      {[](Bridge& b) { return b.SystemAction("mall_password_v163", Numbers(6)); },
       R"(systemAction("mall_password_v163", [1 1 1 1 1 1]))"},
      {[](Bridge& b) { return b.SystemAction("item_bulk_v149", Numbers(5)); }, ""},
      {[](Bridge& b) { return b.SystemAction("switchbot_plan_v160", Numbers(19)); }, ""},
      {[](Bridge& b) { return b.SelectLoginChannel239(5); }, R"(systemAction("login_channel239", [5]))"},
      {[](Bridge& b) { return b.SelectLoginChannel239(6); }, ""},
      {[](Bridge& b) { return b.SetLanguage(2); }, "language(2)"},
      {[](Bridge& b) { return b.SetLanguage(0); }, ""},
      {[](Bridge& b) { return b.CreateStarter(3, 7, Text(24), 979110, 979131, 170460); },
       "createStarter(3, 7, <aaaaaaaaaaaaaaaaaaaaaaaa>, 979110, 979131, 170460)"},
      {[](Bridge& b) { return b.CreateStarter(4, 7, Text(24), 979110, 979131, 170460); }, ""},
      {[](Bridge& b) { return b.CreateStarter(3, 8, Text(24), 979110, 979131, 170460); }, ""},
      {[](Bridge& b) { return b.CreateStarter(3, 7, Text(25), 979110, 979131, 170460); }, ""},
      {[](Bridge& b) { return b.CreateStarter(3, 7, Text(2, '|'), 979110, 979131, 170460); }, ""},
      {[](Bridge& b) { return b.CreateStarter(3, 7, Text(2), 979131, 979110, 170460); }, ""},
      {[](Bridge& b) { return b.Target(4294967295); }, "target(-1)"},
      {[](Bridge& b) { return b.Target(0); }, "target(0)"},
      {[](Bridge& b) { return b.Target(-1); }, ""},
      {[](Bridge& b) { return b.Target(tooMany); }, ""},
      {[](Bridge& b) { return b.Restart(); }, "restart()"},
      {[](Bridge& b) { return b.CloseShop(); }, "closeShop()"},
      {[](Bridge& b) { return b.OpenQuest(3, 1); }, "openQuest(3, 1)"},
      {[](Bridge& b) { return b.UseSkill(1); }, "useSkill(1)"},
      {[](Bridge& b) { return b.UseSkill(0); }, ""},
      {[](Bridge& b) { return b.UseItemChecked(0, 1, 0, 27001); }, "useItemChecked(0, 1, 0, 27001L)"},
      {[](Bridge& b) { return b.UseItemChecked(0, 1, -1, 27001); }, ""},
      {[](Bridge& b) { return b.UseItemChecked(0, 1, 0, 0); }, ""},
      {[](Bridge& b) { return b.MoveItem(0, 300, 584, 27001, 4294967295); },
       "moveItem(0, 300, 584, 27001L, 4294967295L)"},
      {[](Bridge& b) { return b.MoveItem(0, 224, 225, 27001, 1); }, ""},    // another bag
      {[](Bridge& b) { return b.MoveItem(0, 3465, 3466, 27001, 1); }, ""},  // worn
      {[](Bridge& b) { return b.MoveItem(0, 3, 3, 27001, 1); }, ""},
      {[](Bridge& b) { return b.MoveItem(0, 3, 4, 27001, tooMany); }, ""},
      {[](Bridge& b) { return b.BuyShop(0, 119); }, "buyShop(0, 119)"},
      {[](Bridge& b) { return b.BuyShop(0, 120); }, ""},
      {[](Bridge& b) { return b.BuyShopBulk(1, 2, 0, 200000); }, "buyShopBulk(1, 2, 0, 200000)"},
      {[](Bridge& b) { return b.BuyShopBulk(1, 2, 0, 200001); }, ""},
      {[](Bridge& b) { return b.SellShop(1, 2, 224, 27001, 1); }, "sellShop(1, 2, 224, 27001L, 1L)"},
      {[](Bridge& b) { return b.SellShop(1, 2, 225, 27001, 1); }, ""},
      {[](Bridge& b) { return b.SellShop(1, -1, 224, 27001, 1); }, ""},
      {[](Bridge& b) { return b.OfflineManage(1, 2, "owner", {}, {}); },
       R"(offlineManage(1, 2, "owner", <>, []))"},
      {[](Bridge& b) { return b.OfflineManage(1, 2, "rename", Text(33), {}); }, ""},
      {[](Bridge& b) { return b.OfflineManage(1, 2, "create", {}, Numbers(1502)); }, ""},
      {[](Bridge& b) { return b.OfflineShopAction(1, "click", 9); }, R"(offlineShopAction(1, "click", 9))"},
      {[](Bridge& b) { return b.OfflineShopAction(1, "buy", 9); }, ""},
      {[](Bridge& b) { return b.PerformEmotion(1, 0); }, "performEmotion(1, 0)"},
      {[](Bridge& b) { return b.PerformEmotion(0, 0); }, ""},
      {[](Bridge& b) { return b.SendChatRaw(0, Text(2)); }, "sendChat(0, <aa>)"},
      {[](Bridge& b) { return b.SendChatRaw(0, {}); }, ""},
      {[](Bridge& b) { return b.SendChatRaw(0, Text(513)); }, ""},
      {[](Bridge& b) { return b.WhisperRaw(Text(1), Text(2)); }, "whisper(<a>, <aa>)"},
      {[](Bridge& b) { return b.WhisperRaw(Text(25), Text(2)); }, ""},
      {[](Bridge& b) { return b.PartyAction(0, "leave", 5); }, R"(partyAction(0, "leave", 5))"},
      {[](Bridge& b) { return b.PartyAction(0, "", 5); }, ""},
      {[](Bridge& b) { return b.QuestAnswer(0, 254); }, "questAnswer(0, 254)"},
      {[](Bridge& b) { return b.QuestAnswer(-1, 0); }, ""},
      {[](Bridge& b) { return b.QuestInput(0, {}); }, "questInput(0, <>)"},
      {[](Bridge& b) { return b.QuestInput(-1, {}); }, ""},
  };
  ScriptedSession session;
  ASSERT_TRUE(session.Login());
  // Logging in makes calls of its own, which would otherwise be counted against the first row.
  session.module->calls.clear();
  for (const auto& [command, sent] : cases) {
    const size_t row = &command - &cases[0].command;
    EXPECT_EQ(command(session.bridge), !sent.empty()) << "row " << row;
    // TakeCalls also empties the list, so each row is compared with its own calls alone. This
    // catches a command that returns false but has sent something, and one that sends twice.
    EXPECT_EQ(session.module->TakeCalls(), sent.empty() ? std::vector<std::string>{} : std::vector{sent});
  }

  // Without a session only the first steps of a login pass.
  session.bridge.Disconnect();
  // Cleared after disconnecting, so that a call made on the way out isn't mixed with what the
  // commands send.
  session.module->calls.clear();
  // The results are ignored here, as the list of calls tells enough: of the rows that passed
  // before, only choosing a login channel and setting the language still reach the module.
  for (const auto& [command, sent] : cases) command(session.bridge);
  EXPECT_EQ(session.module->calls,
            (std::vector<std::string>{R"(systemAction("login_channel239", [5]))", "language(2)"}));
}

TEST(Commands, DeleteACharacterAndForgetTheCode) {
  ScriptedSession session;
  ASSERT_TRUE(session.Login());
  // The first row has the highest slot and id that pass and a code of seven characters, signs
  // included. Each of the others breaks one rule: slot 4, id 0, a space in the code, or a code of
  // six characters.
  const struct {
    int slot;
    int64_t id;
    std::string code;
    bool sent;
  } cases[] = {{3, 4294967295, "1234~!7", true},
               {4, 9, "1234567", false},
               {3, 0, "1234567", false},
               {3, 9, "123 567", false},
               {3, 9, "123456", false}};
  for (const auto& [slot, id, text, sent] : cases) {
    // DeleteCharacter overwrites the code that it is given, so it gets a copy and the text stays
    // readable for the failure message.
    std::vector<uint8_t> code(text.begin(), text.end());
    EXPECT_EQ(session.bridge.DeleteCharacter(slot, id, code), sent) << text;
    // The length stays and each byte becomes 0, after a refusal just as after a deletion.
    EXPECT_EQ(code, Text(text.size(), 0));
  }
  // The module got the code as it was typed, although the caller's copy is wiped. The refused rows
  // made no calls, so the first row's is still the last one.
  EXPECT_EQ(session.module->calls.back(), "deleteCharacter(3, 4294967295L, <1234~!7>)");
}

TEST(Commands, AreSentOnceAfterAReview) {
  // The plan belongs to 5, 7 and "key" and is made at 0.1. It holds for 30 s with the end
  // included, so 30.1 passes and 30.101 doesn't.
  QzReviewedSystemAction plan(5, 7, "pet_buy", {1, 2}, "key", "Megveszed?", 0.1);
  EXPECT_TRUE(plan.CanSend("playing", 5, 7, "key", 0.1));
  EXPECT_TRUE(plan.CanSend("playing", 5, 7, "key", 30.1));
  EXPECT_FALSE(plan.CanSend("playing", 5, 7, "key", 30.101));
  // A time before the plan was made is refused too, so a clock that runs backwards doesn't make it
  // last longer.
  EXPECT_FALSE(plan.CanSend("playing", 5, 7, "key", 0.099));
  // From here each line differs from a call that passes in one thing: the state, either number or
  // the key.
  EXPECT_FALSE(plan.CanSend("loading", 5, 7, "key", 1));
  EXPECT_FALSE(plan.CanSend("playing", 6, 7, "key", 1));
  EXPECT_FALSE(plan.CanSend("playing", 5, 8, "key", 1));
  EXPECT_FALSE(plan.CanSend("playing", 5, 7, "other", 1));
  // Marking uses the plan up for good. A second marking throws, so a caller has to ask CanSend
  // first and mark just once.
  plan.MarkSent();
  EXPECT_FALSE(plan.CanSend("playing", 5, 7, "key", 1));
  EXPECT_THROW(plan.MarkSent(), InvalidOperationError);
  // A plan that could never be sent isn't even made: the first number must not be 0, and pet_buy
  // doesn't take five numbers.
  EXPECT_THROW(QzReviewedSystemAction(0, 7, "pet_buy", {}, "key", "", 1), ArgumentError);
  EXPECT_THROW(QzReviewedSystemAction(5, 7, "pet_buy", Numbers(5), "key", "", 1), ArgumentError);
}
