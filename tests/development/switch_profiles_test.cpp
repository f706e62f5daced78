// The file in which players keep what they let the switcher look for.
#include "development/switch_profiles.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/ptrace.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/device/hash.h"
#include "engine/json/record.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/engine/device/short_files.h"

namespace {

using Store = QzSwitchProfilesV161;
using Document = QzSwitchProfileDocumentV161;

SwitchTargets Goals(int value = 500) {
  SwitchTargets goals = QzSwitchPolicyV160::Copy(nullptr);
  goals[0].type = 1;
  goals[0].value = value;
  return goals;
}

// Add gives nothing when it refuses, and value() then throws, so a name or a number of profiles
// that isn't allowed ends the test here. Equal names are accepted.
Document Named(const std::vector<std::string>& names) {
  Document document{.schema = 1};
  for (const std::string& name : names) document = Store::Add(document, name, Goals()).value();
  return document;
}

std::vector<std::string> Names(const Document& document) {
  std::vector<std::string> names;
  for (const auto& profile : document.profiles) names.push_back(profile.name);
  return names;
}
using Texts = std::vector<std::string>;

struct SwitchProfiles : testing::Test {
  const ScratchFolder folder;
  const std::string file = folder / std::string(Store::file);
  const LogCapture log;

  Store::Found Read() const { return Store::Read(file); }
  // Reads just before it commits, so the token is that of the file as it lies there. To commit
  // with an outdated one, a test has to call Commit itself.
  bool Save(const Document& document) const { return Store::Commit(file, Read(), document).has_value(); }
  Texts Saved() const { return Names(Read().document); }
  size_t Files() const {
    const std::filesystem::directory_iterator all(folder / "");
    return static_cast<size_t>(std::distance(begin(all), end(all)));
  }
  // As it is after a save, with something else in its place.
  void Spoil(std::string_view what, std::string_view with) const {
    // The text to replace has to occur in the file, since replace throws when find gives npos.
    // Only the first occurrence changes.
    std::string text = ReadFile(file);
    WriteFile(file, text.replace(text.find(what), what.size(), with));
  }
};

TEST_F(SwitchProfiles, AreNamedAndNumbered) {
  for (const char* name :
       {"", "  ", "egy\tkettő", "rejtett\u200djel", "\xED\xA0\x80", "123456789012345678901234567890123"})
    EXPECT_EQ(Store::Name(name), std::nullopt) << name;
  // Blanks around a name are cut off first. What is left has 31 characters but 33 bytes, as Ő and
  // ő take two each, so the length isn't measured in bytes.
  EXPECT_EQ(Store::Name("  Őrző 12345678901234567890123456 \n"), "Őrző 12345678901234567890123456");

  Document document = Named(Texts(10, "Vadász"));
  document = Store::Delete(document, 5).value();
  EXPECT_EQ(Store::Delete(document, 5), std::nullopt);
  // The number 5 that was freed is given out again, although the new profile goes to the end.
  document = Store::Add(document, "Íjász", Goals()).value();
  EXPECT_EQ(document.profiles.back().id, 5);

  SwitchTargets twice = Goals();
  twice[1] = {0, 1, 1, 20};
  EXPECT_EQ(Store::Add(document, "Kétszer", twice), std::nullopt);
  EXPECT_EQ(Store::Add(Named(Texts(Store::MaxProfiles, "x")), "x", Goals()), std::nullopt);
}

TEST_F(SwitchProfiles, AreKeptBesideTheFormerOnes) {
  const Store::Found first = Read();
  EXPECT_TRUE(first.usable);
  EXPECT_EQ(first.token, "absent");
  ASSERT_TRUE(Store::Commit(file, first, Named({"a"})));
  EXPECT_FALSE(Store::Commit(file, first, Named({"b"}))) << "somebody else has saved since";
  ASSERT_TRUE(Save(Named({"a", "b"})));
  EXPECT_EQ(Saved(), (Texts{"a", "b"}));
  EXPECT_EQ(Names(Store::Read(file + ".bak").document), Texts{"a"});
  EXPECT_EQ(Files(), 2u);
}

TEST_F(SwitchProfiles, ComeFromTheBackupWhenTheFileIsDamaged) {
  Save(Named({"a"}));
  Save(Named({"a", "b"}));
  const std::string whole = ReadFile(file);
  // Cuts at 0, 97, 194 and so on, always short of the whole, so the empty file is tried too.
  for (size_t size = 0; size < whole.size(); size += 97) {
    WriteFile(file, whole.substr(0, size));
    EXPECT_EQ(Read().error, "recovered") << size;
    EXPECT_EQ(Saved(), Texts{"a"}) << size;
  }
  WriteFile(file, "{}");
  EXPECT_EQ(Saved(), Texts{"a"}) << "that is no newer one";
  // The damaged file is set aside under another name and doesn't become the backup, or the last
  // good state would be lost.
  ASSERT_TRUE(Save(Named({"a", "c"})));
  EXPECT_EQ(Read().error, "");
  EXPECT_TRUE(std::filesystem::exists(file + ".damaged"));
  EXPECT_EQ(Names(Store::Read(file + ".bak").document), Texts{"a"}) << "it stays the good one";

  std::filesystem::remove(file);
  EXPECT_EQ(Saved(), Texts{"a"});
}

TEST_F(SwitchProfiles, NeverWriteOverWhatTheyCantRead) {
  const std::string payload = R"({"schema":2,"profiles":[]})";
  const struct {
    std::string error;
    std::function<void()> spoil;
  } cases[] = {
      {"version", [&] { Spoil(R"({"schema":1)", R"({"schema":2)"); }},
      {"version",
       [&] {
         // The checksum has to be that of the payload without its escapes, so that the envelope is
         // in order and only the schema within is unknown.
         WriteFile(file, R"({"schema":1,"payload":"{\"schema\":2,\"profiles\":[]}","sha256":")" +
                             Sha256(payload) + "\"}");
       }},
      {"oversize", [&] { WriteFile(file, std::string(Store::MaxBytes + 1, ' ')); }},
      {"corrupt", [&] { Spoil("500", "501"); }},
  };
  for (const auto& [error, spoil] : cases) {
    std::filesystem::remove(file);
    Save(Named({"a"}));
    // With a backup this would be "recovered" and could be saved over, as in the test before.
    if (error == "corrupt") std::filesystem::remove(file + ".bak");
    spoil();
    const std::string before = ReadFile(file);
    EXPECT_EQ(Read().error, error);
    EXPECT_FALSE(Read().usable);
    EXPECT_FALSE(Save(Named({"b"})));
    EXPECT_EQ(ReadFile(file), before);
  }
}

TEST_F(SwitchProfiles, StayWhenTheDiskIsFull) {
  Save(Named({"a"}));
  const bool saved = [&] {
    const ShortFiles full(SIG_IGN, 600);
    return Save(Named({"a", "b"}));
  }();
  EXPECT_FALSE(saved);
  EXPECT_EQ(Saved(), Texts{"a"});
  EXPECT_EQ(Files(), 1u);
}

// Another process does that, and is killed at the given call of the system. False: it was done before.
bool KillAt(int call, const std::function<void()>& work) {
  const pid_t child = fork();
  if (child == 0) {
    // The child lets itself be traced and stops before the work, so the first waitpid below
    // returns with nothing of it done.
    ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
    raise(SIGSTOP);
    work();
    _exit(0);
  }
  int status;
  waitpid(child, &status, 0);
  // PTRACE_SYSCALL lets the child run to the next entry into or return from a system call, so one
  // call takes two steps of this count. Its empty last argument drops the SIGSTOP, so the child
  // really goes on.
  for (int calls = 0; calls < call && WIFSTOPPED(status); ++calls) {
    if (ptrace(PTRACE_SYSCALL, child, nullptr, nullptr) != 0) ADD_FAILURE() << "it can't be followed";
    waitpid(child, &status, 0);
  }
  if (!WIFSTOPPED(status)) return false;
  kill(child, SIGKILL);
  waitpid(child, &status, 0);
  return true;
}

TEST_F(SwitchProfiles, SurviveACrashAtEveryStep) {
  const Texts old{"a"}, changed{"a", "b"};
  for (const bool damaged : {false, true}) {
    int kept = 0, replaced = 0;
    for (int step = 1;; ++step) {
      std::filesystem::remove_all(folder / "");
      Save(Named(old));
      if (damaged) {
        // The old state is now only in the backup, so the save may not touch that before the new
        // file is complete.
        std::filesystem::copy_file(file, file + ".bak");
        WriteFile(file, "half a fi");
      }
      const bool killed = KillAt(step, [&] { Save(Named(changed)); });
      const Store::Found found = Read();
      ASSERT_TRUE(found.usable) << step;
      const Texts names = Names(found.document);
      ASSERT_TRUE(names == old || names == changed) << step;
      ++(names == old ? kept : replaced);
      // Whatever the crash has left, the next save has to work and leave no more than the file,
      // .bak and .damaged.
      ASSERT_TRUE(Save(Named({"c"}))) << step;
      ASSERT_LE(Files(), 3u) << "what was begun is cleared away";
      if (!killed) break;
    }
    EXPECT_GT(kept, 10);
    // The last run isn't killed and counts as one replacement by itself, so more than one means
    // that a crash after the change was met as well.
    EXPECT_GT(replaced, 1);
  }
}

}  // namespace
