#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

// Which parts of the map's models have holes where their textures are clear.
class QzWorldMaterialCatalogue {
 public:
  explicit QzWorldMaterialCatalogue(std::string_view text);  // an ArgumentError when a row is wrong

  // None when the model isn't listed; an ArgumentError when it is, with another number of parts.
  std::optional<bool> TryCutout(std::string_view model, size_t part, size_t parts) const;
  int Count() const { return static_cast<int>(flags.size()); }

 private:
  std::map<std::string, std::string, std::less<>> flags;  // '0' or '1' for each part, by model
};
