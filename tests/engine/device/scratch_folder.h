/*
 * Gives a test a new, empty folder under the system's temporary one and deletes it with all its
 * content at the end.
 */
#pragma once
#include <stdlib.h>

#include <filesystem>
#include <string>

// A folder for one test; it goes away with it.
class ScratchFolder {
 public:
  ScratchFolder() : path((std::filesystem::temp_directory_path() / "halvanor-XXXXXX").string()) {
    // mkdtemp writes the real name over the X's, so path holds it from here on.
    if (!mkdtemp(path.data())) throw std::runtime_error("no folder for the test");
  }
  ~ScratchFolder() { std::filesystem::remove_all(path); }
  ScratchFolder(const ScratchFolder&) = delete;
  ScratchFolder& operator=(const ScratchFolder&) = delete;

  std::string operator/(const std::string& name) const { return path + "/" + name; }

 private:
  std::string path;
};
