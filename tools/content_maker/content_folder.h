#pragma once
#include <filesystem>
#include <string>
#include <string_view>

#include "engine/device/files.h"

// Where the maker puts its files, by their content path. Folders are made as needed.
class ContentFolder {
 public:
  explicit ContentFolder(std::string path) : path(std::move(path)) {}

  std::string Path(const std::string& name) const { return path + '/' + name; }
  void Write(const std::string& name, std::string_view bytes) const {
    const std::filesystem::path file = Path(name);
    std::filesystem::create_directories(file.parent_path());
    WriteFile(file, bytes);
  }

 private:
  std::string path;
};
