#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

class Preferences;

// The account names that the player keeps on this device; never a password. Each has one of six places.
class QzSavedAccountNames {
 public:
  static constexpr int count = 6;
  enum class Failure { None, Blank, Invalid, TooLong, Taken, Storage };

  explicit QzSavedAccountNames(Preferences& preferences) : preferences(preferences) {}

  std::string Read(int place) const;  // empty: none is there
  // A name that differs from a saved one only in its case takes that one's place. `encoded` is what the
  // server would get.
  Failure Save(std::string_view name, std::span<const uint8_t> encoded, int place);
  Failure Remove(int place) { return Write(place, ""); }

  static Failure Validate(std::string_view name, std::span<const uint8_t> encoded);

 private:
  Failure Write(int place, std::string_view name);  // what is there stays when that fails

  Preferences& preferences;
};
