#include "engine/device/device.h"

#include <SDL.h>
#include <malloc.h>
#include <sys/mman.h>
#include <sys/sysinfo.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <climits>
#include <cstdlib>
#include <memory>
#include <utility>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/text/unicode.h"

namespace {

constexpr int largestKept = 32 << 20;  // bytes; larger pieces come from the system and go back to it
constexpr int heapRoom = 256 << 20;    // bytes in large pages; a heap that outgrows it takes small ones
constexpr int laterGrowth = 1 << 20;   // bytes

constexpr const char* modelFiles[] = {"/sys/class/dmi/id/product_name", "/proc/device-tree/model"};

std::string FindModel(const utsname& system) {
  for (const char* path : modelFiles) {
    try {
      std::string model = ReadFile(path);
      model = Trim(model.substr(0, model.find('\0')));
      if (!model.empty()) return model;
    } catch (const InputOutputError&) {  // this machine has the other file, or none
    }
  }
  return system.machine;
}

// The first touch of a new page costs far more than what is done with it: reading a texture takes 12 ms in
// new pages, and a quarter of a millisecond in used ones. So the heap's pages are large, and freed memory is
// used again instead of going back to the system.
bool PrepareHeap() {
  mallopt(M_MMAP_THRESHOLD, largestKept);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
  mallopt(M_TOP_PAD, heapRoom);
  char* before = static_cast<char*>(sbrk(0));
  void* volatile piece = std::malloc(largestKept / 2);  // the compiler would leave out what isn't volatile
  std::free(piece);
  mallopt(M_TOP_PAD, laterGrowth);
  // A sanitizer's heap is elsewhere, and some systems know only small pages: both work, too.
  const auto grown = static_cast<char*>(sbrk(0)) - before;
  return grown > 0 && madvise(before, grown, MADV_HUGEPAGE) == 0;
}

}  // namespace

Device::Device(bool window, std::string version) : applicationVersion(std::move(version)), window(window) {
  [[maybe_unused]] static const bool largePages = PrepareHeap();
  utsname system{};
  uname(&system);
  model = FindModel(system);
  operatingSystem = std::string(system.sysname) + " " + system.release;

  struct sysinfo memory {};
  sysinfo(&memory);
  memoryMegabytes = static_cast<int>(uint64_t{memory.totalram} * memory.mem_unit >> 20);
}

Device::Rate Device::RefreshRate() const {
  SDL_DisplayMode mode{};
  const bool known = window && SDL_GetCurrentDisplayMode(0, &mode) == 0 && mode.refresh_rate > 0;
  return known ? Rate{mode.refresh_rate, 1} : Rate{};
}

Device::Heap Device::HeapUse() const {
  const struct mallinfo2 heap = mallinfo2();
  return {static_cast<int64_t>(heap.uordblks + heap.hblkhd), static_cast<int64_t>(heap.arena + heap.hblkhd)};
}

Device::Consent Device::ConsentTo(std::string_view what) const {
  const auto known = consents.find(what);
  return known == consents.end() ? Consent::Given : known->second;
}

void Device::AskConsentTo(std::string_view what) {
  if (ConsentTo(what) != Consent::Given) consents.insert_or_assign(std::string(what), Consent::Awaited);
}

void Device::SetClipboard(const std::string& text) {
  clipboard = text;
  if (window && SDL_SetClipboardText(text.c_str()) != 0)
    LogWarning("CLIPBOARD_UNAVAILABLE " + std::string(SDL_GetError()));
}

std::string Device::Clipboard() const {
  if (!window) return clipboard;
  struct Free {
    void operator()(char* text) const { SDL_free(text); }
  };
  return std::unique_ptr<char, Free>(SDL_GetClipboardText()).get();
}

void Device::OpenBrowser(const std::string& address) {
  if (!address.starts_with("https://") && !address.starts_with("http://"))
    throw ArgumentError("Not a web address");
  opened.push_back(address);
  if (window && SDL_OpenURL(address.c_str()) != 0)
    LogWarning("BROWSER_UNAVAILABLE " + std::string(SDL_GetError()));
}
