/*
 * Compares the five answers of a channel probe with local practice channels, one of which stays
 * silent.
 */
#include <gtest/gtest.h>

#include <thread>

#include "companions/practice_channels.h"
#include "entry/channel_probe.h"

namespace {

// Waits without a time limit, so the probe has to finish by itself even where a channel is silent.
std::vector<bool> Answers(ChannelProbe& probe) {
  while (!probe.Done()) std::this_thread::yield();
  return probe.Answers();
}

TEST(ChannelProbe, TellsTheChannelsThatGreet) {
  // The 4 counts from one, so it is the answer at index 3 that is false.
  const PracticeChannels channels("127.0.0.3", 4);
  ChannelProbe probe("127.0.0.3"), another("");
  EXPECT_EQ(Answers(probe), (std::vector<bool>{true, true, true, false, true}));
  EXPECT_EQ(Answers(another), std::vector<bool>(5));
}

}  // namespace
