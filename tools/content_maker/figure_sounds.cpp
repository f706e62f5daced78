#include "figure_sounds.h"

#include <algorithm>

#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "audio/clip_sounds.h"
#include "engine/json/record.h"
#include "figure_places.h"
#include "people.h"
#include "people_body.h"
#include "people_kinds.h"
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
  constexpr int moments = 120;
  const FigurePlaces places(bones, clip);
  std::vector<float> heights;
  for (int i = 0; i < moments; ++i)
    heights.push_back(places.At(foot, clip.seconds * static_cast<float>(i) / moments)[3].y);
  const auto [low, high] = std::ranges::minmax(heights);
  const float ground = low + 0.12f * (high - low);
  std::vector<float> landings;
  for (int i = 0; i < moments; ++i)
    if (heights[static_cast<size_t>(i)] <= ground &&
        heights[static_cast<size_t>((i + moments - 1) % moments)] > ground)
      landings.push_back(clip.seconds * static_cast<float>(i) / moments);
  return landings;
}

// Boots ring on stone; those with soft soles are heard in the grass.
std::string Steps(const ContentFolder& assets) {
  const SoundFolder sounds(assets, "audio/motion-v123/", fileDigits);
  Document document{123, {}};
  for (int race = 0; race <= playerRaces.last; ++race) {
    const bool boots = race % 2 == 0, woman = IsWoman(race);
    const Skeleton bones = PeopleBones(woman);
    const auto steps = [&](float speed) {
      const Figure clip = Going(bones, Weapon::None, speed);
      std::vector<ClipSoundCue> cues;
      for (uint32_t side = 0; side < 2; ++side) {
        const uint32_t number = 2 * woman + side;
        const std::string path = sounds.Write(boots ? StepOnStone(number) : StepOnGrass(number)).path;
        for (const float time : Landings(bones, clip, side ? "Bip01 L Foot" : "Bip01 R Foot"))
          cues.push_back({time, path});
      }
      std::ranges::sort(cues, {}, &ClipSoundCue::time);
      return cues;
    };
    const auto add = [&](const std::string& clip, const std::vector<ClipSoundCue>& cues) {
      document.profiles.push_back({0, race, clip, true, cues});
    };
    const std::vector<ClipSoundCue> running = steps(4.5f);
    const std::string model = std::string("models/") + classes[static_cast<size_t>(race)] + '/';
    add(model + "walk.gr2", steps(1.5f));
    add(model + "run.gr2", running);
    for (const Kind& kind : KindsOf(race))
      add("appearance/motions-v1/" + std::to_string(race) + '/' + kind.name + "/run.gr2", running);
  }
  return WriteRecord(document);
}

std::string Creatures(const ContentFolder& assets) {
  const SoundFolder sounds(assets, "audio/actors-v153/", fileDigits);
  const auto write = [&](const Wave& wave) { return sounds.Write(wave).path; };
  const std::string folder = ActorFolder(dog), hit = write(HitOnFlesh(0)), yelp = write(Yelps(0)),
                    falls = write(BodyFalls());
  const DogClips clips = WildDogClips();
  const Skeleton bones = DogBones();
  std::vector<ClipSoundCue> paws;
  for (const char* paw : {"Bip01 R Hand", "Bip01 L Foot"})
    for (const float time : Landings(bones, clips.run, paw))
      paws.push_back({time, write(Paw(paws.size() % 2, 1))});
  std::ranges::sort(paws, {}, &ClipSoundCue::time);
  const SoundFolder::Sound bite = sounds.Write(Bites());
  const float closes = (dogBite.from + dogBite.until) / 2;
  return WriteRecord(Document{
      153,
      {{0, dog, folder + "wait.gr2", true, {{0.4f, write(Pants()), true}, {2.3f, write(Growls(0)), true}}},
       {0, dog, folder + "run.gr2", true, paws},
       {0, dog, folder + "attack.gr2", false, {{closes - bite.loudest, bite.path}}},
       {0, dog, folder + "damage.gr2", false, {{0, hit}, {0.05f, yelp, true}}},
       {0, dog, folder + "dead.gr2", false, {{0, hit}, {0.05f, write(DiesWhining())}, {0.8f, falls}}}}});
}

// Those that came later, packed.
std::string MoreCreatures(const ContentFolder& assets) {
  const SoundFolder sounds(assets, "audio/actors-v174/", fileDigits, true);
  const auto write = [&](const Wave& wave) { return sounds.Write(wave).path; };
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
  assets.Write("audio/motion-v123/catalog.json", Steps(assets));
  assets.Write("audio/actors-v153/catalog.json", Creatures(assets));
  resources.Write("qz_mob_sounds174.txt", MoreCreatures(assets));
}
