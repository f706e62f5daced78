#include <gtest/gtest.h>
#include <sys/mman.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <string_view>

// For all test programs: what a test logs is seen only when it fails, or ends the program.

namespace {

int terminal, kept;  // files; the second one takes what is written to stderr

// Signals may call it.
void ShowLog() {
  char part[4096];
  ssize_t size = 0;
  for (off_t at = 0; (size = pread(kept, part, sizeof part, at)) > 0; at += size)
    if (write(terminal, part, static_cast<size_t>(size)) < 0) return;
}

void ForgetLog() {
  if (ftruncate(kept, 0) == 0) lseek(kept, 0, SEEK_SET);
}

class KeptLog : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo& test) override {
    dprintf(kept, "The log of %s.%s:\n", test.test_suite_name(), test.name());
  }
  void OnTestEnd(const testing::TestInfo& test) override {
    if (test.result()->Failed()) ShowLog();
    ForgetLog();
  }
  void OnTestProgramEnd(const testing::UnitTest& all) override {
    if (!all.Passed()) ShowLog();  // of what belongs to no test
    dup2(terminal, STDERR_FILENO);
  }
};

void ShowLogAtCrashes() {
  static char stack[1 << 16];  // the usual one may have overflowed
  const stack_t spare{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
  sigaltstack(&spare, nullptr);
  struct sigaction show {};
  show.sa_flags = SA_ONSTACK | static_cast<int>(SA_RESETHAND);
  show.sa_handler = [](int signal) {
    ShowLog();
    raise(signal);
  };
  for (const int signal : {SIGABRT, SIGBUS, SIGFPE, SIGILL, SIGSEGV, SIGINT, SIGTERM}) {
    struct sigaction before {};
    sigaction(signal, nullptr, &before);
    if (before.sa_handler == SIG_DFL) sigaction(signal, &show, nullptr);  // else a sanitizer's, which aborts
  }
}

}  // namespace

extern "C" const char* __asan_default_options() { return "abort_on_error=1"; }
extern "C" const char* __ubsan_default_options() { return "abort_on_error=1"; }

int main(int count, char** arguments) {
  GTEST_FLAG_SET(brief, true);
  testing::InitGoogleTest(&count, arguments);
  terminal = dup(STDERR_FILENO);
  kept = memfd_create("log", 0);
  dup2(kept, STDERR_FILENO);
  testing::UnitTest::GetInstance()->listeners().Append(new KeptLog);
  ShowLogAtCrashes();
  const int result = RUN_ALL_TESTS();
  // Of several parts (see CMakeLists.txt), the first one has a test if there is any.
  const char* part = std::getenv("GTEST_SHARD_INDEX");
  if (testing::UnitTest::GetInstance()->test_to_run_count() > 0 || (part && part != std::string_view("0")))
    return result;
  std::puts("There is no such test.");
  return 1;
}
