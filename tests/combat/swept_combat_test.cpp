/*
 * Plays duels in which the weapon's sweep through the air decides who is touched. A strike starts
 * a melee clip, each touch is sent to the server as an action, and the body reacts if the server
 * takes it. The tests change the snapshot or the answers, let time pass and count the contacts.
 * That count goes on from one strike to the next unless the recorded calls are cleared.
 */
#include "combat/swept_combat.h"

#include <gtest/gtest.h>

#include "combat/melee_catalogue.h"
#include "control/control.h"
#include "duel.h"
#include "engine/base/log.h"

TEST(SweptCombat, AStrikeTouchesOnceAndTheBodyFeelsIt) {
  Duel duel(1.3f);
  duel.Strike();
  duel.Seconds(0.2);
  EXPECT_EQ(duel.Model(Duel::player).Playback().PlaybackClip(), duel.skills.meleeClip);
  EXPECT_EQ(duel.Contacts(), 0) << "the sword is still raised";
  EXPECT_TRUE(duel.Until([&] { return duel.Model(Duel::dog).HitReactionPlaying(); }));
  EXPECT_EQ(duel.Contacts(), 1);
  EXPECT_NE(std::ranges::find(duel.session->calls, "systemAction(\"melee_contact\", [7 1 0 2])"),
            duel.session->calls.end());
  // The rest of the swing must not touch the same body again, so the count stays at 1 until the
  // next strike.
  duel.Seconds(1);
  EXPECT_EQ(duel.Contacts(), 1);
  duel.Strike();
  duel.Seconds(1);
  EXPECT_EQ(duel.Contacts(), 2);
}

TEST(SweptCombat, TouchesOnlyWhatTheWeaponReaches) {
  Duel duel(1.3f);
  const float reach = duel.game.combat->ForwardReach(*duel.game.actors->Find(Duel::dog)).value();
  // The cases below are placed by this number, so it is first checked to be a plausible reach in
  // metres.
  EXPECT_GT(reach, 1.2f);
  EXPECT_LT(reach, 2.2f);
  const struct {
    const char* where;
    Vec2 place;  // m
    int contacts;
  } cases[] = {{"in reach", {0, reach}, 1},
               {"too far ahead", {0, reach + 0.8f}, 0},
               {"behind", {0, -1.3f}, 0},
               {"far aside", {3.2f, 0}, 0}};
  for (const auto& [where, place, contacts] : cases) {
    duel.world.actors[0].x = villageX + 100 * place.x;
    duel.world.actors[0].y = villageY + 100 * place.y;
    duel.Tell();
    duel.Seconds(0.5);
    // Contacts of the case before would be counted again without this.
    duel.session->calls.clear();
    duel.Strike();
    duel.Seconds(1);
    EXPECT_EQ(duel.Contacts(), contacts) << where;
  }
}

TEST(SweptCombat, TouchesOtherPlayersOnlyWhereThatIsAllowed) {
  Duel duel(1.3f);
  QzActorSnapshot& foe = duel.world.actors[0];
  foe.type = ActorType::player;
  foe.race = 1;
  foe.name = "Lili";
  // The calls aren't cleared between the rounds, so the forbidden one has to come first: 0
  // contacts, then 1 in all.
  for (const bool allowed : {false, true}) {
    foe.pvpEligible257 = allowed;
    duel.Tell();
    duel.Seconds(0.5);
    duel.game.control->selection.PlayerTappedV166(foe);
    duel.Strike();
    duel.Seconds(1);
    EXPECT_EQ(duel.Contacts(), allowed);
  }
}

TEST(SweptCombat, WhatTheServerRefusesIsntShown) {
  Duel duel(1.3f);
  duel.Frames(2);
  // The refusal is set before the strike, so already the first touch is turned down. A refused
  // touch doesn't count as done and is sent again, but the body must not react to it.
  duel.session->Says("systemAction", false);
  duel.Strike();
  duel.Seconds(0.4);
  EXPECT_GT(duel.Contacts(), 1) << "it is asked again while the weapon touches";
  EXPECT_FALSE(duel.Model(Duel::dog).HitReactionPlaying());
}

TEST(SweptCombat, AStrikeThatIsOverTouchesNobody) {
  Duel duel(1.3f);
  // The document still tells of a strike that began 5 s ago, and its clip must not start touching
  // anew.
  duel.skills.meleeAgeMs = 5000;
  duel.Strike();
  duel.Seconds(0.3);
  EXPECT_EQ(duel.Contacts(), 0) << "the server still tells of the last one";

  QzSweepClip& clip = duel.game.combat->melee->sweptClips[0];
  // The first group of the clip now splashes until the very end, which gives a latecomer the best
  // chance of being touched.
  clip.groups[0].splash = true;
  clip.groups[0].end = clip.duration;
  const auto moveTo = [&](float away) {
    duel.world.actors[0].y = villageY + 100 * away;
    duel.Tell();
    duel.Seconds(2);
  };
  moveTo(11);
  duel.skills.meleeAgeMs = 0;
  duel.Strike(clip.clip);
  duel.Seconds(1);
  // The dog was 11 m away during the strike and comes within reach a second later, when nothing
  // may touch it.
  moveTo(1.3f);
  EXPECT_EQ(duel.Contacts(), 0) << "who came afterwards";
}

TEST(SweptCombat, TheDeadDontStrike) {
  Duel duel(1.3f);
  duel.world.main->dead = true;
  duel.Tell();
  duel.Seconds(1);
  const std::string fallen = duel.Model(Duel::player).Playback().PlaybackClip();
  duel.Strike();
  // The clip of the fall has to stay, as a strike would replace it.
  duel.Frames(5);
  EXPECT_EQ(duel.Model(Duel::player).Playback().PlaybackClip(), fallen);
}

TEST(SweptCombat, GoesOnAfterTheDocumentWasMissing) {
  Duel duel(1.3f);
  duel.Frames(2);
  const LogCapture log;
  duel.session->Says("skills", "");
  duel.Seconds(1);
  // The document is missing for a whole second of frames but is logged once. The next strike works
  // as usual.
  EXPECT_EQ(log.Count("QZ_MORV_COMBO_PRESENTATION_PENDING"), 1);
  duel.Strike();
  duel.Seconds(1);
  EXPECT_EQ(duel.Contacts(), 1);
}
