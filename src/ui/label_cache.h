#pragma once
#include <array>
#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/backoff.h"
#include "engine/text/text_hash.h"

// Texts of the server can hold tokens such as "[LC;12]" that only the phone's text module can read, and it
// may not be able to yet. What it has read is kept in either language.
class QzLocalizedLabelCache {
 public:
  static constexpr std::string_view Pending = "A küldetés neve még nem tölthető be.";
  static bool HasTokens(std::string_view text);

  // The readable text, or Pending. A few are loaded in each frame; one that fails waits longer each time.
  // The result lasts until the next frame.
  using Loader = std::function<std::string(std::string_view source)>;
  std::string_view Get(std::string_view source, double now, int frame, const Loader& load);

 private:
  struct Label {
    std::string text;  // empty while it isn't loaded
    Backoff retry{.first = 0.5, .longest = 30};
  };
  using Labels = std::unordered_map<std::string, Label, TextHash, std::equal_to<>>;

  Labels::iterator Add(Labels& labels, std::string_view source);
  void Load(std::string_view source, Label& label, double now, const Loader& load);

  std::array<Labels, 2> byLanguage;  // Hungarian, English
  struct Key {
    Labels* labels;
    std::string_view source;  // in the map's own key
  };
  std::deque<Key> order;                   // the oldest first
  std::vector<Labels::node_type> removed;  // in this frame: their texts may be on their way to the screen
  int frame = -1;
  int attempts = 0;  // in this frame
};
