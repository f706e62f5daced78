#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "assets/lazy_catalogue.h"
#include "audio/clip_sounds.h"
#include "audio/voices.h"

struct Actor;

// What monsters and villagers do may be heard by their clips' own sounds.
class QzActorSoundCatalogueV153 {
 public:
  explicit QzActorSoundCatalogueV153(const std::string& document);  // throws what is wrong
  void AddVerifiedV174(const std::string& document);                // nothing that sounds already changes
  const ClipSoundProfile* TryFind(int race, std::string_view clip) const {
    return table.TryFind(0, race, clip);
  }
  size_t Count() const { return table.Count(); }
  static bool Path(std::string_view path);

 private:
  ClipSoundTable table;
};

// Who is heard when many sound at once.
struct QzActorSoundPriorityV174 {
  static constexpr size_t voices = 8;
  struct Playing {
    int priority = 0;
    double started = 0;  // s
    float distance = 0;  // squared, m
    bool busy = false;
  };
  static int Priority(bool dead, bool acts, bool selected);
  static bool Audible(Vec3 ears, Vec3 place);
  // The voice that a new sound gets, -1: none.
  static int Choose(std::span<const Playing, voices> playing, int priority, double now, float distance);
};

class MobSounds {
 public:
  MobSounds(QzMorvGame& game, SoundFiles& files);

  void Prepare();  // before it is needed, while a world loads
  // They have sounds of their own, so that blows needn't be heard otherwise.
  bool HasActorSoundsV153(const Actor& actor);
  void ActorSoundsLateV174(float loudness);  // each frame
  void ResetActorSoundsV153();

 private:
  struct Candidate {
    const Actor* actor;
    const ClipSoundProfile* profile;
    int priority;
    float distance;  // squared, m
  };
  const ClipSoundProfile* Find(const Actor& actor, std::string_view clip);  // none: it is silent
  std::vector<Candidate> Candidates(const QzActorSoundCatalogueV153& sounds) const;
  bool PlayOriginal(const std::string& path, const Candidate& from);

  QzMorvGame& game;
  LazyCatalogue<QzActorSoundCatalogueV153> catalogue;
  Voices voices;
  std::array<QzActorSoundPriorityV174::Playing, QzActorSoundPriorityV174::voices> playing;
  ClipSoundCursors cursors;
  SoundFrequency frequency;
};
