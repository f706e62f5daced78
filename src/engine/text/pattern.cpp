#include "engine/text/pattern.h"

#include <re2/re2.h>

#include "engine/base/errors.h"
#include "engine/text/utf8.h"

namespace {

using Pieces = std::vector<re2::StringPiece>;

std::optional<Pattern::Groups> Find(const RE2& expression, std::string_view text, size_t from,
                                    RE2::Anchor anchor) {
  Pieces pieces(expression.NumberOfCapturingGroups() + 1);
  if (!expression.Match(text, from, text.size(), anchor, pieces.data(), static_cast<int>(pieces.size())))
    return std::nullopt;
  Pattern::Groups groups;
  for (const auto& piece : pieces) groups.emplace_back(piece.data(), piece.size());
  return groups;
}

}  // namespace

Pattern::Pattern(std::string_view expression) : compiled(std::make_unique<RE2>(expression, RE2::Quiet)) {
  if (!compiled->ok()) throw ArgumentError("Malformed pattern: " + compiled->error());
}
Pattern::~Pattern() = default;
Pattern::Pattern(Pattern&&) noexcept = default;

bool Pattern::Matches(std::string_view text) const { return RE2::FullMatch(text, *compiled); }
bool Pattern::IsIn(std::string_view text) const { return RE2::PartialMatch(text, *compiled); }

std::optional<Pattern::Groups> Pattern::Match(std::string_view text) const {
  return Find(*compiled, text, 0, RE2::ANCHOR_BOTH);
}

std::vector<Pattern::Groups> Pattern::FindAll(std::string_view text) const {
  std::vector<Groups> found;
  for (size_t from = 0; from <= text.size();) {
    std::optional<Groups> match = Find(*compiled, text, from, RE2::UNANCHORED);
    if (!match) break;
    const std::string_view whole = match->front();
    from = whole.data() + whole.size() - text.data();
    if (whole.empty()) {  // goes on behind the next character
      std::string_view rest = text.substr(from);
      if (rest.empty())
        from = text.size() + 1;
      else
        TakeCharacter(rest), from = text.size() - rest.size();
    }
    found.push_back(std::move(*match));
  }
  return found;
}
