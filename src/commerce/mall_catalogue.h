#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "session/systems_document.h"

std::string MallCategoryName(int category);

enum class MallSorting { Name, CheapFirst, DearFirst };

// What the player looks for in the mall.
struct MallWish {
  int category = -1;  // -1: all
  MallSorting order = MallSorting::Name;
  std::string query{};  // a part of the name, or an item's whole number

  bool operator==(const MallWish&) const = default;
};

// The offers of the mall that the player looks for. They are looked through only when something has changed.
class QzMallCacheV155 {
 public:
  using Name = std::function<std::string(int64_t item)>;

  // In each pass. `language`: that the names are in.
  void Bind(const std::vector<QzMallOffer>& offers, const MallWish& wish, const std::string& language,
            const Name& name);
  const std::vector<QzMallOffer>& Visible() const { return visible; }
  const std::vector<int>& Categories() const { return categories; }  // that have offers

 private:
  std::vector<QzMallOffer> source;
  std::optional<MallWish> wish;  // none: nothing was looked for yet
  std::string language;

  std::vector<QzMallOffer> visible;
  std::vector<int> categories;
};
