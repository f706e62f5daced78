/*
 * Covers what a hit shows and does: where its flash is placed, how many flashes may start in one
 * frame, and when the victim's model staggers. Flashes are counted in the shared effect budget.
 * Blows by others arrive through the skills document and have to fit the current world and the
 * victim's race before anybody staggers.
 */
#include <gtest/gtest.h>

#include "combat/combat.h"
#include "combat/hit_flashes.h"
#include "combat/hit_frame.h"
#include "combat/hurt_reactions.h"
#include "effects/skill_effects.h"
#include "engine/scene/node.h"
#include "tests/combat/duel.h"
#include "tests/combat/fight.h"

namespace {

constexpr int64_t dog = 5, neighbour = 3;

int Flashes() { return QzMorvSkillEffects::Budget().Count(QzEffectClass::Impact); }

QzDamageEvent Hit(int64_t serial, int64_t victim) {
  return {
      .serial = serial, .victim = victim, .value = 120, .x = villageX, .y = villageY, .positionKnown = true};
}

}  // namespace

TEST(HitEffect, LooksBackAtTheAttacker) {
  // The attacker is at z 5 and the victim at z 7, so the effect sits at the victim and its z axis
  // points back along -z. The frame is mirrored as well.
  const Mat4 frame = QzPcHitEffect::Frame({4, 0, 5}, {4, 0, 7});
  EXPECT_LT(glm::distance(Vec3(frame[3]), {4, 0, 7}), 1e-5f);
  EXPECT_LT(glm::distance(TransformDirection(frame, {0, 0, 1}), {0, 0, -1}), 1e-5f);
  EXPECT_TRUE(IsMirrored(frame));
  const struct {
    int race;
    bool atTheTouch;
  } cases[] = {{2493, true}, {2494, false}, {691, true}, {6191, true}, {101, false}};
  for (const auto& [race, atTheTouch] : cases) {
    const Mat4 contact = QzPcHitEffect::ContactFrameV170({}, {0, 0, 9}, race, Vec3(0, 3, 6));
    EXPECT_EQ(Vec3(contact[3]), atTheTouch ? Vec3(0, 3, 6) : Vec3(0, 0, 9)) << race;
  }
  // Without a point of touch, even a race that uses it falls back on the victim's place.
  EXPECT_EQ(Vec3(QzPcHitEffect::ContactFrameV170({}, {0, 0, 9}, 2493, {})[3]), Vec3(0, 0, 9));
}

TEST(Hits, MoreThanOneFrameCanShowComeInTheNextOnes) {
  Fight fight;
  const Actor& victim = *fight.game.actors->Find(neighbour);
  const Mat4 frame = QzPcHitEffect::Frame(fight.game.local, victim.node->Position());
  int atOnce = 0;
  for (int serial = 1; serial <= 6; ++serial)
    atOnce += fight.game.combat->flashes->Show(victim, {.serial = serial, .frame = frame});
  // Four start at once, and the two that are left over follow within the next two frames.
  EXPECT_EQ(atOnce, 4);
  fight.Frames(2);
  EXPECT_EQ(Flashes(), 6);
  fight.Seconds(2);
  EXPECT_EQ(Flashes(), 0);
}

TEST(Hits, MoveWhomTheyHitOnce) {
  Fight fight;
  const QzMorvOriginalModel& model = *fight.game.actors->Find(dog)->model;
  const auto tell = [&] { fight.Tell([](QzWorldSnapshot& state) { state.damageEvents = {Hit(1, dog)}; }); };
  tell();
  EXPECT_TRUE(model.HitReactionPlaying());
  fight.Seconds(2);
  // The serial is the same, so the victim stays still although its first reaction is over.
  tell();
  EXPECT_FALSE(model.HitReactionPlaying());
}

TEST(Hits, OfOthersAreFeltWhenTheServerTellsOfThem) {
  Duel duel(5);
  QzHitEventV170 hit{
      .owner = Duel::player, .worldEpoch = 7, .victim = Duel::dog, .race = 101, .hittingType = 1};
  // Both places are the player's own, in the coordinates that the server uses.
  hit.attackerX = hit.x = villageX;
  hit.attackerY = hit.y = villageY;
  const struct {
    const char* what;
    void (*change)(QzHitEventV170& hit);
    bool felt;
  } cases[] = {{"a blow", [](QzHitEventV170&) {}, true},
               {"of another world", [](QzHitEventV170& hit) { hit.worldEpoch = 6; }, false},
               {"long ago", [](QzHitEventV170& hit) { hit.ageMs = 351; }, false},
               {"on somebody who was there before", [](QzHitEventV170& hit) { hit.race = 102; }, false},
               {"the next blow", [](QzHitEventV170&) {}, true}};
  for (const auto& [what, change, felt] : cases) {
    // New serials make sure that a case fails for its own change and not as a repeat. The change
    // is made to the copy in the document, so the next case starts from a good hit again.
    ++hit.serial;
    ++hit.attackSerial;
    duel.skills.contacts = {hit};
    change(duel.skills.contacts[0]);
    duel.session->Says("skills", duel.skills);
    duel.Frames(3);
    EXPECT_EQ(duel.Model(Duel::dog).HitReactionPlaying(), felt) << what;
    // The reaction has to end first, or the next case would still see it.
    duel.Seconds(1.5);
    EXPECT_FALSE(duel.Model(Duel::dog).HitReactionPlaying()) << what;
  }
}
