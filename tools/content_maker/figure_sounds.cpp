/*
 * Works out when feet touch the ground in generated clips, pairs those times with sounds it
 * writes, and lists both in records. Landings() measures a foot's height through FigurePlaces,
 * StepsIn() and GaitIn() turn landings into cues, and Steps(), Creatures() and MoreCreatures()
 * gather the cues into one Document each. Cues hold the path that writing a sound returns, so a
 * sound is written before the cue that names it.
 */
#include "figure_sounds.h"

#include <algorithm>

#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "audio/clip_sounds.h"
#include "catalogues.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "figure_places.h"
#include "horse.h"
#include "mount_files.h"
#include "people.h"
#include "people_body.h"
#include "people_kinds.h"
#include "people_manners.h"
#include "sound_folder.h"
#include "sounds.h"
#include "wild_dog.h"

namespace {

constexpr int dog = 101, stone = 8001, smith = 20016;

struct Document {
  int schema;
  std::vector<ClipSoundProfile> profiles;
};

// When a foot comes down in a clip that repeats, s. None: it stays on the ground.
std::vector<float> Landings(const Skeleton& bones, const Figure& clip, const std::string& foot) {
  // The clip is sampled at 120 even steps, without its end, which is its beginning again. In a
  // clip of 0.6 s, sample 30 lies at 0.15 s.
  constexpr int moments = 120;
  const FigurePlaces places(bones, clip);
  std::vector<float> heights;
  for (int i = 0; i < moments; ++i)
    heights.push_back(places.At(foot, clip.seconds * static_cast<float>(i) / moments)[3].y);
  const auto [low, high] = std::ranges::minmax(heights);
  // The lowest 12 % of the foot's range counts as ground: for heights from 0.05 to 0.25 m that is
  // up to 0.074 m. If the foot never moves, low equals high, no sample is above the ground, and no
  // landing is found.
  const float ground = low + 0.12f * (high - low);
  std::vector<float> landings;
  // A landing is a sample on the ground right after one above it. The modulo compares the first
  // sample with the last, so a landing at the seam of the loop counts too.
  for (int i = 0; i < moments; ++i)
    if (heights[static_cast<size_t>(i)] <= ground &&
        heights[static_cast<size_t>((i + moments - 1) % moments)] > ground)
      landings.push_back(clip.seconds * static_cast<float>(i) / moments);
  return landings;
}

// Boots ring on stone; soft soles are heard in the grass.
std::vector<ClipSoundCue> StepsIn(const SoundFolder& sounds, const Figure& clip, bool woman, bool boots) {
  std::vector<ClipSoundCue> cues;
  for (uint32_t side = 0; side < 2; ++side) {
    // Men get numbers 0 and 1, women 2 and 3; the even one is the right foot's.
    const uint32_t number = 2 * woman + side;
    const std::string path = sounds.Write(boots ? StepOnStone(number) : StepOnGrass(number)).path;
    for (const float time : Landings(PeopleBones(woman), clip, side ? "Bip01 L Foot" : "Bip01 R Foot"))
      cues.push_back({time, path});
  }
  // The cues were added foot by foot, so sorting brings them into the order of time.
  std::ranges::sort(cues, {}, &ClipSoundCue::time);
  return cues;
}

// Each foot has a sound of its own, because none is heard twice at once.
std::vector<ClipSoundCue> GaitIn(const SoundFolder& sounds, const Skeleton& bones, const Figure& clip,
                                 Wave (*step)(uint32_t number)) {
  std::vector<ClipSoundCue> cues;
  for (uint32_t number = 0;
       const char* foot : {"Bip01 R Hand", "Bip01 L Hand", "Bip01 R Foot", "Bip01 L Foot"}) {
    // The feet take numbers 0 to 3 in the order listed; the front ones are the bones named as
    // hands.
    const std::string path = sounds.Write(step(number++)).path;
    for (const float time : Landings(bones, clip, foot)) cues.push_back({time, path});
  }
  std::ranges::sort(cues, {}, &ClipSoundCue::time);
  return cues;
}
Wave DogsPaw(uint32_t number) { return Paw(number, 1); }
Wave WolfsPaw(uint32_t number) { return Paw(number, 2); }

std::string Steps(const ContentFolder& assets) {
  const SoundFolder sounds(assets, "audio/motion-v123/", fileDigits);
  Document document{123, {}};
  for (int race = 0; race <= playerRaces.last; ++race) {
    const bool boots = race % 2 == 0, woman = IsWoman(race);
    const auto steps = [&](float speed) {
      return StepsIn(sounds, Going(PeopleBones(woman), Weapon::None, speed), woman, boots);
    };
    const auto add = [&](const std::string& clip, const std::vector<ClipSoundCue>& cues) {
      document.profiles.push_back({0, race, clip, true, cues});
    };
    // Worked out once, because the model's own run.gr2 and that of each kind share these cues.
    const std::vector<ClipSoundCue> running = steps(4.5f);
    const std::string model = std::string("models/") + classes[static_cast<size_t>(race)] + '/';
    add(model + "walk.gr2", steps(1.5f));
    add(model + "run.gr2", running);
    for (const Kind& kind : KindsOf(race))
      add("appearance/motions-v1/" + std::to_string(race) + '/' + kind.name + "/run.gr2", running);
  }
  const auto ridden = [&](int mount, const std::string& folder, const std::vector<ClipSoundCue>& gait) {
    // The leading 1 tells mounts from races, which are added with 0.
    document.profiles.push_back({1, mount, folder + "run.gr2", true, gait});
  };
  const std::vector<ClipSoundCue> gallop = GaitIn(sounds, HorseBones(), HorseClips().run, Hoof),
                                  bounds = GaitIn(sounds, DogBones(), WildDogClips().run, WolfsPaw);
  // The text has a name so that it outlives the loop, which reads it through string views.
  const std::string stables = StableRows();
  for (const std::string_view row : Lines(stables)) {
    const auto fields = SplitWords(row);  // the mount and its folder
    ridden(ParseDigits<int32_t>(fields[0]).value(), std::string(fields[1]), gallop);
  }
  for (const int wolf : mountsV058)
    ridden(wolf, std::string(mountFolderV058) + std::to_string(wolf) + '/', bounds);
  return WriteRecord(document);
}

std::string Creatures(const ContentFolder& assets) {
  const SoundFolder sounds(assets, "audio/actors-v153/", fileDigits);
  const auto write = [&](const Wave& wave) { return sounds.Write(wave).path; };
  // These three are written once, and the clips for damage, flying and death share their paths.
  const std::string folder = ActorFolder(dog), hit = write(HitOnFlesh(0)), yelp = write(Yelps(0)),
                    falls = write(BodyFalls());
  const DogClips clips = WildDogClips();
  const SoundFolder::Sound bite = sounds.Write(Bites());
  const float closes = (dogBite.from + dogBite.until) / 2;
  Document document{153, {}};
  const auto add = [&](int id, const std::string& clip, bool loop, const std::vector<ClipSoundCue>& cues) {
    document.profiles.push_back({0, id, clip, loop, cues});
  };
  add(dog, folder + "wait.gr2", true, {{0.4f, write(Pants()), true}, {2.3f, write(Growls(0)), true}});
  add(dog, folder + "run.gr2", true, GaitIn(sounds, DogBones(), clips.run, DogsPaw));
  // The sound starts early by the time it takes to get loudest, so its peak falls in the middle of
  // the bite. If the bite lasted from 0.3 to 0.5 s and the peak came after 0.1 s, it would start
  // at 0.3 s.
  add(dog, folder + "attack.gr2", false, {{closes - bite.loudest, bite.path}});
  add(dog, folder + "damage.gr2", false, {{0, hit}, {0.05f, yelp, true}});
  add(dog, std::string(knockDownFolder) + "101/flying.gr2", false,
      {{0, hit}, {0.05f, yelp, true}, {0.5f, falls}});
  add(dog, folder + "dead.gr2", false, {{0, hit}, {0.05f, write(DiesWhining())}, {0.8f, falls}});
  // The woman walks on soft soles and the man in boots, as `!woman` is passed for boots. Their
  // landings come from the strolling gait.
  for (const auto& [who, layer, woman] : {std::tuple{&originalsV088[0], originalsFolderV088, true},
                                          std::tuple{&npcsV057[0], npcFolderV057, false}})
    add(who->id, who->Root(layer) + "run.gr2", true,
        StepsIn(sounds, Strolling(PeopleBones(woman)), woman, !woman));
  return WriteRecord(document);
}

// Those that came later, packed.
std::string MoreCreatures(const ContentFolder& assets) {
  const SoundFolder sounds(assets, "audio/actors-v174/", fileDigits, true);
  const auto write = [&](const Wave& wave) { return sounds.Write(wave).path; };
  // One file serves all three blows, which follow each other by 0.6 s.
  const std::string hammer = write(HammerInHand());
  return WriteRecord(
      Document{153,
               {{0, stone, ActorFolder(stone) + "damage.gr2", false, {{0, write(HitOnStone(0))}}},
                {0, stone, ActorFolder(stone) + "dead.gr2", false, {{0, write(StoneBreaksUp())}}},
                {0,
                 smith,
                 ActorFolder(smith) + "wait.gr2",
                 true,
                 {{4.75f, hammer}, {5.35f, hammer}, {5.95f, hammer}}}}});
}

}  // namespace

void MakeFigureSounds(const ContentFolder& assets, const ContentFolder& resources) {
  // The argument is evaluated first, so the sounds have been handed to their folder before the
  // catalogue that names them is written.
  assets.Write("audio/motion-v123/catalog.json", Steps(assets));
  assets.Write("audio/actors-v153/catalog.json", Creatures(assets));
  resources.Write("qz_mob_sounds174.txt", MoreCreatures(assets));
}
