#include "companions/practice_assets.h"

#include "engine/modules/local_module.h"
#include "engine/modules/native_library.h"

void AddPracticeAssets(LocalModule& module, const std::string& package) {
  module.On("setup", [package](PhoneObject, std::string_view contentRoot) {
    const NativeLibrary library("qzmorv_assets");
    auto setUp = library.Find<int64_t(const char*, const char*)>("QzMorvSetup");
    if (!setUp(std::string(contentRoot).c_str(), package.c_str()))
      throw InputOutputError(library.Find<const char*()>("QzMorvError")());
  });
}
