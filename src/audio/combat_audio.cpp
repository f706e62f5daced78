/*
 * Decides whether a sound of a fight is played and on which of ten sources. A request has to pass
 * the policy for its path and its distance, then it takes a source that is idle or may be ended.
 * The bits in `owned` record whose sound each source got last, and the choice of the next source
 * rests on them.
 */
#include "audio/combat_audio.h"

#include <algorithm>

#include "assets/content_path.h"
#include "engine/engine.h"
#include "game/game.h"

namespace {

constexpr std::string_view button = "audio/ui-click.wav";
constexpr std::string_view fixedPaths[] = {"audio/items-v152/eat-potion.wav", "audio/weapon-swing.wav",
                                           "audio/weapon-hit.wav", "audio/monster-attack.wav", button};
constexpr std::string_view folders[] = {"audio/original-v015/", "audio/original-v020/",
                                        "audio/original-v071/", "audio/original-v113/"};
constexpr size_t digits = 24;
constexpr float hearing = 32;          // m
constexpr float buttonVolume = 0.55f;  // of the others'

}  // namespace

bool QzCombatSoundPolicy::Path(std::string_view path) {
  return std::ranges::find(fixedPaths, path) != std::end(fixedPaths) ||
         std::ranges::any_of(folders, [&](auto folder) { return IsHashed(path, folder, digits, {".wav"}); });
}

bool QzCombatSoundPolicy::Audible(bool own, float distance) {
  // Being one's own lifts only the limit of 32 m; a distance that is negative or not finite is
  // refused for everyone.
  return distance >= 0 && std::isfinite(distance) && (own || distance <= hearing);
}

QzMorvCombatAudio::QzMorvCombatAudio(QzMorvGame& game, SoundFiles& files)
    : game(game),
      voices(game, files,
             {.node = "Eredeti Qz hangcsatorna",
              .warning = "QZ_MORV_ORIGINAL_AUDIO_PENDING source=",
              .count = 10,
              .nearest = 1.5f,
              .farthest = 24}) {}

bool QzMorvCombatAudio::PlayOriginal(const std::string& path, Vec3 place, bool own, Vec3 ears) {
  const bool isButton = path == button;
  // The button's sound belongs to no place in the world, so its distance doesn't matter, though
  // its place must still be finite.
  if (!QzCombatSoundPolicy::Path(path) || !IsFinite(place) ||
      !(isButton || QzCombatSoundPolicy::Audible(own, glm::distance(place, ears))))
    return false;
  const int free = FreeVoice(own);
  if (free < 0) return false;
  const uint32_t bit = 1u << free;
  // Set or cleared at each use, so that a source doesn't keep the mark of its previous sound.
  // Source 3 has the bit 8.
  owned = own ? owned | bit : owned & ~bit;
  return voices.Play(static_cast<size_t>(free), path,
                     {.place = place, .inEars = own || isButton, .volume = isButton ? buttonVolume : 1});
}

void QzMorvCombatAudio::Prepare(const std::string& path) {
  if (QzCombatSoundPolicy::Path(path)) voices.Prepare(path);
}

int QzMorvCombatAudio::FreeVoice(bool own) const {
  const double now = game.GetEngine().clock.Now();
  int earliest = -1;
  for (int i = 0; i < static_cast<int>(voices.Count()); ++i) {
    const size_t voice = static_cast<size_t>(i);
    if (!voices.Busy(voice)) return i;
    // A sound of others can only take a source whose time is up, while an own one may also cut off
    // others'. Among these the one that ends first is taken, which loses the least.
    const bool mayEnd = voices.Ends(voice) <= now || (own && !(owned >> i & 1));
    if (mayEnd && (earliest < 0 || voices.Ends(voice) < voices.Ends(static_cast<size_t>(earliest))))
      earliest = i;
  }
  return earliest;
}
