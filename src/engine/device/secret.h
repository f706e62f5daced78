#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

void WipeMemory(void* bytes, size_t size);
void Wipe(std::string& text);  // and empties it

// A password or a login proof. Nothing of it stays in memory once it goes or gets another value, such as {}.
class Secret {
 public:
  Secret() = default;
  explicit Secret(std::string_view text) : bytes(text.begin(), text.end()) {}
  Secret(Secret&&) = default;
  Secret& operator=(Secret other) noexcept {
    bytes.swap(other.bytes);
    return *this;
  }
  ~Secret() { WipeMemory(bytes.data(), bytes.size()); }

  bool Empty() const { return bytes.empty(); }
  std::string_view Reveal() const { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }
  std::span<uint8_t> Bytes() { return bytes; }  // for whoever wipes them after use

 private:
  std::vector<uint8_t> bytes;
};
