#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/sound/clip.h"

class AudioSource;
class ClipLoading;
class QzMorvGame;
class SoundFiles;

// A few sources that play short sounds of one kind, each source one at a time, and the clips that they have
// played. A sound whose file isn't there yet begins a moment later, or is too late and never heard. One that
// can't be played is logged once, and silent from then on.
class Voices {
 public:
  struct Kind {
    const char* node;     // the name of each source's
    const char* warning;  // how the log's line begins; the path follows
    size_t count;
    float nearest = 1, farthest = 1;                      // m, of what is heard from its place
    size_t mostClips = SIZE_MAX, mostSamples = SIZE_MAX;  // kept; the one that rested longest makes room
    bool keepsAll = false;                                // or nothing new is loaded any more
  };
  Voices(QzMorvGame& game, SoundFiles& files, const Kind& kind);
  ~Voices();

  struct Sounding {
    Vec3 place;
    bool inEars = false;  // without a place
    float volume = 1;     // of the kind's
  };
  // False: it can't be played.
  bool Play(size_t voice, const std::string& path, const Sounding& how);
  // One half of the sources is for the own character, who is heard without a place, and the other half for
  // all others. What plays is never cut short.
  bool PlayInHalf(bool own, const std::string& path, Vec3 place);
  void Prepare(const std::string& path);  // it will be played soon

  size_t Count() const { return voices.size(); }
  bool Busy(size_t voice) const;
  double Ends(size_t voice) const { return voices[voice].ends; }  // s, of one that plays
  Vec3 Place(size_t voice) const;                                 // where it plays

  void Poll(float loudness);  // each frame; 0 silences all
  void StopTransient();

 private:
  struct Sound {
    std::unique_ptr<ClipLoading> loading;
    std::unique_ptr<Clip> clip;
    bool damaged = false;
    int64_t used = 0;  // number of its last use
  };
  struct Voice {
    Handle<AudioSource> source;  // none: not needed yet
    std::string awaited;         // the sound that isn't there yet; empty: none
    double asked = 0, ends = 0;  // s
    float volume = 1;
  };
  enum class State { Ready, OnItsWay, Unplayable };

  State Get(const std::string& path, bool due);
  bool MakeRoom(const Clip& clip);
  bool Rests(const Clip& clip) const;
  bool Begin(Voice& voice, const std::string& path);  // false: it can't be played

  QzMorvGame& game;
  SoundFiles& files;
  const Kind kind;
  std::vector<Voice> voices;
  std::unordered_map<std::string, Sound> sounds;
  std::vector<std::string> prepared;  // that aren't there yet
  int64_t uses = 0;
  float loudness = 0;
};
