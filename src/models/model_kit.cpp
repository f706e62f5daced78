/*
 * Sets up what the models share: each catalogue gets a function that reads it from the assets, and
 * the library is made at the first call of Library. The assets must outlive the kit, which keeps
 * references to them.
 */
#include "models/model_kit.h"

#include "assets/model_library.h"
#include "assets/native_assets.h"

namespace {
constexpr Backoff deathRetry{.first = 2, .longest = 2};
}

ModelKit::ModelKit(QzMorvNativeAssets& assets)
    : assets(assets),
      remoteCombos("QZ_MORV_REMOTE_COMBO_CATALOG_PENDING", [&assets] { return ReadRemoteCombos(assets); }),
      seasonWingRigs259("QZ_MORV_WING_RIGS_PENDING", [&assets] { return ReadSeasonWingRigs(assets); }),
      deathMotions(
          "QZ_DEATH_MOTION_CATALOG_PENDING",
          [&assets] { return QzDeathMotionV169(assets.Text(std::string(deathMotionCatalogue))); },
          deathRetry),
      playerDeaths(
          "QZ_PLAYER_DEATH_CATALOG_PENDING",
          [&assets] { return QzPlayerDeathCatalogueV171(assets.Text(std::string(playerDeathCatalogue))); },
          deathRetry) {}
// Stands here because unique_ptr can only delete a ModelLibrary where its whole definition is
// known.
ModelKit::~ModelKit() = default;

const ModelLibrary& ModelKit::Library() {
  // If the constructor throws, the pointer stays empty and the next call tries again.
  if (!library) library = std::make_unique<ModelLibrary>();
  return *library;
}
