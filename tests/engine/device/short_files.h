#pragma once
#include <signal.h>
#include <sys/resource.h>

// While it lives no file gets longer than that many bytes: whoever writes more is ended, or has a full disk.
class ShortFiles {
 public:
  explicit ShortFiles(void (*then)(int), rlim_t longest = 2) : handler(signal(SIGXFSZ, then)) {
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit now{longest, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &now);
  }
  ~ShortFiles() {
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);
  }

 private:
  void (*const handler)(int);
  rlimit before;
};
