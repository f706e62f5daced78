/*
 * Checks the lists that tie sounds to animation clips, then listens to a whole game. The first
 * tests build JSON from Cue, Profile and Document and compare the failures. The later ones change
 * an actor in the world of a HeardDuel, pass it on with Tell, let time go by and measure what
 * reaches each ear. The actor is held by reference or by index, so a change is made at once in
 * that world but has to be told.
 */
#include <gtest/gtest.h>

#include "audio/mob_sounds.h"
#include "audio/motion_sounds.h"
#include "heard_duel.h"
#include "tests/support/content.h"

namespace {

const std::string hash(64, 'a');
const std::string packed = "audio/actors-v174/" + hash + ".qza", plain = "audio/actors-v153/" + hash + ".wav",
                  step = "audio/motion-v123/" + hash + ".wav";

std::string Document(int schema, const std::string& profiles) {
  return R"({"schema": )" + std::to_string(schema) + R"(, "profiles": [)" + profiles + "]}";
}
// The owner is a piece of JSON, since creatures have just an id while steps have a kind as well.
std::string Profile(const std::string& owner, const std::string& clip, const std::string& cues) {
  return "{" + owner + R"(, "clip": ")" + clip + R"(", "cues": [)" + cues + "]}";
}
std::string Cue(double time, const std::string& path) {
  return R"({"time": )" + std::to_string(time) + R"(, "path": ")" + path + "\"}";
}

}  // namespace

TEST(ClipSounds, OfCreaturesAreCheckedStrictly) {
  const std::string dog = R"("id": 101)", wait = "actors/dog/wait.gr2";
  // Two cues may share a time, as at 0.5, but may not go back to 0.4. The ending belongs to the
  // folder: .qza is good in v174 and refused in v153. Hashes and clip paths must be in small
  // letters.
  const struct {
    std::string profiles, error;
  } cases[] = {
      {Profile(dog, wait, Cue(0.5, plain) + "," + Cue(0.5, packed)), ""},
      {Profile(dog, wait, Cue(0.5, plain) + "," + Cue(0.4, plain)), "Actor sound cue"},
      {Profile(dog, wait, Cue(121, plain)), "Actor sound cue"},
      {Profile(dog, wait, Cue(0, "audio/actors-v153/" + hash + ".qza")), "Actor sound cue"},
      {Profile(dog, wait, Cue(0, "audio/actors-v153/" + std::string(64, 'A') + ".wav")), "Actor sound cue"},
      {Profile(R"("id": 0)", wait, ""), "Actor sound profile"},
      {Profile(dog, "Actors/dog/wait.gr2", ""), "Actor sound profile"},
      {Profile(dog, "actors/../wait.gr2", ""), "Actor sound profile"},
      {Profile(dog, wait, "") + "," + Profile(dog, wait, ""), "Duplicate actor sound"},
  };
  for (const auto& [profiles, error] : cases)
    EXPECT_EQ(FailureOf([&] { QzActorSoundCatalogueV153(Document(153, profiles)); }), error) << profiles;
  EXPECT_EQ(FailureOf([] { QzActorSoundCatalogueV153(Document(152, "")); }), "Actor sound schema");

  // The clip for waiting is listed without cues and may therefore be filled in later. The count
  // stays at 2, and a second attempt is refused because there is a sound by then.
  QzActorSoundCatalogueV153 sounds(
      Document(153, Profile(dog, wait, "") + "," + Profile(dog, "actors/dog/run.gr2", Cue(0, plain))));
  sounds.AddVerifiedV174(Document(153, Profile(dog, wait, Cue(0, packed))));
  EXPECT_EQ(sounds.Count(), 2u);
  EXPECT_EQ(sounds.TryFind(101, wait)->cues.size(), 1u);
  EXPECT_FALSE(sounds.TryFind(102, wait));
  EXPECT_EQ(FailureOf([&] { sounds.AddVerifiedV174(Document(153, Profile(dog, wait, Cue(0, packed)))); }),
            "Existing mob sound must not be overwritten");
}

TEST(ClipSounds, OfStepsAreCheckedStrictly) {
  // Id 7 is known for kind 0 and 8 isn't; kind 1 begins at 1, has no sound for jumping, and kind 2
  // isn't taken for this horse. The last path ends in .wavv.
  const struct {
    std::string owner, clip, path, error;
  } cases[] = {
      {R"("kind": 0, "id": 7)", "models/warrior/run.gr2", step, ""},
      {R"("kind": 0, "id": 8)", "models/warrior/run.gr2", step, "Motion audio profile"},
      {R"("kind": 1, "id": 0)", "actors/horse/run.gr2", step, "Motion audio profile"},
      {R"("kind": 1, "id": 1)", "actors/horse/jump.gr2", step, "Motion audio profile"},
      {R"("kind": 2, "id": 1)", "actors/horse/run.gr2", step, "Motion audio profile"},
      {R"("kind": 1, "id": 1)", "actors/horse/walk.gr2", step + "v", "Motion audio cue"},
  };
  for (const auto& [owner, clip, path, error] : cases)
    EXPECT_EQ(FailureOf([&] { QzMotionSoundCatalogue(Document(123, Profile(owner, clip, Cue(0, path)))); }),
              error)
        << owner << clip << path;
}

TEST(MobSounds, GiveTheirVoicesToWhatMattersMost) {
  using Rules = QzActorSoundPriorityV174;
  std::array<Rules::Playing, Rules::voices> playing;
  playing.fill({.priority = 2, .started = 1, .distance = 100, .busy = true});
  // Gives the voice to take over, or -1 if the new sound must go unheard.
  const auto choose = [&](int priority, float distance, double now = 2) {
    return Rules::Choose(playing, priority, now, distance);
  };
  EXPECT_EQ(choose(2, 100), -1) << "as far away";
  EXPECT_EQ(choose(2, 99), 0);
  // Priority goes before distance: 4 wins at 400 against 2 at 100. But at 1.05 the voices are 0.05
  // s old, and even that priority can't take one.
  EXPECT_EQ(choose(4, 400), 0);
  EXPECT_EQ(choose(4, 400, 1.05), -1) << "all have just begun";
  // The changes add up from here. Voice 3 goes for being the farthest, then 5 for its lower
  // priority although it is nearer, and at last 6, which is free and so needs no comparison.
  playing[3].distance = 200;
  EXPECT_EQ(choose(2, 99), 3) << "the farthest goes";
  playing[5].priority = 0;
  EXPECT_EQ(choose(2, 99), 5) << "or the least";
  playing[6].busy = false;
  EXPECT_EQ(choose(0, 2000), 6);
}

// With closed eyes one knows where the dog stands.
TEST(MobSounds, TellWhereTheDogStands) {
  HeardDuel duel({.resourceFolder = PracticeFolder() + "/../resources"});
  const struct {
    Vec2 place;  // m
    bool right;
  } cases[] = {{{-5, 1}, false}, {{5, 1}, true}};
  for (const auto& [place, right] : cases) {
    duel.PutDog(place);
    duel.ears.Listen(4);
    const float left = duel.ears.Left(), onRight = duel.ears.Right();
    EXPECT_GT(right ? onRight : left, 0.5f) << "it pants and growls";
    // Loudness and ratio are both needed: a ratio alone could come from near silence, and loudness
    // alone could be the same in both ears.
    EXPECT_GT(right ? onRight / left : left / onRight, 3);
  }
  duel.game.audio->effectVolume = 0;
  duel.Frames(2);
  EXPECT_TRUE(duel.ears.Listen(4).Silent());
}

// Such as a stone: only the blade is heard then.
TEST(MobSounds, AreThoseOfTheClipsAlone) {
  HeardDuel duel({.resourceFolder = PracticeFolder() + "/../resources"});
  duel.world.actors[0].race = 8001;
  duel.world.actors[0].type = ActorType::stone;
  const auto strike = [&](float away) {
    // The world counts 100 to a metre. At 8 m the blade misses, at 1.3 m it hits.
    duel.world.actors[0].y = villageY + 100 * away;
    duel.Tell();
    duel.Seconds(1);
    duel.Strike();
    return duel.ears.Listen(1).Left();
  };
  const float missed = strike(8), hit = strike(1.3f);
  // Makes sure that two silences aren't compared. A hit may then differ by a tenth at most, so the
  // stone adds no voice of its own.
  EXPECT_GT(missed, 1);
  EXPECT_NEAR(hit, missed, 0.1f * missed);
}

// Of another player. The server repeats the beginning of the way, so he doesn't get far.
TEST(MotionSounds, FollowTheFeet) {
  HeardDuel duel;
  QzActorSnapshot& runner = duel.world.actors[0];
  runner.type = ActorType::player;
  runner.race = 0;
  runner.moveSpeed = 100;
  for (const bool right : {false, true}) {
    duel.PutDog({right ? 6 : -6, 2});
    // Whoever stands makes no sound, so what is heard later comes from walking.
    EXPECT_TRUE(duel.ears.Listen(1).Silent());
    // 900 in 2000 ms are 9 m in 2 s, straight ahead, so the runner stays on his side.
    runner.path = {
        .known = true, .fromX = runner.x, .fromY = runner.y, .toX = runner.x, .toY = runner.y + 900};
    runner.path->durationMs = 2000;
    duel.Tell();
    duel.Seconds(0.5);
    duel.ears.Listen(3.2);
    // A step every 0.32 s makes 10 in 3.2 s; one more or less may fall on the edges.
    EXPECT_NEAR(duel.ears.Beats(), 3.2 / 0.32, 1.1);
    const float left = duel.ears.Left(), onRight = duel.ears.Right();
    EXPECT_GT(right ? onRight / left : left / onRight, 3);
    // Without a path he stands again, as the silence at the start of the next round requires.
    runner.path.reset();
  }
}

// The mount's feet are heard, and each of them only so often.
TEST(MotionSounds, FollowTheHooves) {
  HeardDuel duel;
  constexpr uint32_t horse = 20203;
  QzActorSnapshot& rider = duel.world.actors[0];
  rider.type = ActorType::player;
  rider.race = 0;
  rider.moveSpeed = 100;
  rider.mountVnum = horse;
  duel.PutDog({6, 2});
  // The same way as the runner's, but from the right side alone.
  rider.path = {.known = true, .fromX = rider.x, .fromY = rider.y, .toX = rider.x, .toY = rider.y + 900};
  rider.path->durationMs = 2000;
  duel.Tell();
  duel.Seconds(0.5);
  duel.ears.Listen(3);
  EXPECT_GT(duel.ears.Beats(), 4);
  EXPECT_GT(duel.ears.Right(), 3 * duel.ears.Left());
}
