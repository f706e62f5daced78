#include "engine/base/heap.h"

#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <climits>
#include <cstdint>
#include <cstdlib>

namespace {

constexpr int room = 256 << 20;         // bytes that the heap may use before it grows again
constexpr int largestPiece = 32 << 20;  // bytes; larger ones come from the system and go back to it
constexpr uintptr_t smallPage = 4096;

bool Grow() {
  mallopt(M_MMAP_THRESHOLD, largestPiece);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
  mallopt(M_TOP_PAD, room);
  const auto before = reinterpret_cast<uintptr_t>(sbrk(0)) / smallPage * smallPage;
  // Volatile, so that the compiler doesn't leave it out.
  void* volatile piece = std::malloc(largestPiece / 2);
  std::free(piece);
  const auto after = reinterpret_cast<uintptr_t>(sbrk(0));
  // A sanitizer's heap is elsewhere, and some systems know only small pages. Both work, too.
  return after > before && madvise(reinterpret_cast<void*>(before), after - before, MADV_HUGEPAGE) == 0;
}

}  // namespace

void PrepareHeap() { [[maybe_unused]] static const bool large = Grow(); }
#else
void PrepareHeap() {}
#endif
