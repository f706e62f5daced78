/*
 * Checks the rules by which a loaded world is shown or given up. A lease names the load, the
 * world's epoch and the player's character; the gate gets it with its calls and disregards those
 * of another load. The budget works apart from both, on times and progress alone. These three take
 * their times as plain numbers, so their tests need neither an engine nor any waiting. The
 * diagnostic's test builds an engine, because its lines depend on the clock, the data folder and
 * the modules.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "core/world_load_diagnostic.h"
#include "core/world_load_lease.h"
#include "core/world_reveal_gate.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/engine.h"
#include "engine/modules/local_module.h"
#include "session/world_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "world/world_entry_budget.h"

namespace {

// The three numbers are the load, the epoch and the main character's id. Each check below changes
// one thing against a lease that holds, and a missing world or a missing character ends it too.
TEST(WorldLoadLease, EndsWithTheWorldThatItIsFor) {
  const QzWorldLoadLease lease{4, 70, 3};
  QzWorldSnapshot world{.worldEpoch = 70, .main = QzActorSnapshot{.id = 3}};
  EXPECT_TRUE(lease.Current(4, &world, "playing"));
  EXPECT_TRUE(lease.Current(4, &world, "world-loading"));
  EXPECT_FALSE(lease.Current(5, &world, "playing"));
  EXPECT_FALSE(lease.Current(4, nullptr, "playing"));
  EXPECT_FALSE(lease.Current(4, &world, "select"));
  world.worldEpoch = 71;
  EXPECT_FALSE(lease.Current(4, &world, "playing"));
  // The epoch is 70 again, so character 9 instead of 3 is the only reason left.
  world = {.worldEpoch = 70, .main = QzActorSnapshot{.id = 9}};
  EXPECT_FALSE(lease.Current(4, &world, "playing"));
  world.main.reset();
  EXPECT_FALSE(lease.Current(4, &world, "playing"));
}

// Both have character 3, so a gate that compared nothing but the character would confuse the two
// loads.
constexpr QzWorldLoadLease lease{1, 70, 3}, later{2, 71, 3};
constexpr QzWorldRevealGateV139::View complete{true, true, true, true}, withoutSelf{true, true, false, true};

// The order is Begin, Prepared, a complete view, then the end of a frame. Observe returns true a
// single time, and the cover stays until CompleteFrame comes with the same lease.
TEST(WorldRevealGate, OpensAfterOneWholeFrame) {
  QzWorldRevealGateV139 gate;
  gate.Begin(lease);
  EXPECT_FALSE(gate.Observe(lease, complete, 0)) << "the map isn't prepared";
  gate.Prepared(later);
  EXPECT_FALSE(gate.Observe(lease, complete, 0)) << "that was another load";
  gate.Prepared(lease);
  EXPECT_FALSE(gate.CompleteFrame(lease));
  EXPECT_TRUE(gate.Observe(lease, complete, 1));
  EXPECT_FALSE(gate.Observe(lease, complete, 1)) << "once is enough";
  EXPECT_TRUE(gate.Covered());
  EXPECT_FALSE(gate.CompleteFrame(later));
  EXPECT_TRUE(gate.CompleteFrame(lease));
  EXPECT_FALSE(gate.Covered());
}

// Begin and Prepared know no time, so the wait counts from the first look at 100: 11.9 s are still
// allowed, 12 s are not. After that even a complete view opens nothing, until a new Begin clears
// the failure.
TEST(WorldRevealGate, FailsWhenTheOwnCharacterDoesNotCome) {
  QzWorldRevealGateV139 gate;
  gate.Begin(lease);
  gate.Prepared(lease);
  gate.Observe(lease, withoutSelf, 100);
  gate.Observe(lease, withoutSelf, 111.9);
  EXPECT_FALSE(gate.Failed());
  gate.Observe(lease, withoutSelf, 112);
  EXPECT_TRUE(gate.Failed());
  EXPECT_FALSE(gate.Observe(lease, complete, 113));
  EXPECT_TRUE(gate.Covered());
  gate.Begin(later);
  EXPECT_FALSE(gate.Failed());
}

TEST(WorldEntryBudget, ExpiresWhenTheEntryStallsOrTakesTooLong) {
  struct Step {
    double time;
    const char* phase;
    float value;
  };
  struct Case {
    const char* what;
    std::vector<Step> steps;
    double lasts, expires;  // s
  };
  // Two limits work together: 30 s since the last progress and 90 s in all. A value of 0.3 after
  // 0.2 at 40 s moves the end to 70, while the same value or NAN leaves it at 20 + 30 = 50. New
  // phases at 25, 50 and 75 s would allow 105, but the total stops at 90.
  const Case cases[] = {
      {"nothing happens", {}, 29.9, 30},
      {"a higher value", {{20, "terrain", 0.2f}, {40, "terrain", 0.3f}}, 69.9, 70},
      {"the same value", {{20, "terrain", 0.2f}, {40, "terrain", 0.2f}}, 49.9, 50},
      {"no number", {{20, "terrain", 0.2f}, {40, "terrain", NAN}}, 49.9, 50},
      {"slow all along", {{25, "a", 0}, {50, "b", 0}, {75, "c", 0}}, 89.9, 90},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    QzWorldEntryBudgetV180 budget;
    budget.Begin(0);
    for (const Step& step : c.steps) budget.Observe(step.time, step.phase, step.value);
    EXPECT_FALSE(budget.Expired(c.lasts));
    EXPECT_TRUE(budget.Expired(c.expires));
    budget.End();
    EXPECT_FALSE(budget.Expired(c.expires));
  }
}

// The third argument is a squared distance. With both flags set, the limit lies between 100 and
// 101 when the last argument is 10, and below 91 when it is -50. Without either flag there is no
// such limit, and NAN counts as near, so a broken distance leaves nothing out.
TEST(WorldEntryBudget, FarTreesOfACompactMapCanWait) {
  const auto placed = QzWorldEntryBudgetV180::InitialDecoration;
  EXPECT_TRUE(placed(true, true, 100 * 100, 10));
  EXPECT_FALSE(placed(true, true, 101 * 101, 10));
  EXPECT_FALSE(placed(true, true, 91 * 91, -50));
  EXPECT_TRUE(placed(true, false, 1e9f, 0));
  EXPECT_TRUE(placed(false, true, 1e9f, 0));
  EXPECT_TRUE(placed(true, true, NAN, 0));
}

TEST(WorldLoadDiagnostic, WritesALineForEachPhase) {
  const ScratchFolder folder;
  Engine engine({.draw = false, .time = Clock::Mode::Steady, .dataFolder = folder / ""});
  // 5 µs show that the time is written with seven decimals: .0000050.
  engine.clock.SetUtc(std::chrono::sys_days(std::chrono::January / 2 / 2026) + std::chrono::microseconds(5));
  QzWorldLoadDiagnostic diagnostic(engine);
  const std::string path = folder / "qz-world-load-diagnostic.txt";
  // It has to be there before the first Record, or that line would be missed.
  LogCapture log;

  diagnostic.Record("drain-start", 3, {});
  const std::string first =
      "2026-01-02T00:00:00.0000050Z phase=drain-start generation=3 map=none actors=0 textures=0 ";
  EXPECT_TRUE(log.Has("QZ_V094_WORLD_LOAD " + first));
  EXPECT_EQ(ReadFile(path).find(first), 0u);
  EXPECT_EQ(ReadFile(path).find("pssKiB="), std::string::npos);

  auto process = std::make_shared<LocalModule>();
  process->On("getPss", [] { return int64_t{5120}; });
  process->On("getNativeHeapAllocatedSize", [] { return int64_t{99}; });
  engine.modules.Add("android.os.Debug", process);
  // Together with the first line this takes the file over its size limit, so the next Record
  // replaces the text instead of adding to it.
  AppendFile(path, std::string(32768, '.'));
  diagnostic.Record("ready", 3, {"natural_map", 12, 40});
  const std::string text = ReadFile(path);
  EXPECT_NE(text.find("phase=ready generation=3 map=natural_map actors=12 textures=40 "), std::string::npos);
  EXPECT_TRUE(text.ends_with(" pssKiB=5120 nativeHeap=99\n"));
  EXPECT_EQ(text.find("drain-start"), std::string::npos) << "a large file begins anew";
}

}  // namespace
