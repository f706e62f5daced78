#pragma once
#include <string>

#include "content_folder.h"
#include "sound_kit.h"

// A folder of sounds, each of which is named after what is in it.
class SoundFolder {
 public:
  // `packed`: in the client's own container.
  SoundFolder(const ContentFolder& assets, std::string folder, size_t digits, bool packed = false)
      : assets(assets), folder(std::move(folder)), digits(digits), packed(packed) {}

  struct Sound {
    std::string path;
    float loudest = 0;  // s
  };
  Sound Write(const Wave& wave) const;

 private:
  const ContentFolder& assets;
  const std::string folder;
  const size_t digits;
  const bool packed;
};
