#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/backoff.h"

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

// Read when it is first asked for; what fails is tried again.
class RemoteCombos {
 public:
  const QzRemoteComboCatalogue& Read(QzMorvNativeAssets& assets, double now);

 private:
  QzRemoteComboCatalogue remoteCombos;
  Backoff remoteComboRetry{.first = 0.5};
};
