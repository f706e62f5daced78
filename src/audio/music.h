#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/handle.h"

class AudioSource;
class Clip;
class ClipLoading;
class QzMorvGame;

// One piece plays in the world, another one everywhere else, again and again. A piece that can't be played is
// tried again when it is wanted the next time.
class Music {
 public:
  explicit Music(QzMorvGame& game);
  ~Music();

  void PollMusic(float volume);  // each frame; at 0 it rests, and goes on where it was

 private:
  void LoadMusic(std::string_view piece);
  void TurnTo(std::string_view piece);
  void Take();

  QzMorvGame& game;
  Handle<AudioSource> musicSource;
  std::unique_ptr<Clip> musicClip;
  std::string_view musicCurrent;  // loaded, or given up
  std::string_view musicLoading;  // empty: none is on its way
  std::unique_ptr<ClipLoading> loading;
};
