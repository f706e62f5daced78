#include "models/model_kit.h"

#include "assets/model_library.h"

ModelKit::ModelKit(QzMorvNativeAssets& assets) : assets(assets) {}
ModelKit::~ModelKit() = default;

const ModelLibrary& ModelKit::Library() {
  if (!library) library = std::make_unique<ModelLibrary>();
  return *library;
}
