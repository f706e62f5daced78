/*
 * Runs a small addition to the practice village against a real player session and checks which of
 * its counts outlive a change of character or account. Well is registered through PartOfVillage
 * and is reached only by way of the engine's module, with one world action and one query. One
 * count lives in the object itself, the others in Cups kept for a character and for an account.
 */
#include "tests/companions/practice_player.h"

namespace {

struct Cups {
  int drunk = 0;
};

// Counts the cups that the player drinks from it.
class Well : public PracticeAddition {
 public:
  explicit Well(PracticeSession& session) : PracticeAddition(session) {
    // The count is raised before it is compared, so the answer tells that the action was taken.
    server.OnWorldAction("drink", [this](auto) {
      ++server.OfAccount<Cups>().drunk;
      ++server.OfCharacter<Cups>().drunk;
      return ++now > 0;
    });
    server.On("cups", [this] {
      return std::to_string(now) + " now, " + std::to_string(server.OfCharacter<Cups>().drunk) + " ever, " +
             std::to_string(server.OfAccount<Cups>().drunk) + " with the others";
    });
  }
  // Only the count in the object starts again; Cups stay with their owners.
  void Enter() override { now = 0; }

 private:
  int now = 0;
};

const PartOfVillage<Well> added;

struct Drinker : PracticePlayer {
  std::shared_ptr<Module> server = engine.modules.Find("hu.skelna.mobile.ClientNative");

  std::string Enter(std::string_view account, int slot) {
    bridge.Disconnect();
    Login("titok", account);
    if (slot > 0) bridge.CreateStarter(slot, 0, std::vector<uint8_t>{'B', 'o'}, 979110, 979100, 170411);
    Seconds(2);
    EnterVillage(slot);
    return server->Call<std::string>("cups");
  }
};

}  // namespace

TEST(PracticeAddition, KeepsWhatBelongsToACharacterAndToItsAccount) {
  Drinker player;
  player.Enter("Qz", 0);
  EXPECT_FALSE(player.bridge.SystemAction("drink", {0})) << "that is another world";
  EXPECT_TRUE(player.bridge.SystemAction("drink", {LowBits(player.State().worldEpoch)}));
  EXPECT_EQ(player.server->Call<std::string>("cups"), "1 now, 1 ever, 1 with the others");
  // Slot 1 is a new character of the same account, so only the last count is still 1.
  EXPECT_EQ(player.Enter("Qz", 1), "0 now, 0 ever, 1 with the others");
  EXPECT_EQ(player.Enter("Other", 0), "0 now, 0 ever, 0 with the others");
  EXPECT_EQ(player.Enter("Qz", 0), "0 now, 1 ever, 1 with the others");
}

TEST(PracticeAddition, WhatNoneAnswersIsRefusedAndItsDocumentsAreEmpty) {
  Drinker player;
  player.Enter("Qz", 0);
  EXPECT_FALSE(player.bridge.SystemAction("swim", {LowBits(player.State().worldEpoch)}));
  EXPECT_FALSE(player.server->Call<bool>("swim", 1, "home"));
  EXPECT_EQ(player.server->Call<std::string>("fishes"), "{}");
}
