#pragma once
#include <memory>
#include <string>

#include "engine/sound/clip_loading.h"

class QzMorvGame;

// Fetches sound files while frames go on. The phone's library may only be asked in the game's own thread, so
// one small file is read in a frame at most; it is unpacked elsewhere.
class SoundFiles {
 public:
  explicit SoundFiles(QzMorvGame& game) : game(game) {}

  // None: this frame has read one. Throws what keeps the file from being read. `decode` throws what is wrong
  // with it; usually it takes short sounds only.
  using Decode = Samples (*)(std::string_view file);
  std::unique_ptr<ClipLoading> Begin(const std::string& path, Decode decode = DecodeShort);

 private:
  static Samples DecodeShort(std::string_view file);

  QzMorvGame& game;
  int lastRead = -1;  // frame
};
