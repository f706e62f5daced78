#pragma once
#include <memory>
#include <string>

#include "engine/sound/clip_loading.h"

class QzMorvGame;

// Fetches sound files while frames go on. The phone's library may only be asked in the game's own thread, so
// what isn't due yet is read a file a frame; all are unpacked elsewhere.
class SoundFiles {
 public:
  explicit SoundFiles(QzMorvGame& game) : game(game) {}

  // None: it isn't due, and this frame has read one. Throws what keeps the file from being read. `decode`
  // throws what is wrong with it; usually it takes short sounds only.
  using Decode = Samples (*)(std::string_view file);
  std::unique_ptr<ClipLoading> Begin(const std::string& path, bool due, Decode decode = DecodeShort);

 private:
  static Samples DecodeShort(std::string_view file);

  QzMorvGame& game;
  int lastRead = -1;  // frame
};
