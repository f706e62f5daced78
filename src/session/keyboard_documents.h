#pragma once
#include <cstdint>
#include <optional>
#include <string>

// The phone's own editors, which cover the game while a text is typed. The editing has ended in the states
// "done", "closed" and "error".

struct NativeLogin208 {
  std::string state, text;
  bool secret = false;    // it edits the password
  bool revealed = false;  // and shows it
  int64_t generation = 0;
};

struct NativeChatV182 {
  std::string state;
  std::optional<std::string> text;  // none: it is as before
  int64_t generation = 0;
};
