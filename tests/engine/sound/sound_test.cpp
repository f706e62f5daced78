/*
 * Plays clips from a source in a scene and measures what reaches the two ears. The clock moves by
 * a fixed tenth of a second, so each frame mixes a known number of samples, which Heard() gives as
 * left and right in turn. Changes to the source or listener are taken over in one frame and
 * measured at the end of the next, which is what Hear() does. The tone has the same value
 * throughout, so a single sample shows its volume.
 */
#include "engine/sound/sound.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "engine/sound/audio_listener.h"
#include "engine/sound/audio_source.h"

namespace {

struct Ears {
  float left = 0, right = 0;
  // Sums up both ears so that the result doesn't depend on the side a sound comes from.
  float Power() const { return std::hypot(left, right); }
};

// A camera with ears at the origin that looks along z, and a sound of a second.
class SoundTest : public testing::Test {
 protected:
  SoundTest() {
    engine.clock.SetFrameLength(0.1);
    source.clip = tone;
  }

  // The first frame takes over what was changed, the second one is measured at its end.
  Ears Hear() {
    engine.Frame();
    engine.Frame();
    const auto heard = engine.sound.Heard();
    return {heard[heard.size() - 2], heard[heard.size() - 1]};
  }
  Ears HearAt(Vec3 place) {
    source.GetNode().SetPosition(place);
    return Hear();
  }
  void PlayInSpace() {
    source.positional = true;
    // Repeats, because each measurement uses up two frames and the tone lasts just ten.
    source.loop = true;
    source.Play();
  }

  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  Clip tone{"tone", {1, 48000, std::vector<float>(48000, 0.5f)}};
  Node& camera = engine.scene.AddNode("camera");
  AudioListener& listener = camera.Add<AudioListener>();
  AudioSource& source = engine.scene.AddNode("source").Add<AudioSource>();
};

TEST_F(SoundTest, FadesEvenlyBetweenItsTwoDistances) {
  source.nearest = 4;
  source.farthest = 52;
  PlayInSpace();
  // The volume falls in a straight line from 4 to 52: at 16 it is (52 - 16) / 48 = 0.75, at 51 it
  // is 1 / 48. Nearer than 4 it stays at 1 and beyond 52 at 0.
  const std::pair<float, float> cases[] = {{3, 1},          {4, 1},  {16, 0.75f}, {28, 0.5f},
                                           {51, 1 / 48.0f}, {52, 0}, {60, 0}};
  for (auto [distance, volume] : cases)
    EXPECT_NEAR(HearAt({distance, 0, 0}).Power(), 0.5f * volume, 0.002f) << distance;
}

TEST_F(SoundTest, IsHeardOnTheSideWhereItIs) {
  PlayInSpace();
  Ears ears = HearAt({3, 0, 0});
  EXPECT_GT(ears.right, 10 * ears.left);
  ears = HearAt({0, 0, 3});
  EXPECT_NEAR(ears.right, ears.left, 0.001f);

  camera.SetRotation(Euler(0, 90, 0));  // looks along x, so z is on the left
  ears = HearAt({0, 0, 3});
  EXPECT_GT(ears.left, 10 * ears.right);

  // Swaps the ears, so the sound that was on the left is now on the right.
  listener.mirrored = true;
  ears = Hear();
  EXPECT_GT(ears.right, 10 * ears.left);
}

TEST_F(SoundTest, IsDullerBehind) {
  std::vector<float> high(48000);
  for (size_t i = 0; i < high.size(); ++i) high[i] = i % 8 < 4 ? 0.5f : -0.5f;  // 6000 Hz
  Clip hiss("hiss", {1, 48000, high});
  source.clip = hiss;
  PlayInSpace();
  const auto power = [&](Vec3 place) {
    HearAt(place);
    float sum = 0;
    // Sums over the whole frame, because one sample of a wave says nothing about its loudness.
    for (const float value : engine.sound.Heard()) sum += value * value;
    return sum;
  };
  // Both places are equally far away, so the difference comes from the direction alone.
  EXPECT_LT(power({0, 0, -3}), 0.3f * power({0, 0, 3}));
}

TEST_F(SoundTest, WithoutAPlaceIsHeardAlikeInBothEars) {
  source.loop = true;
  source.volume = 0.5f;
  source.Play();
  const Ears ears = HearAt({100, 0, 0});
  EXPECT_FLOAT_EQ(ears.left, ears.right);
  // 0.5 * 0.5 = 0.25 for both ears together. One channel is shared out by power, so each ear gets
  // 0.25 divided by the root of 2.
  EXPECT_NEAR(ears.Power(), 0.25f, 0.001f);

  // Two channels go straight to their ears, without the sharing out that a single one gets.
  Clip pair("pair", {2, 48000, {0.5f, -0.25f, 0.5f, -0.25f}});
  source.clip = pair;
  source.volume = 1;
  source.Play();
  EXPECT_NEAR(Hear().left, 0.5f, 0.001f);
  EXPECT_NEAR(Hear().right, -0.25f, 0.001f);
}

TEST_F(SoundTest, TheYoungestEnabledListenerHears) {
  PlayInSpace();
  // Too short a reach for the ears of the camera, which are 20 away. Whatever is heard comes
  // through the player's.
  source.farthest = 10;
  Node& player = engine.scene.AddNode("player");
  player.SetPosition({20, 0, 0});
  AudioListener& ears = player.Add<AudioListener>();
  EXPECT_GT(HearAt({20, 0, 0}).Power(), 0.4f);
  ears.SetEnabled(false);
  // The older listener at the origin takes over again and hears nothing from there.
  EXPECT_EQ(Hear().Power(), 0);
}

TEST_F(SoundTest, EndsByItselfUnlessItRepeats) {
  source.Play();
  // 0.9 of the tone's one second.
  for (int frame = 0; frame < 9; ++frame) engine.Frame();
  EXPECT_TRUE(source.IsPlaying());
  source.Pause();
  EXPECT_FALSE(source.IsPlaying());
  // Two frames go by in silence and use up nothing of the tone, so a tenth is left to play after
  // Resume.
  EXPECT_EQ(Hear().Power(), 0);
  source.Resume();
  EXPECT_TRUE(source.IsPlaying());
  engine.Frame();
  engine.Frame();
  EXPECT_FALSE(source.IsPlaying());

  source.loop = true;
  source.Play();
  engine.clock.Advance(100);
  engine.Frame();
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_EQ(engine.sound.Heard().size(),
            2 * 48000u);  // after a long sleep nobody waits for all that was missed
}

TEST_F(SoundTest, IsSilentWithoutItsClipOrComponent) {
  source.loop = true;
  source.Play();
  // Taking away the clip stops the source at once, without a call to stop it.
  source.clip = nullptr;
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(Hear().Power(), 0);

  auto shortLived = std::make_unique<Clip>("gone", Samples{1, 8000, std::vector<float>(8000, 0.5f)});
  source.clip = *shortLived;
  source.Play();
  EXPECT_GT(Hear().Power(), 0);
  // The clip dies while it is playing. The source has to notice this, for its samples are gone.
  shortLived.reset();
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(Hear().Power(), 0);

  source.clip = tone;
  source.Play();
  source.GetNode().SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(Hear().Power(), 0);
}

TEST_F(SoundTest, StreamsAClipWithoutGapsAndBeginsItAnew) {
  int restarts = 0;
  float next = 0;
  // Each sample is 0.00001 above the last, so a gap or a repeated stretch would show as a jump.
  // Beginning anew sets the value back to 0.
  const ClipStream rising{[&](std::span<float> to) {
                            for (float& value : to) value = next += 1e-5f;
                          },
                          [&] { next = 0, ++restarts; }};
  auto stream = std::make_unique<Clip>("stream", 1, 48000, 24000, rising);  // half a second
  source.clip = *stream;
  source.loop = true;
  source.Play();
  engine.Frame();
  std::vector<float> heard;
  for (int frame = 0; frame < 8; ++frame) {
    engine.Frame();
    for (size_t i = 0; i < engine.sound.Heard().size(); i += 2) heard.push_back(engine.sound.Heard()[i]);
  }
  int jumps = 0;
  for (size_t i = 1; i < heard.size(); ++i) jumps += std::abs(heard[i] - heard[i - 1]) > 1e-4f;
  // The one jump is the seam after half a second, from about 0.24 back to the start. Nine frames
  // are 0.9 seconds, so a second seam isn't reached.
  EXPECT_EQ(jumps, 1);
  // Beginning to play counts as the first, the repeat as the second.
  EXPECT_EQ(restarts, 2);

  source.loop = false;
  for (int frame = 0; frame < 8; ++frame) engine.Frame();
  EXPECT_FALSE(source.IsPlaying());

  source.Play();
  stream.reset();
  const float before = next;
  engine.Frame();
  // Once the clip is gone its functions are not called any more, so the counter stands still.
  EXPECT_EQ(next, before);
}

}  // namespace
