/*
 * Runs the real sound card code against SDL's disk driver, which writes what is played to one file
 * and takes the microphone's input from another. This way the exact samples can be compared
 * without any hardware. Playing and recording go on in threads of their own, so the tests wait for
 * a condition instead of counting frames.
 */
#include "engine/sound/sound_card.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <thread>

#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/sound/microphone.h"
#include "engine/sound/voice.h"
#include "tests/engine/device/scratch_folder.h"

namespace {

// A sound card that is two files.
class SoundCardTest : public testing::Test {
 protected:
  // SDL reads these variables when it opens its sound, so they are set before a test opens
  // anything.
  SoundCardTest() {
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", played.c_str(), 1);
    setenv("SDL_DISKAUDIOFILEIN", said.c_str(), 1);
  }
  ~SoundCardTest() override { unsetenv("SDL_AUDIODRIVER"); }

  template <class Condition>
  static bool Within20Seconds(Condition holds) {
    // Asks about once a millisecond and stops as soon as the condition holds, so the full time
    // passes only in a failure.
    for (int i = 0; i < 20000 && !holds(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return holds();
  }

  const ScratchFolder folder;
  const std::string played = folder / "played", said = folder / "said";
};

TEST_F(SoundCardTest, PlaysStreamsOnItsOwnThread) {
  // Atomic because it is written by whichever thread fills the stream and read by this one.
  std::atomic<bool> elsewhere = true;
  const auto here = std::this_thread::get_id();
  Clip clip("half", 2, 48000, 9600, {[&](std::span<float> to) {
              if (std::this_thread::get_id() == here) elsewhere = false;
              std::ranges::fill(to, 0.5f);
            }});
  auto mixer = std::make_shared<Mixer>(48000);
  auto card = SoundCard::Open(*mixer, 48000);
  ASSERT_TRUE(card);
  EXPECT_TRUE(card->Works());

  Voice voice(mixer, clip.Shared());
  voice.PlaceInEars();
  voice.Play();
  EXPECT_TRUE(voice.Playing());
  EXPECT_TRUE(Within20Seconds([&] { return !voice.Playing(); }));
  // Closes the card first, so that nothing is still being written to the file that is read next.
  card.reset();
  EXPECT_TRUE(elsewhere);

  const std::string file = ReadFile(played);
  std::vector<float> heard(file.size() / sizeof(float));
  std::memcpy(heard.data(), file.data(), heard.size() * sizeof(float));
  // 9600 frames of two channels are 19200 values. Counting the halves leaves out the silence
  // before and after, and shows that no sample was lost, repeated or changed in volume.
  EXPECT_EQ(std::ranges::count(heard, 0.5f), 2 * 9600);
}

TEST_F(SoundCardTest, HearsTheMicrophone) {
  const std::vector<float> quarters(1 << 16, 0.25f);
  // The file holds bare floats without any header.
  WriteFile(said, {reinterpret_cast<const char*>(quarters.data()), quarters.size() * sizeof(float)});
  auto microphone = OpenCardMicrophone(32000);
  ASSERT_TRUE(microphone);
  Recording recording(std::move(microphone), 32000, 32000);
  // Place 99 is filled once the position has reached 100.
  EXPECT_TRUE(Within20Seconds([&] { return recording.Position() >= 100; }));
  float last = 0;
  EXPECT_TRUE(recording.Copy(99, {&last, 1}));
  EXPECT_EQ(last, 0.25f);
}

TEST_F(SoundCardTest, MayBeMissing) {
  // No driver has this name, so opening fails. That is logged and gives an empty result, not an
  // exception.
  setenv("SDL_AUDIODRIVER", "none", 1);
  LogCapture log;
  Mixer mixer(48000);
  EXPECT_FALSE(SoundCard::Open(mixer, 48000));
  EXPECT_TRUE(log.Has("SOUND_CARD_MISSING reason="));
  EXPECT_FALSE(OpenCardMicrophone(32000));
}

}  // namespace
