/*
 * Checks how other people and creatures appear and move: how many are built in a frame, when a
 * failed look is tried again, where a walker is between two documents, and which models make up a
 * look. Time is passed in as a number, so nothing waits and the results don't depend on the
 * machine. Most of these objects remember earlier calls, so a test's steps build on each other.
 * The longest test feeds late, repeated and disordered documents to a walk and watches its speed
 * frame by frame.
 */
#include <gtest/gtest.h>

#include <map>

#include "actors/looks.h"
#include "actors/remote_walk.h"
#include "actors/spawn_budget.h"
#include "assets/catalogues.h"
#include "engine/base/errors.h"
#include "models/visual_retry.h"

namespace {

TEST(ActorSpawnBudget, SpreadsACrowdOverFrames) {
  QzActorSpawnBudget budget;
  budget.Begin(10);
  EXPECT_FALSE(budget.TryTake(false, 9.9)) << "of another frame";
  // Half a second after Begin the frame's time is long spent, yet the player and one other are
  // still let in. They are counted apart.
  EXPECT_TRUE(budget.TryTake(true, 10.5));
  EXPECT_FALSE(budget.TryTake(true, 10.5)) << "there is one player";
  EXPECT_TRUE(budget.TryTake(false, 10.5)) << "one may always come, or nobody would on a slow phone";
  EXPECT_FALSE(budget.TryTake(false, 10.5));

  budget.Begin(11);
  EXPECT_TRUE(budget.TryTake(false, 11));
  // Within the first milliseconds a second one fits in as well.
  EXPECT_TRUE(budget.TryTake(false, 11.003));
  EXPECT_FALSE(budget.TryTake(false, 11.003)) << "a third one waits";
}

TEST(ActorVisualRetry, WaitsLongerAfterEachFailure) {
  QzActorVisualRetry retry;
  // An empty look is never due, as there is nothing to load.
  EXPECT_FALSE(retry.Due("", 0));
  double now = 10;
  // The wait doubles up to 16 s and then stays at 30 s instead of growing to 32.
  for (const double delay : {0.5, 1.0, 2.0, 4.0, 8.0, 16.0, 30.0, 30.0}) {
    EXPECT_TRUE(retry.Due("a", now));
    retry.Record("a", false, now);
    EXPECT_FALSE(retry.Due("a", now + delay - 0.01));
    now += delay;
  }
  EXPECT_TRUE(retry.Due("b", 0)) << "other looks don't wait";
  retry.Record("a", true, now);
  // Success ends the attempts for this look for good, not just for another delay.
  EXPECT_FALSE(retry.Due("a", now + 1000));
}

// The place (70, 80) lies off the ways used below, so a sample shows whether the way or the bare
// place was followed. The path must be present, since it is marked as known.
QzActorSnapshot Walker(QzActorPath path) {
  QzActorSnapshot actor{.x = 70, .y = 80, .path = path};
  actor.path->known = true;
  return actor;
}

TEST(RemotePath, LeadsOnBetweenDocuments) {
  const QzActorPath way{
      .fromX = 1000, .fromY = 500, .toX = 2000, .toY = 500, .ageMs = 200, .durationMs = 1000};
  QzRemotePath path;
  path.Observe(Walker(way), 10);
  // The way was already 200 ms old on arrival: 1000 + 0.2 * 1000 = 1200. It has 800 ms left and
  // ends at 10.8.
  EXPECT_FLOAT_EQ(path.Sample(10).x, 1200);
  EXPECT_FLOAT_EQ(path.Sample(10.5).x, 1700);
  EXPECT_TRUE(path.Walking(10.79));
  EXPECT_FLOAT_EQ(path.Sample(11).x, 2000);
  EXPECT_FALSE(path.Walking(10.81));

  QzActorPath slower = way;
  slower.easeOut = true;
  path.Observe(Walker(slower), 11);
  // Easing out covers more ground early: 1 - 0.8 * 0.8 = 0.36 of the way instead of 0.2.
  EXPECT_FLOAT_EQ(path.Sample(11).x, 1360);
}

TEST(RemotePath, StandsWhereTheServerSaysWithoutAWay) {
  // If this way were followed, the sample at 10.5 would be (350, 0). Each case spoils one thing
  // about it and must give the actor's own place.
  const QzActorPath way{.toX = 500, .ageMs = 200, .durationMs = 1000};
  const auto changed = [&](auto change) {
    QzActorSnapshot actor = Walker(way);
    change(actor);
    return actor;
  };
  const std::pair<const char*, QzActorSnapshot> cases[] = {
      {"dead", changed([](auto& actor) { actor.dead = true; })},
      {"no way", changed([](auto& actor) { actor.path.reset(); })},
      {"not known", changed([](auto& actor) { actor.path->known = false; })},
      {"no time", changed([](auto& actor) { actor.path->durationMs = 0; })},
      {"too long", changed([](auto& actor) { actor.path->durationMs = 10001; })},
      {"older than it is long", changed([](auto& actor) { actor.path->ageMs = 1001; })},
      {"out of the world", changed([](auto& actor) { actor.path->toX = 100000001; })},
      {"nowhere", changed([](auto& actor) { actor.path->fromY = NAN; })},
  };
  for (const auto& [what, actor] : cases) {
    // A new path for each case, so that no earlier way can carry over.
    QzRemotePath path;
    path.Observe(actor, 10);
    EXPECT_EQ(path.Sample(10.5), Vec2(70, 80)) << what;
    EXPECT_FALSE(path.Walking(10.5)) << what;
  }
}

// Zigzag, with a corner each 0.7 s. Each document takes its own time, and some come twice.
TEST(RemoteWalk, WhoRunsEvenlyIsSeenToRunEvenly) {
  constexpr double frame = 1.0 / 30, fromCornerToCorner = 0.7;
  // From corner to corner it is about 312 cm in 0.7 s, which makes 14.9 cm in a thirtieth of a
  // second.
  constexpr float step = 15;  // cm in a frame
  const auto corner = [](int number) { return Vec2(1000 + 300 * number, number % 2 ? 1087 : 1000); };
  const auto place = [&](double time) {
    // The tiny addition keeps a time that falls on a corner from being rounded down into the
    // stretch before it.
    const double passed = time / fromCornerToCorner + 1e-9;
    const int last = static_cast<int>(passed);
    return glm::mix(corner(last), corner(last + 1), static_cast<float>(passed - last));
  };
  struct Case {
    const char* what;
    double wayTime;  // s; 0: only the place is told
  };
  for (const Case& c : {Case{"a way to each corner", fromCornerToCorner}, Case{"many short ways", 0.1},
                        Case{"places without a way", 0}}) {
    SCOPED_TRACE(c.what);
    // Sorted by the time of arrival, not by the time a document was made. Several may arrive at
    // the same moment.
    std::multimap<double, QzActorSnapshot> coming;
    for (int made = 0; made < 200; ++made) {
      const double at = made * 0.04;
      QzActorSnapshot actor{.x = place(at).x, .y = place(at).y};
      if (c.wayTime > 0) {
        // The start of the way that is under way at this time. Documents made during one way
        // repeat its ends and differ in age.
        const double left = std::floor(at / c.wayTime + 1e-9) * c.wayTime;
        const Vec2 from = place(left), to = place(left + c.wayTime);
        actor = Walker({.fromX = from.x, .fromY = from.y, .toX = to.x, .toY = to.y});
        actor.path->ageMs = std::max(0.0, at - left) * 1000;
        actor.path->durationMs = static_cast<int>(c.wayTime * 1000);
      }
      constexpr std::array delays{0.0, 0.05, 0.01, 0.06, 0.0, 0.03, 0.04};
      const bool inOrder = c.wayTime == 0;  // who has no way would go back
      // Delays of up to 60 ms with 40 ms between documents let some overtake others: the one made
      // at 0.12 arrives at 0.18, after the one made at 0.16. Halved, they differ by 30 ms at most,
      // and the order holds.
      coming.emplace(at + delays[made % 7] / (inOrder ? 2 : 1), actor);
      if (made % 5 == 0 && !inOrder) coming.emplace(at + 0.05, actor);
    }

    RemoteWalk walk;
    QzActorSnapshot newest;
    double receivedAt = 0;
    Vec2 before(0);
    for (double now = 0.1; now < 7; now += frame) {
      // Takes the last document that has arrived by now and drops those before it, as a client
      // does that looks once a frame. If none has come, the previous one and its time stay in use.
      if (const auto later = coming.upper_bound(now); later != coming.begin()) {
        newest = std::prev(later)->second;
        receivedAt = now;
        coming.erase(coming.begin(), later);
      }
      const Vec2 seen = walk.Follow(newest, receivedAt, now);
      EXPECT_TRUE(now < 0.3 || walk.Walking(now)) << now;
      // After half a second to get going, each frame must move the walker between 10 and 20 cm, so
      // neither a halt nor a leap passes.
      EXPECT_TRUE(now < 0.5 || std::abs(glm::distance(seen, before) - step) < step / 3)
          << now << ": " << glm::distance(seen, before);
      before = seen;
    }
  }
}

TEST(RemoteWalk, TurnsTheShortWayRound) {
  RemoteWalk walk;
  EXPECT_EQ(walk.Turn(350, 1), 350);
  // From 350° to 10° it is 20° across zero. The angle goes on from -10 and not down through 180.
  const float turning = walk.Turn(10, 1.03);
  EXPECT_GT(turning, -10);
  EXPECT_LT(turning, 0);
  EXPECT_NEAR(walk.Turn(10, 2), 10, 0.1);
}

TEST(RemoteWalk, WhoeverIsPutElsewhereIsThereAtOnce) {
  RemoteWalk walk;
  QzActorSnapshot actor{.x = 1000, .y = 1000};
  walk.Follow(actor, 1, 1);
  actor.x = 5000;
  // Forty metres in 40 ms can't be walked, so the walk gives up its smoothing and takes the new
  // place.
  EXPECT_EQ(walk.Follow(actor, 1.04, 1.04), Vec2(5000, 1000));
}

TEST(ActorLooks, SignatureNamesAllThatIsWorn) {
  QzActorSnapshot actor{.race = 2, .type = ActorType::player, .parts = {11299, 5, 0, 2}};
  EXPECT_EQ(Signature(actor), "6:2:0:11299,5,0,2:False:");
  QzActorVisualIdentityV132 identity;
  identity.Get(actor);
  // The place is no part of a look, so moving must not cause a rebuild.
  actor.x = 5;
  EXPECT_EQ(identity.Get(actor), Signature(actor));
  EXPECT_EQ(identity.Rebuilds, 1);
  // This number is larger than a signed 32-bit integer can hold and must come out whole, not
  // negative.
  actor.mountVnum = 4000000000;
  actor.shiningKnown = true;
  actor.shining = {7, 8};
  EXPECT_EQ(identity.Get(actor), "6:2:4000000000:11299,5,0,2:True:7,8");
}

TEST(ActorLooks, BodyItemsLeadToShapes) {
  // Three tables work together: a body item leads to a shape through bodyShapes or a range in
  // shapes, and race and shape together name the appearance.
  const Catalogues catalogues{.appearances = {{"B:2:7", {"seven.gr2"}},
                                              {"B:2:155", {"ember.gr2"}},
                                              {"B:2:900", {"bare.gr2"}},
                                              {"B:2:41592", {"pirate.gr2"}}},
                              .bodyShapes = {{20005, 7}},
                              .shapes = {{976100, 29, 7}, {20000, 10, 900}}};
  struct Case {
    int armour;
    const char* body;
  };
  const Case cases[] = {
      {58600, "seven.gr2"},  // 976104, as the server sends it
      {900, "bare.gr2"},     // without a range an item below 10000 is its own shape
      {20010, "bare.gr2"},  {20011, ""},           {-1, ""},
      {20005, "seven.gr2"},                         // the newer table goes first
      {60739, "ember.gr2"}, {60756, "pirate.gr2"},  // outfits of the dungeons, which no table knows
  };
  for (const Case& c : cases) {
    const QzActorSnapshot actor{.race = 2, .type = ActorType::player, .parts = {c.armour}};
    EXPECT_EQ(LookOf(actor, false, catalogues).body, c.body) << c.armour;
  }
}

TEST(ActorLooks, PlayersAreBuiltFromWhatTheyWear) {
  const Catalogues catalogues{
      .actorPaths = {{101, "actors/base/101/"}, {9, "actors/base/9/"}},
      .appearances = {
          {"B:4:0", {"body.gr2", "a=b"}}, {"H:4:3", {"plait.gr2", "c=d"}}, {"W:19", {"sword.gr2", "", 2}}}};
  // Part 0 is the body, part 1 the weapon and part 3 the hair. The overrides of body and hair are
  // joined by a bar.
  QzActorSnapshot actor{.race = 4, .type = ActorType::player, .parts = {0, 19, 0, 3}};
  ModelLook look = LookOf(actor, false, catalogues);
  EXPECT_EQ(look.basePath, "models/warrior_f/");
  EXPECT_EQ(look.body + ' ' + look.hair + ' ' + look.overrides, "body.gr2 plait.gr2 a=b|c=d");
  EXPECT_EQ(look.weapon + std::to_string(look.side), "sword.gr22");

  actor.parts.clear();
  // Without parts the hair falls back to the file in the race's own folder.
  EXPECT_EQ(LookOf(actor, false, catalogues).hair, "models/warrior_f/hair.gr2");
  actor.race = 9;  // a transformation
  look = LookOf(actor, true, catalogues);
  // A transformed player gets the folder of the new race and no hair, as the joined text shows.
  EXPECT_EQ(look.basePath + look.hair, "actors/base/9/");
  actor.race = 102;
  // Race 102 has no entry in the paths, and that is an error, not an empty look.
  EXPECT_THROW(LookOf(actor, false, catalogues), InvalidOperationError);
}

}  // namespace
