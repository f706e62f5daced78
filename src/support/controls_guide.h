#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "support/guide_book.h"

// How to play on a phone: topics that the guide has whatever its book says.
struct QzMobileControlsGuide254 {
  static std::vector<QzGuideTopic> Topics();
  static QzMobileGuideData Extend(const QzMobileGuideData& loaded);  // these come first. Throws what is wrong

 private:
  static QzGuideTopic Topic(std::string_view key, std::string titleHu, std::string titleEn,
                            std::vector<std::string> linesHu, std::vector<std::string> linesEn,
                            std::string action = {});
};
