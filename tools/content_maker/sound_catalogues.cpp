/*
 * Writes the sounds and the two tables that tie them to clips and skills. MakeSounds hands six
 * tasks to DoSideBySide; they share only `assets`, and none needs what another has made. Within a
 * table's task the sounds are written first, since a row needs the path and the loudest moment
 * that SoundFolder gives back. Seen then turns the moment of a blow into the time at which its
 * sound must start.
 */
#include "sound_catalogues.h"

#include <map>

#include "assets/effect_records.h"
#include "assets/fixed_catalogues.h"
#include "assets/fixed_effects.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "manner_files.h"
#include "music.h"
#include "people.h"
#include "people_kinds.h"
#include "side_by_side.h"
#include "sound_folder.h"
#include "sounds.h"
#include "wild_dog.h"

namespace {

constexpr size_t shortName = 24;  // digits

// It is loudest when it is seen.
QzSkillSoundCue Seen(const SoundFolder::Sound& sound, float time) {
  // A sound that peaks 0.08 s in, for a blow at 0.58 s, starts at 0.50 s. If the peak comes later
  // than the blow does, it starts at 0 and is loudest too late.
  return {std::max(0.f, time - sound.loudest), sound.path};
}

// Each row holds clip, start in seconds and path, parted by tabs.
std::string AttackTable(const ContentFolder& assets) {
  const SoundFolder sounds(assets, "audio/original-v020/", shortName);
  std::string rows;
  const auto row = [&](const std::string& clip, const SoundFolder::Sound& sound, float time) {
    const QzSkillSoundCue cue = Seen(sound, time);
    rows += clip + '\t' + std::to_string(cue.time) + '\t' + cue.path + '\n';
  };
  // Blade and bite are taken to land halfway through their swing.
  constexpr float meets = (blowSwing.from + blowSwing.until) / 2, loosed = 0.58f,
                  bites = (dogBite.from + dogBite.until) / 2;
  constexpr int variants = 3;
  std::map<Weapon, std::vector<SoundFolder::Sound>> swings;
  // A weapon other than the bow that KindsOf yields has to be in this list: for a missing one the
  // map would make an empty entry, and blown[0] below would read past its end.
  for (const Kind& kind : {general, sword, daggers, twoHanded, bell, fan})
    for (uint32_t i = 0; i < variants; ++i) swings[kind.weapon].push_back(sounds.Write(Blow(kind.weapon, i)));
  const SoundFolder::Sound shot = sounds.Write(Shot());
  for (int race = 0; race <= playerRaces.last; ++race)
    for (const Kind& kind : KindsOf(race)) {
      const std::string own = std::to_string(race) + '/', weapon = std::string(kind.name) + '/';
      // A bow has one sound and no combos, so it skips the swings below.
      if (kind.weapon == Weapon::Bow) {
        for (const char* folder : {"appearance/combos-v067/", "appearance/motions-v1/"})
          row(folder + own + weapon + "attack.gr2", shot, loosed);
        continue;
      }
      const auto& blown = swings[kind.weapon];
      row("appearance/motions-v1/" + own + weapon + "attack.gr2", blown[0], meets);
      row("appearance/combos-v063/" + own + weapon + "attack.gr2", blown[0], meets);
      // Blows beyond the third begin the variants again: blow 3 sounds like blow 0. Each is
      // entered twice, on foot and on horseback.
      for (int blow = 0; blow < blows; ++blow)
        for (const std::string& folder :
             {"appearance/combos-v020/" + own, "appearance/combos-v063/" + own + "horse_"})
          row(folder + weapon + Combo(blow), blown[static_cast<size_t>(blow % variants)], meets);
    }
  row("mob:101", sounds.Write(Bites()), bites);
  return rows;
}

struct SkillSounds {
  int race, skill;
  std::vector<QzSkillSoundCue> cues;
};
struct SkillDocument {
  int schema = 1;
  std::vector<SkillSounds> profiles;
};

std::string SkillTable(const ContentFolder& assets) {
  const SoundFolder sounds(assets, "audio/original-v071/", shortName);
  std::map<std::pair<Performance, Weapon>, SoundFolder::Sound> gestures;
  std::map<Specks, SoundFolder::Sound> outbursts;
  for (const Specks specks : {Specks::Sparks, Specks::Signs, Specks::Dust, Specks::Cloud, Specks::Fire})
    outbursts[specks] = sounds.Write(Outburst(specks));
  SkillDocument document;
  for (const SkillArt& art : SkillArts()) {
    // Only cuts are told apart by weapon. Any other performance has one sound for everyone, made
    // with the weapon of the first art that needs it.
    const std::pair key{art.performance, art.performance == Performance::Cuts ? art.weapon : Weapon::None};
    if (!gestures.contains(key)) gestures[key] = sounds.Write(Gesture(art.performance, art.weapon));
    const float seconds = SecondsOf(art.id), moment = MomentOf(art.performance) * seconds;
    std::vector<QzSkillSoundCue> cues;
    // Three cuts fall in the middles of three equal parts: in a skill of 1.2 s at 0.2, 0.6 and 1.0
    // s.
    if (art.performance == Performance::Cuts)
      for (const float part : {1 / 6.f, 3 / 6.f, 5 / 6.f})
        cues.push_back(Seen(gestures[key], part * seconds));
    else
      cues.push_back(Seen(gestures[key], moment));
    // The outburst starts at the moment itself, not ahead of it. SpecksOf must give one of the
    // five kinds written above, or the path here would be empty.
    cues.push_back({moment, outbursts[SpecksOf(art.id)].path});
    // The outburst is added last but may come before a later cut. At equal times the gesture stays
    // first.
    std::ranges::stable_sort(cues, {}, &QzSkillSoundCue::time);
    // Races share skill lists in turn, by the remainder. An art gets a profile for each race whose
    // list contains it.
    for (int race = 0; race <= playerRaces.last; ++race)
      if (classSkills[static_cast<size_t>(race) % classSkills.size()].Contains(art.id))
        document.profiles.push_back({race, art.id, cues});
  }
  return WriteRecord(document);
}

// These go under fixed names instead of hashes, so a changed sound replaces the old one at the
// same path.
void MakeNamedSounds(const ContentFolder& assets) {
  for (const std::string& name : InterfaceSounds())
    assets.Write("audio/system-v158/" + name + ".wav", WaveFile(OfTheInterface(name)));
  const std::pair<const char*, Wave> others[] = {{"items-v152/eat-potion", OfTheInterface("eat_potion")},
                                                 {"ui-click", OfTheInterface("click")},
                                                 {"weapon-swing", Blow(Weapon::Sword, 0)},
                                                 {"weapon-hit", HitOnFlesh(1)},
                                                 {"monster-attack", Bites()}};
  // The flag also serves as the seed, 0 for the man and 1 for the woman.
  for (const bool woman : {false, true})
    assets.Write(DeathCry(woman), WaveFile(CriesOut(woman, static_cast<uint32_t>(woman))));
  assets.Write(DeathThud(), WaveFile(BodyFalls()));
  for (const auto& [name, wave] : others) assets.Write(std::string("audio/") + name + ".wav", WaveFile(wave));
}

}  // namespace

void MakeSounds(const ContentFolder& assets) {
  DoSideBySide({[&] { assets.Write("audio/original-v020/timeline.tsv", AttackTable(assets)); },
                [&] { assets.Write("audio/original-v071/skills.json", SkillTable(assets)); },
                [&] { MakeNamedSounds(assets); },
                [&] { assets.Write("audio/weather/rain.wav", WaveFile(Rain())); },
                [&] { assets.Write("audio/login.mp3", MusicOfTheHarbour()); },
                [&] { assets.Write("audio/world.mp3", MusicOfTheVillage()); }});
}
