#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

void WipeMemory(void* bytes, size_t size);
void Wipe(std::string& text);  // and empties it

template <class T>
struct WipingAllocator : std::allocator<T> {
  template <class U>
  struct rebind {
    using other = WipingAllocator<U>;
  };
  void deallocate(T* bytes, size_t count) {
    WipeMemory(bytes, count * sizeof(T));
    std::allocator<T>::deallocate(bytes, count);
  }
};

// A password or a login proof. Nothing of it stays in memory once it is released or has grown;
// to forget one early, assign {} to it.
using Secret = std::vector<char, WipingAllocator<char>>;

inline Secret MakeSecret(std::string_view text) { return Secret(text.begin(), text.end()); }
inline std::string_view Reveal(const Secret& secret) { return {secret.data(), secret.size()}; }
