#pragma once
#include <string>
#include <string_view>

#include "assets/lazy_catalogue.h"
#include "audio/clip_sounds.h"
#include "audio/voices.h"

struct Actor;

// What players' steps sound like, and those of their mounts.
class QzMotionSoundCatalogue {
 public:
  static constexpr int onFoot = 0, mount = 1;                    // kinds: of a race, or of a mount's number
  explicit QzMotionSoundCatalogue(const std::string& document);  // throws what is wrong
  const ClipSoundProfile* TryFind(int kind, int id, std::string_view clip) const {
    return table.TryFind(kind, id, clip);
  }
  size_t Count() const { return table.Count(); }
  static bool Path(std::string_view path);

 private:
  ClipSoundTable table;
};

class MotionSounds {
 public:
  MotionSounds(QzMorvGame& game, SoundFiles& files);

  void Prepare();                        // before it is needed, while a world loads
  void MotionAudioLate(float loudness);  // each frame
  void ResetMotionAudio();

 private:
  QzMorvGame& game;
  LazyCatalogue<QzMotionSoundCatalogue> catalogue;
  Voices voices;
  ClipSoundCursors cursors;
  SoundFrequency mounts;
};
