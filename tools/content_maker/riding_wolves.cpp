/*
 * Writes one riding wolf into its mount's folder: texture, model and four clips, made from the
 * wild dog's.
 */
#include "riding_wolves.h"

#include "assets/actor_layers.h"
#include "content_folder.h"
#include "tga.h"

// `number` picks from `ridingWolves` and `mountsV058` alike, so it must be valid in both.
void MakeRidingWolf(const ContentFolder& assets, int number) {
  const RidingWolf& wolf = ridingWolves[number];
  // Model and clips must pass through the same resizing, or the motions would no longer fit the
  // bones.
  const auto larger = [](const Figure& figure) { return Resized(figure, ridingWolfSize, ridingWolfSlower); };
  const std::string folder = std::string(mountFolderV058) + std::to_string(mountsV058[number]) + '/';
  const Model model = SaddledDog(wolf.coat, wolf.saddle, folder + "body.tga");
  assets.Write(model.texture, WriteTga(model.picture));
  assets.Write(folder + "model.gr2", WriteFigure(larger(model.figure)));
  const DogClips clips = WildDogClips();
  for (const auto& [name, clip] : {std::pair{"wait", &clips.wait},
                                   {"run", &clips.run},
                                   {"attack", &clips.attack},
                                   {"dead", &clips.dead}})
    assets.Write(folder + name + ".gr2", WriteFigure(larger(*clip)));
}
