/*
 * Runs regular expressions with RE2. The constructor compiles the expression once, and the
 * searches only read it. Match and FindAll both go through Find, whose groups are views into the
 * searched text, so that text must outlive them.
 */
#include "engine/text/pattern.h"

#include <re2/re2.h>

#include "engine/base/errors.h"
#include "engine/text/utf8.h"

namespace {

using Pieces = std::vector<re2::StringPiece>;

// It takes an offset instead of a shortened text, so that ^ doesn't match anew wherever a later
// search starts.
std::optional<Pattern::Groups> Find(const RE2& expression, std::string_view text, size_t from,
                                    RE2::Anchor anchor) {
  // One more than the groups, as the whole match comes first.
  Pieces pieces(expression.NumberOfCapturingGroups() + 1);
  if (!expression.Match(text, from, text.size(), anchor, pieces.data(), static_cast<int>(pieces.size())))
    return std::nullopt;
  Pattern::Groups groups;
  for (const auto& piece : pieces) groups.emplace_back(piece.data(), piece.size());
  return groups;
}

}  // namespace

// Quiet keeps RE2 from logging the error, which the exception carries instead.
Pattern::Pattern(std::string_view expression) : compiled(std::make_unique<RE2>(expression, RE2::Quiet)) {
  if (!compiled->ok()) throw ArgumentError("Malformed pattern: " + compiled->error());
}
// Defined here, where RE2 is a complete type; the header only declares it.
Pattern::~Pattern() = default;
Pattern::Pattern(Pattern&&) noexcept = default;

bool Pattern::Matches(std::string_view text) const { return RE2::FullMatch(text, *compiled); }
bool Pattern::IsIn(std::string_view text) const { return RE2::PartialMatch(text, *compiled); }

std::optional<Pattern::Groups> Pattern::Match(std::string_view text) const {
  return Find(*compiled, text, 0, RE2::ANCHOR_BOTH);
}

std::vector<Pattern::Groups> Pattern::FindAll(std::string_view text) const {
  std::vector<Groups> found;
  size_t from = 0;
  while (std::optional<Groups> match = Find(*compiled, text, from, RE2::UNANCHORED)) {
    const std::string_view whole = match->front();
    std::string_view rest = text.substr(whole.data() + whole.size() - text.data());
    found.push_back(std::move(*match));
    if (whole.empty()) {  // it would be found here again and again
      // So the search moves on by a whole character, never into the middle of one. "x*" in "ab"
      // matches emptily at 0, 1 and 2, then stops at the end.
      if (rest.empty()) break;
      TakeCharacter(rest);
    }
    from = text.size() - rest.size();
  }
  return found;
}
