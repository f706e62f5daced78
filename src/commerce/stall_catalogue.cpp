/*
 * Parses the catalogue of stall models and hands it over only if its schema, its number of entries
 * and each entry pass the checks.
 */
#include "commerce/stall_catalogue.h"

#include <algorithm>

#include "assets/content_path.h"
#include "engine/base/require.h"
#include "engine/json/record.h"

QzShopModels197 ReadStallCatalogue(const std::string& text) {
  auto catalogue = ReadRecord<QzShopModels197>(text);
  Require(catalogue && catalogue->schema == stallSchema && catalogue->entries.size() == stallTypes,
          "Original shop catalogue197");
  // The low bits of 30000 are zero, so the OR adds: type 3 needs race 30003.
  for (const QzShopModel197& model : catalogue->entries)
    Require(model.type >= 0 && model.type < stallTypes && model.race == (model.type | firstStallRace) &&
                IsHashed(model.root, stallFolder, rootDigits, {"/"}),
            "Original shop model197");
  return std::move(*catalogue);
}
