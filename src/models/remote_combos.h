#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

class QzMorvNativeAssets;

inline constexpr int firstRemoteCombo = 14, lastRemoteCombo = 21;

// The clips of other players' combos, which the server names by such a number.
class QzRemoteComboCatalogue {
 public:
  QzRemoteComboCatalogue() = default;
  explicit QzRemoteComboCatalogue(std::string_view text);  // throws an ArgumentError for a row that is wrong

  const std::string* TryFind(int race, int subtype, bool mounted, int motion) const;  // none: there is none
  size_t Count() const { return clips.size(); }

 private:
  std::unordered_map<std::string, std::string> clips;
};

QzRemoteComboCatalogue ReadRemoteCombos(QzMorvNativeAssets& assets);  // throws what is wrong
