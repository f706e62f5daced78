/*
 * Plays skills in a whole client and counts the effects that run, by their class in the effect
 * budget. Own skills start from the control, those of others from a motion number that the server
 * tells, and buffs from flags, affects or lists in the snapshots. The last two tests check the
 * rules behind this directly, without a world: how a motion number becomes a skill, and when a
 * buff is wanted.
 */
#include <gtest/gtest.h>

#include "assets/catalogues.h"
#include "assets/fixed_effects.h"
#include "combat/combat.h"
#include "combat/remote_skill.h"
#include "combat/skill_buffs.h"
#include "combat/skill_show.h"
#include "control/control.h"
#include "effects/effects.h"
#include "engine/scene/scene.h"
#include "models/original_model.h"
#include "tests/combat/duel.h"
#include "tests/combat/fight.h"

namespace {

int Running(QzEffectClass kind) { return QzMorvSkillEffects::Budget().Count(kind); }

}  // namespace

TEST(Skills, AreSeenFromTheRequestUntilTheyEnd) {
  Fight fight;
  const Actor& own = *fight.game.actors->Own();
  fight.game.control->casting.Cast(4, false);
  EXPECT_EQ(own.model->Playback().PlaybackClip(), "skills/4.gr2");
  // The clip plays at once after the request, but the effect comes some frames later, so it has to
  // be waited for.
  EXPECT_TRUE(fight.Until([] { return Running(QzEffectClass::Skill) == 1; }));

  // What it leaves on the sword stays until the world goes.
  fight.Seconds(5);
  EXPECT_EQ(Running(QzEffectClass::Skill), 0);
  EXPECT_EQ(Running(QzEffectClass::OwnBuff), 1);
  fight.game.LeaveLoginSession();
  // Effects are taken away in the frames after the session has ended, not within the call.
  fight.Frames(2);
  EXPECT_EQ(Running(QzEffectClass::OwnBuff), 0);
}

TEST(SkillBuff, MayBeMadeOfMeshesOnly) {
  Fight fight;
  // Each skill entry loses its particles and gets one looping mesh, so the layer looked for below
  // can come from nothing else.
  for (auto& [key, entry] : fight.game.catalogues->itemEffects) {
    if (entry.kind != "skill") continue;
    entry.particles.clear();
    entry.meshes = {{.file = std::string(arrowMesh), .frameDelay = 0.02f, .loop = true}};
    entry.meshes[0].elements = {{.src = 3, .dest = 8, .rgbScale = 1}};
  }
  const auto layer = [&] { return fight.engine.scene.Find("Eredeti viseleteffekt-réteg") != nullptr; };
  fight.game.control->casting.Cast(4, false);
  EXPECT_TRUE(fight.Until(layer));
  fight.game.LeaveLoginSession();
  fight.Frames(2);
  EXPECT_FALSE(layer());
}

TEST(SkillBuff, OfOthersLiesOnTheWeaponThatTheyShow) {
  constexpr int sword = 19, bow = 2000, swordAuraFlag = 15;
  Duel duel(5);
  QzActorSnapshot& other = duel.world.actors[0];
  // The old place is read before the record is overwritten, so the actor stays where it was while
  // the fields not named here fall back to their defaults.
  other = {.id = 3, .equippedWeapon = bow, .race = 0, .type = ActorType::player, .x = other.x, .y = other.y};
  // The equipped weapon is a bow but the visible part is a sword. The sword's buff has to show, so
  // it must go by the part.
  other.parts = {0, sword};
  other.affectsKnown = true;
  other.affectFlags = {1 << swordAuraFlag, 0};
  duel.Tell();
  EXPECT_TRUE(duel.Until([] { return Running(QzEffectClass::Buff) == 1; }));
}

TEST(Skills, OfOthersAreSeenUntilTheyFall) {
  Fight fight;
  const Actor& own = *fight.game.actors->Own();
  // 155 is 128 + 25 × 1 + 2, so this is motion 2 at grade 1, as its clip below shows.
  const QzActorMotionSnapshot second{.func = 128 + 25 + 2};
  for (const bool falls : {false, true}) {
    EXPECT_TRUE(fight.game.combat->skills->PlayRemoteSkill(second, own));
    EXPECT_EQ(own.model->Playback().PlaybackClip(), "skills/2.gr2");
    constexpr int untilTheWhirl = 18;  // frames
    // The skill is let run up to the frame where its effect should have begun. In the second round
    // the actor is dead by then, and the count has to be 0.
    fight.Tell([&](QzWorldSnapshot& state) { state.main->dead = falls; }, untilTheWhirl);
    EXPECT_EQ(Running(QzEffectClass::Skill), !falls);
    // The effect of the first round has to run out, or it would be counted in the second.
    fight.Seconds(3);
  }
}

TEST(RemoteSkill, IsToldByTheMotionsNumber) {
  const std::unordered_map<std::string, int32_t> motions{{"1:1", 31}, {"1:17", 47}};
  // A number is 128 + 25 × grade + motion: 128 + 75 + 17 is motion 17 at grade 3, found as 47
  // under "1:17". Race 5 uses the motions listed under 1. 153 leaves motion 0 and is refused, and
  // so is 128 + 126, which would be motion 1 at grade 5. An age of 800 ms is still taken, 801
  // isn't.
  const struct {
    int race, func, arg;
    int64_t ageMs;
    int skill, grade;  // 0: none
  } cases[] = {{5, 129, 0, 0, 31, 0}, {1, 154, 0x11, 800, 31, 1}, {1, 128 + 75 + 17, 0, 0, 47, 3},
               {1, 153, 0, 0, 0, 0},  {1, 129, 2, 0, 0, 0},       {1, 129, 0, 801, 0, 0},
               {1, 129, 0, -1, 0, 0}, {0, 129, 0, 0, 0, 0},       {9, 129, 0, 0, 0, 0},
               {1, 14, 0, 0, 0, 0},   {1, 128 + 126, 0, 0, 0, 0}};
  for (const auto& each : cases) {
    const QzActorMotionSnapshot motion{.func = each.func, .arg = each.arg, .ageMs = each.ageMs};
    const auto known = QzRemoteSkillMotionV125::TryResolve(each.race, motion, motions);
    EXPECT_EQ(known ? known->skill : 0, each.skill) << &each - cases;
    EXPECT_EQ(known ? known->grade : 0, each.grade) << &each - cases;
  }
}

TEST(SkillBuff, ShowsOnWhomTheSkillWorks) {
  // Each case changes one thing in a setting where the buff is wanted: the record is the player's
  // own, and its active buffs are known and contain the entry's id, 19.
  const struct {
    std::string what;
    void (*change)(QzActorSnapshot& record, QzWorldSnapshot& state, QzItemFxEntry& entry);
    bool wanted;
  } cases[] = {
      {"told", [](auto&, auto&, auto&) {}, true},
      {"not told", [](auto&, auto& state, auto&) { state.activeSkillBuffs = {49}; }, false},
      {"dead", [](auto& record, auto&, auto&) { record.dead = true; }, false},
      {"hidden", [](auto& record, auto&, auto&) { record.affectFlags[0] |= 1u << 18; }, false},
      {"hidden master",
       [](auto& record, auto&, auto&) {
         record.affectFlags[0] |= 2;
         // Together with the flag above, this keeps the buff visible on a game master, while the
         // hidden player before it loses his.
         record.gmKnown = record.gm = true;
       },
       true},
      {"by flag", [](auto&, auto& state, auto&) { state.ownSkillBuffsKnown = false; }, false},
      {"of somebody else",
       [](auto& record, auto&, auto&) {
         record.id = 2;
         // The entry's flag is 16, so the buff is read from bit 16 of the first word.
         record.affectFlags[0] = 1 << 16;
       },
       true},
      {"by affects",
       [](auto& record, auto& state, auto&) {
         // With neither the flags nor the list known, the affects decide. Type 19 is the entry's
         // id, and a remaining time of -1 counts as still running.
         record.affectsKnown = state.ownSkillBuffsKnown = false;
         state.affects = {{.type = 19, .remainingMs = -1}};
       },
       true},
      {"standing", [](auto&, auto&, auto& entry) { entry.flag = 17; }, false},
      {"of another weapon",
       [](auto&, auto& state, auto& entry) {
         state.activeSkillBuffs = {4};
         entry.id = 4;
         entry.variant = "twohand";
       },
       false},
      {"of this weapon",
       [](auto&, auto& state, auto& entry) {
         state.activeSkillBuffs = {4};
         entry.id = 4;
         entry.variant = "onehand";
       },
       true},
  };
  for (const auto& each : cases) {
    QzWorldSnapshot state{.ownSkillBuffsKnown = true, .activeSkillBuffs = {19}};
    state.main = {.id = 1};
    QzActorSnapshot record{.id = 1, .affectsKnown = true, .affectFlags = {0, 0}};
    QzItemFxEntry entry{.kind = "skill", .id = 19, .flag = 16};
    each.change(record, state, entry);
    EXPECT_EQ(QzSkillBuffPolicy::Wanted(entry, {record, false, 0}, state), each.wanted) << each.what;
  }
}
