/*
 * Covers what is heard besides the blows: interface sounds, potions, rain and music. The rules for
 * refinement, login and potions are driven directly, with times and snapshots made up by the test,
 * so no waiting is needed. The other tests run a whole client and either listen to its output or
 * look for a playing AudioSource with the right clip. For music, the log tells in addition whether
 * a track was started anew or went on.
 */
#include <gtest/gtest.h>

#include "audio/potion_sounds.h"
#include "companions/item_list.h"
#include "ears.h"
#include "engine/base/log.h"
#include "engine/sound/audio_source.h"
#include "heard_duel.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "tests/support/content.h"
#include "tests/support/in_the_village.h"
#include "world/weather.h"
#include "world/world.h"

TEST(InterfaceSounds, AreHeardByTheirNames) {
  Client client;
  client.Seconds(1);
  Ears ears(client);
  const struct {
    std::string path;
    bool heard;
  } cases[] = {{"audio/system-v158/click.wav", true},
               {"audio/system-v158/make_soket.wav", true},
               {"audio/system-v158/Click.wav", false},
               {"audio/system-v158/more/click.wav", false},
               {"audio/weapon-hit.wav", false}};
  for (const auto& [path, heard] : cases) {
    client.game.audio->PlaySystemSoundV158(path);
    EXPECT_EQ(!ears.Listen(0.3).Silent(), heard) << path;
    // Lets a sound that was heard ring out, since its tail would otherwise count for the next
    // path, which may have to be silent.
    ears.Listen(3);
  }
  // A sound asked for during the pause is dropped, not kept until the application comes back.
  client.engine.SetPaused(true);
  client.game.audio->PlaySystemSoundV158("audio/system-v158/click.wav");
  client.engine.SetPaused(false);
  EXPECT_TRUE(ears.Listen(0.3).Silent());
}

TEST(InterfaceSounds, TellHowARefinementEnded) {
  constexpr int failure = 6;  // 5 is success
  const QzRefineSnapshot offer{.revision = 4, .phase = 2, .cell = 3, .src = 77};
  // Makes an answer of revision 5 and the given phase, then sets one member last, so that this
  // value wins. With revision 4 the answer is therefore a finished one that still bears the number
  // of the offer.
  const auto with = [&](auto member, auto value, int phase = 5) {
    QzRefineSnapshot answer = offer;
    answer.revision = 5;
    answer.phase = phase;
    answer.*member = value;
    return answer;
  };
  const struct {
    const char* what;
    QzRefineSnapshot answer;
    double after;  // s
    std::string_view heard;
    // Whether the request is still open after this answer, so that a good one may yet be heard.
    bool waits = false;
  } cases[] = {
      {"it holds", with(&QzRefineSnapshot::revision, 5), 1, "audio/system-v158/make_soket.wav"},
      {"it breaks", with(&QzRefineSnapshot::revision, 5, failure), 1, "audio/system-v158/jaeryun_fail.wav"},
      {"too late", with(&QzRefineSnapshot::revision, 5), 15.5, ""},
      {"still the offer", with(&QzRefineSnapshot::revision, 4), 1, "", true},
      {"still being looked at", with(&QzRefineSnapshot::revision, 5, 3), 1, "", true},
      {"another item", with(&QzRefineSnapshot::src, 78), 1, ""},
      {"nobody can say", with(&QzRefineSnapshot::revision, 5, 4), 1, ""},
  };
  for (const auto& [what, answer, after, heard, waits] : cases) {
    QzRefineSoundV158 refine;
    ASSERT_TRUE(refine.Sent(1, 7, offer, 100));
    EXPECT_EQ(refine.Observe(1, 7, answer, 100 + after), heard) << what;
    // A good answer at 101 is well in time, so it is silent only if the first one closed the
    // request. That holds for the late case too, which was observed at 115.5 and must not be
    // revived by an earlier time.
    const bool later = !refine.Observe(1, 7, with(&QzRefineSnapshot::revision, 5), 101).empty();
    EXPECT_EQ(later, waits) << what;
  }
}

TEST(InterfaceSounds, TellWhetherOneIsLoggedIn) {
  QzLoginSoundV158 login;
  EXPECT_EQ(login.Observe("select", 1), "") << "nobody asked";
  login.Sent(1);
  // These stages lie on the way and leave the request open; select or error then settles it.
  for (const char* stage : {"connecting", "checked"}) EXPECT_EQ(login.Observe(stage, 2), "");
  EXPECT_EQ(login.Observe("select", 3), "audio/system-v158/loginok.wav");
  EXPECT_EQ(login.Observe("select", 4), "") << "once";
  login.Sent(5);
  EXPECT_EQ(login.Observe("error", 6), "audio/system-v158/loginfail.wav");
  login.Sent(7);
  // 45.1 s have passed since it was sent at 7, so even a stage after the login says nothing.
  EXPECT_EQ(login.Observe("characters", 52.1), "") << "too late";
}

TEST(InterfaceSounds, TellOfEachOwnPotionOnce) {
  QzPotionSoundPolicyV152 potions;
  std::vector<QzPotionSoundEvent> events{{.serial = 1, .actor = 3, .type = 1},
                                         {.serial = 2, .actor = 4, .type = 1}};
  // The first argument is the own actor, so event 2, of actor 4, does not count.
  EXPECT_EQ(potions.Observe(3, 7, events), 1);
  EXPECT_EQ(potions.Observe(3, 7, events), 0);
  // Event 3 has a type that makes no sound and event 4 is 801 ms old; event 5, at exactly 800 ms,
  // is still told of.
  events = {{.serial = 3, .actor = 3, .type = 5},
            {.serial = 4, .actor = 3, .type = 4, .ageMs = 801},
            {.serial = 5, .actor = 3, .type = 4, .ageMs = 800}};
  EXPECT_EQ(potions.Observe(3, 7, events), 1);
  // The same events as before: serial 5 was already told of in world 7, so the answer shows that
  // the remembered serials go with the world.
  EXPECT_EQ(potions.Observe(3, 8, events), 1) << "another world begins anew";
}

TEST(RainSound, RestsWithTheApplication) {
  InTheVillage village;
  village.game.world->weather->SetMode(Weather::rain);
  const auto rains = [&] {
    return std::ranges::any_of(village.game.GetNode().FindBelow<AudioSource>(),
                               [](const AudioSource* source) {
                                 return source->IsPlaying() && source->clip->name == "audio/weather/rain.wav";
                               });
  };
  EXPECT_TRUE(village.Until(rains));
  village.engine.SetPaused(true);
  // No frame has passed since the pause, so it has to stop the rain at once, while starting it may
  // take some frames.
  EXPECT_FALSE(rains());
  village.engine.SetPaused(false);
  EXPECT_TRUE(village.Until(rains));
}

TEST(InterfaceSounds, AreHeardWhenOneDrinks) {
  InTheVillage village;
  const auto drinks = [&] {
    return std::ranges::any_of(
        village.game.GetNode().FindBelow<AudioSource>(), [](const AudioSource* source) {
          return source->IsPlaying() && source->clip->name == "audio/items-v152/eat-potion.wav";
        });
  };
  // The inventory comes only after a while, and the reference below can be taken only once it is
  // there.
  village.Until([&] { return village.game.inventory != nullptr; });
  const auto& items = village.game.inventory->items;
  const auto potion = std::ranges::find(items, practice_items::smallPotion, &QzItemState::vnum);
  ASSERT_NE(potion, items.end());
  EXPECT_FALSE(drinks());
  // Revision, cell and vnum are taken from the same inventory, so that the request fits what the
  // session knows.
  village.game.session->UseItemChecked(village.game.inventory->revision, 1, potion->cell, potion->vnum);
  EXPECT_TRUE(village.Until(drinks));
}

TEST(Music, ChangesWithTheWorldAndRestsWhenItIsTurnedOff) {
  // Has to exist before the duel, which already starts the login music while it is being set up.
  const LogCapture log;
  HeardDuel duel;
  EXPECT_EQ(log.Count("QZ_MORV_MUSIC_STARTED track=login"), 1);
  // The ears of the duel turned the music off when they were made. Now it is the other way round,
  // and whatever is heard is music.
  duel.game.audio->effectVolume = 0;
  duel.game.audio->musicVolume = 1;
  duel.Seconds(1);
  EXPECT_FALSE(duel.ears.Listen(2).Silent());
  duel.game.audio->musicVolume = 0;
  duel.Frames(2);
  EXPECT_TRUE(duel.ears.Listen(2).Silent());
  duel.game.audio->musicVolume = 1;
  duel.Frames(2);
  EXPECT_FALSE(duel.ears.Listen(2).Silent());
  // A restart after the silence would have made this 2.
  EXPECT_EQ(log.Count("QZ_MORV_MUSIC_STARTED track=world"), 1) << "it went on where it was";
}

TEST(Music, ThatIsDamagedIsSilent) {
  HeardDuel duel;
  const Content content;
  content.Write("audio/login.mp3", std::string(1024, 'x'));
  duel.Download(content.Path(""));
  duel.game.audio->effectVolume = 0;
  duel.game.audio->musicVolume = 1;
  duel.Seconds(1);
  const LogCapture log;
  // Going back to the login is what asks for the damaged track. The log is opened just before, so
  // that it counts this attempt alone.
  duel.game.LeaveLoginSession();
  duel.Seconds(1);
  EXPECT_TRUE(duel.ears.Listen(1).Silent());
  EXPECT_EQ(log.Count("QZ_MORV_MUSIC_DECODE_PENDING"), 1);
}
