/*
 * Checks that files are written whole or not at all, and that failures are reported. Each test
 * works in a scratch folder of its own. A full disk and a sudden death are imitated with
 * ShortFiles, the latter in a child process.
 */
#include "engine/device/files.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>

#include "engine/base/errors.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/engine/device/short_files.h"

TEST(Files, ReplacesAFileAndKeepsTheOldOne) {
  const ScratchFolder folder;
  const std::string file = folder / "plans.json";
  for (const std::string text : {"one", "two", "three"}) {
    WriteNewFile(folder / "pending", text);
    ReplaceFile(file, folder / "pending", file + ".bak");
    EXPECT_EQ(ReadFile(file), text);
  }
  // The last round replaced "two", so that is the backup; the first round had no old file to keep.
  EXPECT_EQ(ReadFile(file + ".bak"), "two");

  WriteNewFile(folder / "pending", "four");
  ReplaceFile(file, folder / "pending");
  EXPECT_EQ(ReadFile(file), "four");
  // Without a name for the backup, the earlier one stays as it is.
  EXPECT_EQ(ReadFile(file + ".bak"), "two");
  EXPECT_FALSE(std::filesystem::exists(folder / "pending"));
}

TEST(Files, NeverOverwritesWithANewOne) {
  const ScratchFolder folder;
  WriteFile(folder / "a", "first, and longer");
  // The shorter text must leave nothing of the longer one behind; the copy below shows it.
  WriteFile(folder / "a", "first");
  EXPECT_THROW(WriteNewFile(folder / "a", "second"), InputOutputError);
  EXPECT_TRUE(CopyToNewFile(folder / "a", folder / "b"));
  WriteFile(folder / "a", "third");
  EXPECT_FALSE(CopyToNewFile(folder / "a", folder / "b"));
  EXPECT_EQ(ReadFile(folder / "b"), "first");
  AppendFile(folder / "b", " and more");
  EXPECT_EQ(ReadFile(folder / "b"), "first and more");
}

TEST(Files, AreWholeOrNotThere) {
  const ScratchFolder folder;
  WriteFile(folder / "a", "whole");
  {
    const ShortFiles full(SIG_IGN);
    EXPECT_THROW(WriteFile(folder / "b", "whole"), InputOutputError);
    EXPECT_THROW(WriteNewFile(folder / "b", "whole"), InputOutputError);
  }
  EXPECT_FALSE(std::filesystem::exists(folder / "b"));

  // Here the signal keeps its default action and kills the process in the middle of copying, so a
  // child has to do it.
  const pid_t client = fork();
  if (client == 0) {
    const ShortFiles deadly(SIG_DFL);
    CopyToNewFile(folder / "a", folder / "b");
    // Reached only if the copy survives, which then fails the check of the signal. _exit skips the
    // destructors, so the child does not clean up the folder its parent still uses.
    _exit(0);
  }
  int end = 0;
  waitpid(client, &end, 0);
  EXPECT_TRUE(WIFSIGNALED(end));
  // The interrupted copy must not have left a file under the final name, since that would make
  // this return false.
  EXPECT_TRUE(CopyToNewFile(folder / "a", folder / "b"));
  EXPECT_EQ(ReadFile(folder / "b"), "whole");
}

TEST(Files, TellWhatFailed) {
  const ScratchFolder folder;
  EXPECT_THROW(ReadFile(folder / "absent"), InputOutputError);
  EXPECT_THROW(ReadFile(folder / ""), InputOutputError);  // the folder itself
  EXPECT_THROW(WriteFile(folder / "no/such/folder", "x"), InputOutputError);
  // This device can be opened, but every write to it fails for lack of space.
  EXPECT_THROW(WriteFile("/dev/full", "x"), InputOutputError);
  WriteFile(folder / "a", "kept");
  EXPECT_THROW(ReplaceFile(folder / "a", folder / "absent", folder / "a.bak"), InputOutputError);
  EXPECT_EQ(ReadFile(folder / "a"), "kept");
}
