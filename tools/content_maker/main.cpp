#include <filesystem>
#include <iostream>

#include "boot_picture.h"
#include "engine/device/files.h"

// Makes the client's art from formulas: content_maker FOLDER
int main(int count, char** arguments) {
  if (count != 2) {
    std::cerr << "usage: content_maker FOLDER\n";
    return 2;
  }
  try {
    std::string folder = std::string(arguments[1]) + "/resources";
    std::filesystem::create_directories(folder);
    WriteFile(folder + "/QzEntryLoading.png", WritePng(BootPicture()));
  } catch (const std::exception& error) {
    std::cerr << "The content can't be made: " << error.what() << '\n';
    return 1;
  }
}
