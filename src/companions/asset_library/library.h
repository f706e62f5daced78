#pragma once
#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>

// What all entry points of the library share.
#define ENTRY extern "C" __attribute__((visibility("default")))

inline int openHandles = 0;  // of all kinds

// What was given out, by handle, until it comes back. Handles aren't used twice.
template <class Thing>
class Lent {
 public:
  int64_t Give(Thing thing) {
    things.emplace(++last, std::move(thing));
    ++openHandles;
    return last;
  }
  Thing* Find(int64_t handle) {
    auto found = things.find(handle);
    return found == things.end() ? nullptr : &found->second;
  }
  void TakeBack(int64_t handle) { openHandles -= static_cast<int>(things.erase(handle)); }

 private:
  std::map<int64_t, Thing> things;
  int64_t last = 0;
};

bool HasContent(const std::string& path);
std::string ReadContent(const std::string& path);  // throws what keeps it from being read

// Failures stay behind as the text that QzMorvError gives; the answer is 0 then.
void KeepFailure(const char* text);
template <class Work>
auto Try(Work work) -> decltype(work()) {
  try {
    return work();
  } catch (const std::exception& error) {
    KeepFailure(error.what());
    return 0;
  }
}
