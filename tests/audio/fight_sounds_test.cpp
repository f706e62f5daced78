/*
 * Fights in a HeardDuel and judges the mixed sound by when it is loudest, which ear gets more of
 * it and whether there is any. The player's blows come from Strike and the dog's from Bite, while
 * skills are started directly on the audio component. The last two tests replace content through
 * Download before they strike, then count log lines to see that two blows bring one warning.
 */
#include "audio/fight_sounds.h"

#include <gtest/gtest.h>

#include "audio/sound_files.h"
#include "engine/base/log.h"
#include "engine/text/split.h"
#include "heard_duel.h"
#include "tests/support/content.h"

TEST(FightSounds, EachBlowIsHeardAtItsTimeAndOnItsSide) {
  HeardDuel duel;
  duel.Seconds(1);
  EXPECT_TRUE(duel.ears.Listen(1).Silent());

  duel.Strike();
  duel.ears.Listen(1);
  EXPECT_NEAR(duel.ears.Loudest(), 0.36, 0.1) << "while the blade flies";
  EXPECT_NEAR(duel.ears.Left() / duel.ears.Right(), 1, 0.05) << "the own blade has no side";

  const struct {
    const char* where;
    Vec2 place;  // m
    // The ratio of right to left. At 0.2 the right ear may get at most a fifth of the left one, at
    // 5 it must get more than five times as much, and 1 is compared with a tolerance of 0.3.
    float side;  // how much louder it is on the right
  } cases[] = {{"left", {-4, 0}, 0.2f}, {"right", {4, 0}, 5}, {"ahead", {0, 4}, 1}, {"behind", {0, -4}, 1}};
  for (const auto& [where, place, side] : cases) {
    duel.PutDog(place);
    duel.Bite();
    duel.ears.Listen(1);
    EXPECT_NEAR(duel.ears.Loudest(), 0.45, 0.1) << where << ": while the jaws close";
    const float heard = duel.ears.Right() / duel.ears.Left();
    if (side == 1)
      EXPECT_NEAR(heard, 1, 0.3) << where;
    else
      EXPECT_EQ(heard > side, side > 1) << where << ' ' << heard;
  }
  duel.PutDog({0, 30});
  duel.Bite();
  EXPECT_TRUE(duel.ears.Listen(1).Silent()) << "too far away";
}

TEST(FightSounds, EndWithWhatTheyBelongTo) {
  const struct {
    const char* what;
    void (*happens)(HeardDuel& duel);
  } cases[] = {{"the player leaves the application, and comes back",
                [](HeardDuel& duel) {
                  duel.engine.SetPaused(true);
                  duel.engine.SetPaused(false);
                }},
               {"the world is left", [](HeardDuel& duel) { duel.game.ResetWorldUI(); }},
               {"the next strike begins", [](HeardDuel& duel) { duel.Strike(); }}};
  for (const auto& [what, happens] : cases) {
    HeardDuel duel;
    duel.PutDog({0, 8});
    duel.Strike();
    // Ends before the blade is heard, so its sound is still to come when the case happens. The 0.2
    // s after that are short enough for the third case too: the new strike is loudest about 0.36 s
    // after it began and is not mistaken for the old one.
    EXPECT_TRUE(duel.ears.Listen(0.12).Silent());
    happens(duel);
    EXPECT_TRUE(duel.ears.Listen(0.2).Silent()) << what;
  }
}

TEST(FightSounds, OfASkillEndWithTheNextOneThoughThatIsSilent) {
  constexpr int cuts = 1, silent = 255;
  HeardDuel duel;
  const Actor& own = *duel.game.actors->Own();
  // The round without another skill shows that the cuts can be heard at all; without it, silence
  // in the second round would prove nothing.
  for (const bool another : {false, true}) {
    duel.game.audio->fight->SkillAudioTimeline(own, cuts, 0);
    if (another) duel.game.audio->fight->SkillAudioTimeline(own, silent, 0);
    EXPECT_EQ(duel.ears.Listen(3).Silent(), another);
  }
}

TEST(FightSounds, ThatAreDamagedAreSilentAndToldOfOnce) {
  HeardDuel duel;
  const Content content;
  const std::string table = "audio/original-v020/timeline.tsv";
  content.Write("audio/weapon-hit.wav", "nothing");
  const std::string rows = duel.game.assets->Text(table);
  // The third column names a sound file. The table itself stays readable, so that the failure
  // comes from the sounds and not from a missing cue.
  for (const std::string_view line : Lines(rows))
    content.Write(std::string(Split(line, '\t')[2]), "RIFF, and then nothing");
  duel.Download(content.Path(""));
  const LogCapture log;
  duel.StrikeInSilence();
  EXPECT_EQ(log.Count("QZ_MORV_ORIGINAL_AUDIO_PENDING source=audio/original-v020/"), 1);
}

TEST(FightSounds, MissATableWithOneWarning) {
  HeardDuel duel;
  const Content content;
  content.Write("audio/original-v020/timeline.tsv", "");
  duel.Download(content.Path(""));
  const LogCapture log;
  // Built after the download, so that it is the empty table these two read.
  SoundFiles files(duel.game);
  FightSounds fight(duel.game, files);
  for (int blow = 0; blow < 2; ++blow) fight.PlayMeleeSound(*duel.game.actors->Own());
  EXPECT_EQ(log.Count("QZ_MORV_ATTACK_AUDIO_PENDING"), 1);
}
