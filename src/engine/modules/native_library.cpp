/*
 * Loads a shared library, preferring the one beside the program, and looks up entry points in it.
 */
#include "engine/modules/native_library.h"

#include <dlfcn.h>

#include <filesystem>

#include "engine/base/errors.h"

NativeLibrary::NativeLibrary(const std::string& name) {
  const std::string file = "lib" + name + ".so";
  std::error_code none;
  const auto beside = std::filesystem::read_symlink("/proc/self/exe", none).parent_path() / file;
  const bool isBeside = std::filesystem::exists(beside, none);
  // A bare file name makes dlopen search the system's places. The deleter runs for a null handle
  // too, hence its check.
  library.reset(dlopen(isBeside ? beside.c_str() : file.c_str(), RTLD_NOW | RTLD_LOCAL), [](void* handle) {
    if (handle) dlclose(handle);
  });
  if (!library) throw LibraryError(dlerror());
}

void* NativeLibrary::FindAddress(const char* entryPoint) const {
  void* address = dlsym(library.get(), entryPoint);
  if (!address) throw LibraryError(dlerror());
  return address;
}
