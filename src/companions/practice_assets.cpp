/*
 * Opens the content through functions looked up by name in a native library, and finds files
 * beside the running program.
 */
#include "companions/practice_assets.h"

#include <filesystem>

#include "engine/modules/local_module.h"
#include "engine/modules/native_library.h"

void AddPracticeAssets(LocalModule& module, const std::string& package) {
  // It stays loaded with the module: it forgets the content when it goes.
  const NativeLibrary library("qzmorv_assets");
  module.On("setup", [package, library](PhoneObject, std::string_view contentRoot) {
    auto setUp = library.Find<int64_t(const char*, const char*)>("QzMorvSetup");
    // The view need not end in a null byte, which a C string needs, so it is copied.
    if (!setUp(std::string(contentRoot).c_str(), package.c_str()))
      throw InputOutputError(library.Find<const char*()>("QzMorvError")());
  });
}

std::string BuiltContent(const std::string& name) {
  // canonical follows the link to the program itself, so the working directory doesn't matter.
  return std::filesystem::canonical("/proc/self/exe").parent_path() / "content" / name;
}
