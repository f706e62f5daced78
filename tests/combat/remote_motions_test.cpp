/*
 * Checks the inbox that holds the motions of other actors until they can be shown. Each frame
 * first takes in the document's events and then offers what is due to a callback. When the
 * callback returns false, the motion stays and is offered again later.
 */
#include "combat/remote_motions.h"

#include <gtest/gtest.h>

namespace {

constexpr int64_t own = 1, other = 2;

struct Inbox {
  QzRemoteMotionInbox motions;
  std::vector<int64_t> played;  // serials
  int64_t ageMs = 0;            // of the last one

  void Frame(double now, const std::vector<QzActorMotionSnapshot>& events, bool ready = true) {
    motions.Observe(events, own, now);
    motions.Present(now, [&](const QzActorMotionSnapshot& motion) {
      if (ready) played.push_back(motion.serial);
      ageMs = motion.ageMs;
      return ready;
    });
  }
};

}  // namespace

TEST(RemoteMotions, EachIsPlayedOnce) {
  Inbox inbox;
  inbox.Frame(10, {{3, other, 2}, {2, 5, 2}});
  EXPECT_EQ(inbox.played.size(), 2u) << "those of one document come in any order";
  inbox.Frame(10.1, {{3, other, 2}, {2, 5, 2}, {1, 6, 2}});
  EXPECT_EQ(inbox.played.size(), 2u);
  inbox.Frame(10.2, {{4, own, 2}, {5, other, 1}, {6, 0, 2}, {7, other, 2, 0, 1501}});
  EXPECT_EQ(inbox.played.size(), 2u) << "the own, walking, nobody's, and one that is over";
}

TEST(RemoteMotions, TheNewestOfAnActorWaitsUntilItCanBeSeen) {
  Inbox inbox;
  inbox.Frame(10, {{1, other, 2}}, false);
  inbox.Frame(10.1, {{2, other, 3, 15, 100}}, false);
  inbox.Frame(10.4, {});
  // The newer motion has replaced the first. It was 100 ms old at 10.1 s, so it is 400 ms old at
  // 10.4 s.
  EXPECT_EQ(inbox.played, std::vector<int64_t>{2});
  EXPECT_NEAR(inbox.ageMs, 400, 1);
  inbox.Frame(10.5, {{3, other, 2}}, false);
  // It has waited 1.6 s, and more than 1.5 s is too old.
  inbox.Frame(12.1, {});
  EXPECT_EQ(inbox.played.size(), 1u) << "it is too old by now";
  // An age of -500 ms means that it begins at 13.5 s, so it is played at 13.6 s and not before.
  inbox.Frame(13, {{4, other, 2, 0, -500}});
  EXPECT_EQ(inbox.played.size(), 1u) << "it is announced";
  inbox.Frame(13.6, {});
  EXPECT_EQ(inbox.played.back(), 4);
}
