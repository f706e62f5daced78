/*
 * Presses the attack button, taps on others and checks which actions reach the session and which
 * message the player sees. A strike is sent as melee_combo, while melee_hold_v138 tells whether
 * the button is held and against whom. Because the Arena's server does nothing by itself, each
 * test says what it answers and when somebody dies. Several tests go through a table of situations
 * with a new Arena for each, so that no held finger or message is left from the one before.
 */
#include <gtest/gtest.h>

#include "engine/device/preferences.h"
#include "session/inventory_document.h"
#include "tests/control/arena.h"

namespace {

TEST(Attacks, TheButtonStrikesWhoIsNearInTheSameFrame) {
  Arena client;
  client.engine.input.TouchDown(1, attackButton);
  client.Frames(1);
  EXPECT_EQ(client.LastAction("melee_combo"), "[7 4])");
  // The arguments are the world epoch, 1 for held and the target.
  EXPECT_EQ(client.LastAction("melee_hold_v138"), "[7 1 4])");
  client.engine.input.TouchMove(1, {700, 400});
  client.Seconds(0.5);
  EXPECT_EQ(client.LastAction("melee_hold_v138"), "[7 1 4])") << "wherever the finger slides";
  client.Find(dog).dead = true;
  client.Tell();
  // The button is still held, but against nobody: the other dog is out of reach.
  EXPECT_EQ(client.LastAction("melee_hold_v138"), "[7 1 0])");
}

TEST(Attacks, NothingIsHeldOnceTheHandLetsGo) {
  // Each way takes place while finger 1 is on the button, and most of them leave it there. The
  // hold has to end all the same.
  const std::pair<const char*, std::function<void(Arena&)>> ways[] = {
      {"the finger is lifted", [](Arena& c) { c.engine.input.TouchUp(1); }},
      {"the touch is cancelled", [](Arena& c) { c.engine.input.TouchCancel(1); }},
      {"the window loses the player", [](Arena& c) { c.game.OnFocus(false); }},
      {"a panel covers the screen", [](Arena&) { OpenPanel("Beállítások"); }},
      {"the player dies", [](Arena& c) { c.world.main->dead = true, c.Tell(); }},
      {"the player dies with the key held",
       [](Arena& c) { c.engine.input.KeyDown(Key::Space), c.world.main->dead = true, c.Tell(); }},
      {"the world is another", [](Arena& c) { c.world.worldEpoch = 8, c.Tell(); }},
      {"the player leaves it", [](Arena& c) { c.world.stage = "select", c.Tell(); }},
      {"the player talks to a villager", [](Arena& c) { c.Tap(smith); }},
      {"the player walks away", [](Arena& c) { c.engine.input.KeyDown(Key::W); }},
  };
  for (const auto& [what, letGo] : ways) {
    Arena client;
    client.engine.input.TouchDown(1, attackButton);
    client.Frames(2);
    // Makes sure that there is a hold to end; otherwise the checks below would prove nothing.
    ASSERT_EQ(client.LastAction("melee_hold_v138"), "[7 1 4])") << what;
    letGo(client);
    client.Frames(2);
    const std::string last = client.LastAction("melee_hold_v138");
    // A hold ends with an explicit release or with an action that names just the epoch, which is 8
    // once the world is another.
    EXPECT_TRUE(last == "[7])" || last == "[8])" || last == "[7 0 0])") << what << ": " << last;
    // From here on any strike would be a new one. The finger may still be down, and yet it mustn't
    // begin again by itself.
    client.session->calls.clear();
    client.Seconds(0.3);
    EXPECT_EQ(client.LastAction("melee_hold_v138"), "") << what;
    EXPECT_EQ(client.LastAction("melee_combo"), "") << what;
  }
}

TEST(Attacks, ATapOnSomebodyFartherLeadsThere) {
  // Each way leaves the player busy with something that could keep the tap from leading to the
  // other dog.
  const std::pair<const char*, std::function<void(Arena&)>> ways[] = {
      {"from the air that the button strikes",
       [](Arena& c) {
         // With the dog dead nobody is in reach, so the held button strikes at nothing.
         c.Find(dog).dead = true;
         c.Tell();
         c.engine.input.TouchDown(1, attackButton);
       }},
      {"from automatic attack",
       [](Arena& c) {
         // The key ends in the playerId set on the next line, so the setting belongs to this
         // character.
         c.engine.preferences.SetInt("Qz.AutoAttack.Character.1", 1);
         c.world.main->playerId = 1;
         c.world.targetVid = dog;
         c.Tell();
       }},
      {"from a locked run", [](Arena& c) {
         // Every position gets a frame of its own, so that the stick sees the whole movement. The
         // run stays locked after the finger is lifted, which the check below confirms.
         c.engine.input.TouchDown(1, stickMiddle);
         c.Frames(1);
         c.engine.input.TouchMove(1, stickMiddle - Vec2(40, 0));
         c.Frames(1);
         c.engine.input.TouchMove(1, stickMiddle + Vec2(0, 195));
         c.Frames(1);
         c.engine.input.TouchUp(1);
         c.Frames(1);
         EXPECT_TRUE(c.Shows("Rögzítve"));
       }}};
  for (const auto& [what, begin] : ways) {
    Arena client;
    begin(client);
    client.Frames(2);
    client.Tap(otherDog);
    const auto away = [&] { return client.game.control->targets.Away(*client.game.actors->Find(otherDog)); };
    // Measured after the tap, so that the difference is all from walking there.
    const float before = away();
    client.Seconds(0.4);
    EXPECT_LT(away(), before - 1) << what;
    // The player goes because of the tap and no longer because of the stick, so the locked run is
    // over.
    EXPECT_FALSE(client.game.control->ManualMoveDemandV135()) << what;
    const std::string held = client.LastAction("melee_hold_v138");
    // Either nothing was held in the first place, or the last word about it was the release.
    EXPECT_TRUE(held.empty() || held.starts_with("[7 0")) << what << ": " << held;
  }
}

TEST(Attacks, OnlyItsOwnWordsGoWithTheNextStrike) {
  Arena client;
  client.engine.input.TouchDown(1, attackButton);
  // Comes from elsewhere, so strikes that succeed mustn't wipe it away.
  SetMessage("Nincs elég MP-d.");
  client.Seconds(0.3);
  EXPECT_TRUE(client.Shows("Nincs elég MP-d."));
  client.session->Says("systemAction", false);
  // From now on strikes are refused, but during a cast that is no news and the message stays.
  client.session->Says("skills", QzSkills{.worldEpoch = 7, .castRemainingMs = 900, .ready = true});
  client.Seconds(0.3);
  EXPECT_TRUE(client.Shows("Nincs elég MP-d.")) << "a skill is being cast";
  client.session->Says("skills", QzSkills{.worldEpoch = 7, .ready = true});
  client.Seconds(0.3);
  EXPECT_TRUE(client.Shows("A támadás most nem indítható."));
  // Replaces the button's own complaint. The strikes are still refused, yet the same press doesn't
  // complain again.
  SetMessage("Anna elfogadta a párbajt.");
  client.Seconds(0.3);
  EXPECT_TRUE(client.Shows("Anna elfogadta a párbajt.")) << "it is told once";
  client.engine.input.TouchUp(1);
  // The frame in between lets the client see the finger leave, so the next touch is a new press
  // and may complain anew.
  client.Frames(1);
  client.engine.input.TouchDown(1, attackButton);
  client.Seconds(0.3);
  EXPECT_TRUE(client.Shows("A támadás most nem indítható."));
  // A strike that is taken removes the complaint, as that one is the button's own.
  client.session->Says("systemAction", true);
  client.Seconds(0.3);
  EXPECT_FALSE(client.Shows("A támadás most nem indítható."));
}

TEST(Attacks, ABowNeedsAnArrow) {
  Arena client;
  client.world.main->race = 1;
  client.world.main->equippedWeapon = 2009;
  client.Tell();
  client.engine.input.TouchDown(1, attackButton);
  QzItemState worn{.window = 2, .cell = 3474, .count = 1};
  constexpr int sword = 19, arrow = 8000;
  // The same press lasts through all three rounds: with nothing worn, with a sword in the arrow's
  // place and with an arrow.
  for (const auto& [vnum, text] : {std::pair{0, "Az íjhoz nyílvessző is szükséges."},
                                   {sword, "A Nyílvessző helyen nincs érvényes nyílvessző."},
                                   {arrow, ""}}) {
    worn.vnum = vnum;
    // Uses vnum as revision as well, so each round brings an inventory with another revision.
    QzInventory inventory{.revision = vnum};
    if (vnum) inventory.items = {worn};
    client.session->Says("inventory", inventory);
    client.Seconds(1);
    EXPECT_EQ(client.LastAction("melee_combo") != "", vnum == arrow);
    // Every text starts with an empty one, so in the round with the arrow just the strike above is
    // checked.
    EXPECT_TRUE(std::string_view(client.game.ui->messageText).starts_with(text))
        << client.game.ui->messageText;
  }
  client.session->Says("inventory", QzInventory{.revision = 1});
  client.Seconds(1);
  EXPECT_EQ(client.LastAction("melee_hold_v138"), "[7 0 0])") << "the last arrow is shot";
}

TEST(Attacks, GoOnInADuelThoughTheServerTakesNoWordAboutTheGround) {
  Arena client;
  client.Find(lili).pvpEligible257 = true;
  client.Tell();
  // Makes Lili the target; without it the dog, who is a little nearer, would be struck.
  client.Tap(lili);
  client.session->Says("systemAction", false);
  client.engine.input.TouchDown(1, attackButton);
  client.Seconds(0.5);
  // The first 7 is the world epoch, the second is Lili.
  EXPECT_EQ(client.LastAction("melee_combo"), "[7 7])");
}

TEST(Attacks, TheDeadBeginNone) {
  Arena client;
  client.world.main->dead = true;
  client.Tell();
  // The tap comes while the player is dead. It mustn't be kept and start a walk once the player
  // lives again.
  client.Tap(otherDog);
  client.world.main->dead = false;
  client.Tell();
  client.Frames(2);
  EXPECT_FALSE(client.game.control->Walking());
}

TEST(Attacks, AnotherWeaponEndsTheStrike) {
  Arena client;
  // The same model is asked before and after, so the strike has to be ended on it.
  QzMorvOriginalModel& model = *client.game.actors->Own()->model;
  model.Attack(0);
  EXPECT_TRUE(model.StrikePlaying());
  client.world.main->equippedWeapon = 1009;
  client.Tell();
  EXPECT_FALSE(model.StrikePlaying());
}

}  // namespace
