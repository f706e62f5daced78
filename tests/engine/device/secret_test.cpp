#include "engine/device/secret.h"

#include <gtest/gtest.h>
#include <malloc.h>

#include <cstdlib>
#include <new>

namespace {

constexpr std::string_view password = "Titok-7-Sárkány";
bool watching = false;
int blocks = 0, leaks = 0;

}  // namespace

// This program's memory passes by here when it is released, still with what was left in it.
[[gnu::noinline]] void* operator new(size_t size) {
  if (void* block = std::malloc(size)) return block;
  throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept { return std::malloc(size); }
[[gnu::noinline]] void operator delete(void* block) noexcept {
  if (watching && block) {
    ++blocks;
    const std::string_view left(static_cast<const char*>(block), malloc_usable_size(block));
    if (left.find(password.substr(0, 8)) != std::string_view::npos) ++leaks;
  }
  std::free(block);
}
[[gnu::noinline]] void operator delete(void* block, size_t) noexcept { operator delete(block); }

TEST(Secret, LeavesNothingInReleasedMemory) {
  watching = true;
  {
    Secret secret(password), moved(std::move(secret));
    EXPECT_EQ(moved.Reveal(), password);
    moved = {};
    EXPECT_EQ(blocks, 1) << "it goes at once";
    moved = Secret(password);
    moved = Secret("x");
  }
  EXPECT_EQ(blocks, 3);
  EXPECT_EQ(leaks, 0);
  {  // the watch itself works
    const std::vector<char> ordinary(password.begin(), password.end());
    asm volatile("" ::"r"(ordinary.data()) : "memory");  // might read it, so the compiler has to write it
  }
  EXPECT_GT(leaks, 0);
  watching = false;
}
