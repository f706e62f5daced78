#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A server text with printf placeholders and its English form:
//   "%s elfogyasztott %d almát." and "%s ate %d apples."
// Both texts must outlive it.
class PlaceholderRow {
 public:
  // None when the row can't be told from others safely: it begins with a placeholder, its placeholders
  // don't agree with the English ones, …
  static std::optional<PlaceholderRow> Make(std::string_view hungarian, std::string_view english);

  std::optional<std::string> Translate(std::string_view text) const;  // none when the text is another one

  struct Gap {
    std::string_view before;  // the literal text up to it
    char kind;                // the conversion's letter
    int argument;             // from 0
  };

 private:
  std::vector<Gap> hungarian, english;
  std::string_view hungarianEnd, englishEnd;  // the literal text after the last gap
};
