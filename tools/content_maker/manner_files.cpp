/*
 * Writes the peaceful motions and the deaths of people, and of one animal. Motions are stored once
 * for a man's and once for a woman's body, and each race gets small link files that lead to the
 * clips of its body. Deaths need no links: MakeDeaths writes the clips first and then catalogues
 * that name them. DeathCry and DeathThud give the sound names that those catalogues use, so
 * whoever writes the sounds must take the names from there.
 */
#include "manner_files.h"

#include "assets/actor_layers.h"
#include "assets/content_path.h"
#include "catalogues.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "models/death_motions.h"
#include "models/player_deaths.h"
#include "people.h"
#include "people_body.h"
#include "people_files.h"
#include "people_manners.h"
#include "wild_dog.h"

namespace {

// Clips are made once for each body.
std::string Clip(bool woman, const std::string& name) {
  return std::string("appearance/clips/") + (woman ? "woman/" : "man/") + name + ".gr2";
}
std::string EmotionClip(bool woman, int emotion) {
  // Clips count emotions from 0, but links from 1: for race 2, motions/emotions/2/1.gr2 leads to
  // emotion_0.
  return Clip(woman, "manners/emotion_" + std::to_string(emotion));
}

void MakeClips(const ContentFolder& assets, bool woman) {
  const Skeleton bones = PeopleBones(woman);
  assets.Write(Clip(woman, "manners/look"), WriteFigure(LookingRound(bones)));
  assets.Write(Clip(woman, "manners/stretch"), WriteFigure(Stretching(bones)));
  assets.Write(Clip(woman, "manners/stroll"), WriteFigure(Strolling(bones)));
  for (int emotion = 0; emotion < emotions; ++emotion)
    assets.Write(EmotionClip(woman, emotion), WriteFigure(Showing(bones, Emotion(emotion))));
}

void LinkEmotions(const ContentFolder& assets, int race, bool woman) {
  for (int emotion = 0; emotion < emotions; ++emotion)
    assets.Write("motions/emotions/" + std::to_string(race) + '/' + std::to_string(emotion + 1) + ".gr2",
                 Link(EmotionClip(woman, emotion)));
}

// They look like other villagers, and walk about.
void MakeStroller(const ContentFolder& assets, const KnownActor& actor, std::string_view layer, int like,
                  bool woman) {
  // The model comes from the actor `like`, while the clips are chosen by `woman`; the two must
  // agree, or the motions would be made for other bones than the model's. The emotions go under
  // the actor's own id.
  const std::string folder = actor.Root(layer);
  const auto link = [&](const char* name, const std::string& path) {
    assets.Write(folder + name + ".gr2", Link(path));
  };
  link("model", ActorFolder(like) + "model.gr2");
  link("wait", Clip(woman, "general/wait"));
  link("wait1", Clip(woman, "manners/look"));
  link("wait2", Clip(woman, "manners/stretch"));
  link("run", Clip(woman, "manners/stroll"));
  LinkEmotions(assets, actor.id, woman);
}

}  // namespace

void MakeManners(const ContentFolder& assets) {
  for (const bool woman : {false, true}) MakeClips(assets, woman);
  for (int race = 0; race < static_cast<int>(classes.size()); ++race)
    LinkEmotions(assets, race, IsWoman(race));
  LinkEmotions(assets, 9004, true);
  LinkEmotions(assets, 9010, false);
  LinkEmotions(assets, 20005, true);  // Yonah
  // The same index asks for the race and for its body, so IsServiceWoman has to keep the order of
  // serviceRaces.
  for (int i = 0; i < int(serviceRaces.size()); ++i)
    LinkEmotions(assets, serviceRaces[size_t(i)], IsServiceWoman(i));
  LinkEmotions(assets, 20009, false);
  LinkEmotions(assets, 20016, false);
  LinkEmotions(assets, 31300, false);  // Mikulás
  MakeStroller(assets, originalsV088[0], originalsFolderV088, 18861, true);
  MakeStroller(assets, npcsV057[0], npcFolderV057, 20009, false);
}

// The numbers in the hashed names are 0 for the man's cry, 1 for the woman's and 2 for the thud,
// which both share. Another sound needs a number of its own.
std::string DeathCry(bool woman) { return HashName(playerDeathSounds, woman, fileDigits, ".wav"); }
std::string DeathThud() { return HashName(playerDeathSounds, 2, fileDigits, ".wav"); }

void MakeDeaths(const ContentFolder& assets) {
  QzPlayerDeathDataV171 players{playerDeathSchema, {}};
  for (const bool woman : {false, true}) {
    const Skeleton bones = PeopleBones(woman);
    for (const bool mounted : {false, true}) {
      const Figure fall = mounted ? FallingOff(bones) : Dying(bones);
      // Gives four different numbers: 0 and 1 for a man on foot and mounted, 2 and 3 for a woman.
      const std::string clip = HashName(playerDeathFolder, 2 * woman + mounted, fileDigits, ".gr2");
      assets.Write(clip, WriteFigure(fall));
      // All classes with this body share the clip, so each class ends up with two entries, one on
      // foot and one mounted.
      for (int race = 0; race < static_cast<int>(classes.size()); ++race)
        if (IsWoman(race) == woman)
          players.entries.push_back({race,
                                     std::string("models/") + classes[static_cast<size_t>(race)] + '/',
                                     clip,
                                     mounted,
                                     fall.seconds,
                                     {{0.05f, DeathCry(woman)}, {mounted ? 0.85f : 1.2f, DeathThud()}}});
    }
  }
  assets.Write(std::string(playerDeathCatalogue), WriteRecord(players));

  QzDeathDocumentV169 others{deathMotionSchema, {{101, ActorFolder(101), {}}}};
  const DogClips dog = WildDogClips();
  for (const Figure* fall : {&dog.dead, &dog.deadOnLeft}) {
    auto& variants = others.entries[0].variants;
    // The name takes the list's size before the new entry is in it, so the two falls get the
    // numbers 0 and 1.
    variants.push_back({HashName(deathMotionFolder, int(variants.size()), fileDigits, ".gr2"), 50});
    assets.Write(variants.back().clip, WriteFigure(*fall));
  }
  assets.Write(std::string(deathMotionCatalogue), WriteRecord(others));
}
