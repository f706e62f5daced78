#pragma once
#include <memory>
#include <string>

// A shared library, found by its name and bound by its entry points:
//
//   NativeLibrary library("qzmorv_combat");
//   auto version = library.Find<uint32_t()>("QzCombatKernelVersion");
//   if (version() != 65537) ...
//
// It stays loaded while the object lives. A LibraryError says which library or entry point is missing.
class NativeLibrary {
 public:
  // Beside the program, or where the system keeps its libraries.
  explicit NativeLibrary(const std::string& name);

  template <class Signature>
  Signature* Find(const char* entryPoint) const {
    return reinterpret_cast<Signature*>(FindAddress(entryPoint));
  }

 private:
  void* FindAddress(const char* entryPoint) const;

  std::shared_ptr<void> library;
};
