#include "models/model_kit.h"

#include "assets/model_library.h"

ModelKit::ModelKit(QzMorvNativeAssets& assets)
    : assets(assets),
      remoteCombos("QZ_MORV_REMOTE_COMBO_CATALOG_PENDING", [&assets] { return ReadRemoteCombos(assets); }),
      seasonWingRigs259("QZ_MORV_WING_RIGS_PENDING", [&assets] { return ReadSeasonWingRigs(assets); }) {}
ModelKit::~ModelKit() = default;

const ModelLibrary& ModelKit::Library() {
  if (!library) library = std::make_unique<ModelLibrary>();
  return *library;
}
