/*
 * Keeps account names in the preferences, one entry for each numbered place. Save trims and checks
 * a name, searches all places for it and only then turns to the wanted one; Write stores it and
 * undoes the change on failure.
 */
#include "entry/saved_names.h"

#include <algorithm>

#include "engine/device/preferences.h"
#include "engine/text/unicode.h"

namespace {

constexpr size_t longestName = 30;  // bytes of the server

std::string Key(int place) { return "QzEntryAccountName" + std::to_string(place); }

}  // namespace

std::string QzSavedAccountNames::Read(int place) const { return preferences.GetText(Key(place)); }

QzSavedAccountNames::Failure QzSavedAccountNames::Validate(std::string_view name,
                                                           std::span<const uint8_t> encoded) {
  if (IsBlank(name)) return Failure::Blank;
  // An encoding that came out empty is refused even though the name isn't blank, and so is a zero
  // byte anywhere in it.
  if (HasControl(name) || encoded.empty() || std::ranges::find(encoded, 0) != encoded.end())
    return Failure::Invalid;
  return encoded.size() > longestName ? Failure::TooLong : Failure::None;
}

QzSavedAccountNames::Failure QzSavedAccountNames::Save(std::string_view name,
                                                       std::span<const uint8_t> encoded, int place) {
  name = Trim(name);
  if (const Failure failure = Validate(name, encoded); failure != Failure::None) return failure;
  // With "Anna" in place 2, saving "ANNA" for place 5 rewrites place 2 and leaves 5 alone.
  for (int other = 0; other < count; ++other)
    if (SameIgnoringCase(Read(other), name)) return Write(other, name);
  return Read(place).empty() ? Write(place, name) : Failure::Taken;
}

QzSavedAccountNames::Failure QzSavedAccountNames::Write(int place, std::string_view name) {
  const auto put = [&](std::string_view text) {
    text.empty() ? preferences.Remove(Key(place)) : preferences.SetText(Key(place), text);
    return preferences.Save();
  };
  const std::string before = Read(place);
  if (put(name)) return Failure::None;
  // An empty `before` removes the key again.
  put(before);
  return Failure::Storage;
}
