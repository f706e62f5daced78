#pragma once
#include <memory>

#include "engine/base/handle.h"

class AudioSource;
class Clip;
class ClipLoading;
class QzMorvGame;
class SoundFiles;

// The rain in the player's ears. Its file is read when it first rains.
class RainSound {
 public:
  RainSound(QzMorvGame& game, SoundFiles& files) : game(game), files(files) {}
  ~RainSound();

  void Poll(float loudness);  // each frame; it comes and goes slowly
  void Rest();                // at once

 private:
  void Load();

  QzMorvGame& game;
  SoundFiles& files;
  Handle<AudioSource> source;
  std::unique_ptr<Clip> clip;
  std::unique_ptr<ClipLoading> loading;
  bool failed = false;
};
