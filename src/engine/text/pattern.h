#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace re2 {
class RE2;
}

// A regular expression without look-around or back references; the time it takes grows with the
// text only. Make it once:
//   static const Pattern folder("actors/npcs-v054/[0-9a-f]{24}/");
//   if (!folder.Matches(path)) …
class Pattern {
 public:
  explicit Pattern(std::string_view expression);  // an ArgumentError when it is malformed
  ~Pattern();
  Pattern(Pattern&&) noexcept;

  bool Matches(std::string_view text) const;  // the whole text
  bool IsIn(std::string_view text) const;     // somewhere in the text

  // The first is what was matched, the others its groups; a group that took no part is empty.
  using Groups = std::vector<std::string_view>;
  std::optional<Groups> Match(std::string_view text) const;  // the whole text
  std::vector<Groups> FindAll(std::string_view text) const;  // from left to right, without overlap

 private:
  std::unique_ptr<re2::RE2> compiled;
};
