/*
 * Checks that a player's settings survive whatever may happen to their file: the end of a run, a
 * cut, changed bytes, a killed process, a folder that can't be written. Each test works in its own
 * scratch folder and mostly compares two Preferences objects on one path, as a second object knows
 * only what the first has put on the disk. Leaving a scope saves too, so inner blocks stand for a
 * finished run.
 */
#include "engine/device/preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <random>

#include "engine/base/log.h"
#include "engine/device/files.h"
#include "tests/engine/device/scratch_folder.h"

TEST(Preferences, OutliveTheRun) {
  const ScratchFolder folder;
  // Letters of several bytes, a quote, a backslash, a line break and a control character: each
  // could spoil a JSON string if written as it is.
  const std::string name = "Őrző \"\\\n\x01 🐺";
  {
    // The folder "new" doesn't exist yet, so saving has to create it.
    Preferences preferences(folder / "new/preferences.json");
    preferences.SetText("QzLoginAccount", name);
    preferences.SetInt("QzColorLook", -2147483647 - 1);
    preferences.SetFloat("QzMusicVolume", 0.35f);
    preferences.SetFloat("QzEffectVolume", 1);
    // JSON has no way to write NaN, so reading it back must give the caller's default, 2 below.
    preferences.SetFloat("QzMinimapZoomV122", NAN);
    // The first byte of a two-byte letter without its second; it must not cost the other values.
    preferences.SetText("broken", "\xC5");
    preferences.SetInt("old", 1);
    preferences.Remove("old");
  }
  const Preferences preferences(folder / "new/preferences.json");
  EXPECT_EQ(preferences.GetText("QzLoginAccount"), name);
  EXPECT_EQ(preferences.GetInt("QzColorLook", 5), -2147483647 - 1);
  EXPECT_EQ(preferences.GetFloat("QzMusicVolume"), 0.35f);
  EXPECT_EQ(preferences.GetFloat("QzEffectVolume"), 1);
  EXPECT_EQ(preferences.GetFloat("QzMinimapZoomV122", 2), 2);
  EXPECT_FALSE(preferences.Has("old"));
  EXPECT_EQ(preferences.GetInt("QzMusicVolume", 7), 7);  // another type
}

TEST(Preferences, ChangeTheFileOnlyWhenSaved) {
  const ScratchFolder folder;
  Preferences preferences(folder / "p.json");
  preferences.SetInt("a", 1);
  EXPECT_TRUE(preferences.Unsaved());
  EXPECT_FALSE(Preferences(folder / "p.json").Has("a"));
  EXPECT_TRUE(preferences.Save());
  EXPECT_FALSE(preferences.Unsaved());
  EXPECT_TRUE(Preferences(folder / "p.json").Has("a"));
}

TEST(Preferences, FallBackWhenTheFileIsCutOff) {
  const ScratchFolder folder;
  const std::string file = folder / "p.json";
  {
    Preferences preferences(file);
    preferences.SetInt("a", 1);
    preferences.Save();
    // Saved at the end of the block. The file now says 2 and the save before it said 1, which is
    // what the loop expects to get back.
    preferences.SetInt("a", 2);
  }
  const std::string whole = ReadFile(file);
  // Starts with an empty file; even the longest piece lacks three bytes.
  for (size_t size = 0; size + 2 < whole.size(); size += 9) {
    WriteFile(file, whole.substr(0, size));
    const LogCapture log;
    Preferences preferences(file);
    ASSERT_EQ(preferences.GetInt("a"), 1) << size;
    EXPECT_TRUE(log.Has("PREFERENCES_DAMAGED"));
    preferences.Save();
    EXPECT_EQ(ReadFile(file + ".damaged"), whole.substr(0, size)) << "nothing is thrown away";
  }
  EXPECT_EQ(Preferences(file).GetInt("a"), 1);
}

TEST(Preferences, SurviveDamage) {
  const ScratchFolder folder;
  const std::string file = folder / "p.json";
  {
    Preferences preferences(file);
    preferences.SetText("name", "Őrző \x01");
    preferences.SetFloat("volume", 0.35f);
  }
  const std::string sound = ReadFile(file);
  std::mt19937 random(7);
  const LogCapture log;
  for (int round = 0; round < 300; ++round) {
    std::string damaged = sound;
    // One to three bytes change, as the counter starts at 0, 1 or 2 and runs down to 0.
    for (int i = random() % 3; i >= 0; --i) damaged[random() % damaged.size()] = random();
    std::filesystem::remove(file);
    WriteFile(file, damaged);
    // The volume is a float, so asking for an int gives 3 whether the file was read, replaced or
    // given up.
    EXPECT_EQ(Preferences(file).GetInt("volume", 3), 3);
  }
  EXPECT_GT(log.Count("PREFERENCES_DAMAGED"), 100);
}

TEST(Preferences, SurviveACrashAtAnyMoment) {
  const ScratchFolder folder;
  const std::string file = folder / "p.json";
  int last = 0;
  for (int round = 0; round < 20; ++round) {
    const pid_t client = fork();
    if (client == 0) {
      Preferences preferences(file);
      // The child never leaves this loop, so only the signal ends it. Counting on from the last
      // number seen lets the parent notice a step back.
      for (int i = last + 1;; ++i) {
        preferences.SetInt("a", i);
        preferences.SetText("z", std::string(5000, 'x') + std::to_string(i));
        preferences.Save();
      }
    }
    while (!std::filesystem::exists(file)) usleep(100);
    // From 0 to 13300 microseconds, so that the kill hits different moments of a save.
    usleep(700 * round);
    kill(client, SIGKILL);
    waitpid(client, nullptr, 0);

    const LogCapture log;
    const Preferences preferences(file);
    EXPECT_TRUE(log.Lines().empty());
    const int now = preferences.GetInt("a");
    // Equal is fine: the child may die before its first save of the round.
    EXPECT_GE(now, last);
    EXPECT_EQ(preferences.GetText("z"), std::string(5000, 'x') + std::to_string(now));
    last = now;
  }
}

TEST(Preferences, SayThatTheyWereNotSaved) {
  const ScratchFolder folder;
  std::filesystem::create_symlink("locked", folder / "locked");  // leads nowhere, for root, too
  const LogCapture log;
  Preferences preferences(folder / "locked/p.json");
  preferences.SetInt("a", 1);
  EXPECT_FALSE(preferences.Save());
  EXPECT_TRUE(preferences.Unsaved());
  EXPECT_EQ(preferences.GetInt("a"), 1);
  EXPECT_EQ(log.Count("PREFERENCES_NOT_SAVED"), 1);

  std::filesystem::remove(folder / "locked");
  EXPECT_TRUE(preferences.Save());
}
