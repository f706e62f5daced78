#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/base/math.h"

class Texture;

// The signs of the speaker and the microphone, drawn by the program itself.
class QzVoiceGlyphs {
 public:
  enum State { off, chosen, active };  // chosen: but not at work
  static constexpr int width = 38, height = 36;

  QzVoiceGlyphs();
  ~QzVoiceGlyphs();

  Texture& Of(bool microphone, State state);

  static std::vector<Color32> Raster(bool microphone, State state);  // the top row first

 private:
  std::array<std::unique_ptr<Texture>, 6> pictures;
};
