#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// Where things come from: "ui/qz67/item-sources.json".

struct QzGuideSourceRow267 {
  std::string titleHu, titleEn;
  std::string detailHu, detailEn;
  std::string source;  // who says so; it isn't shown
};

struct QzGuideSourceItem267 {
  int vnum = 0;
  std::vector<int> rows;  // their places in QzGuideSources267::rows
};

struct QzGuideSources267 {
  int schema = 0;
  std::optional<std::vector<QzGuideSourceRow267>> rows;
  std::optional<std::vector<QzGuideSourceItem267>> items;

  bool Valid() const;
};

class ItemSources {
 public:
  explicit ItemSources(const std::string& document);  // throws what is wrong with it

  // The rows about an item; none: nobody knows where it comes from.
  std::vector<const QzGuideSourceRow267*> Of(int64_t item) const;

 private:
  std::vector<QzGuideSourceRow267> rows;
  std::unordered_map<int64_t, std::vector<int>> byItem;
};
