#include "riding_wolves.h"

#include "assets/actor_layers.h"
#include "content_folder.h"
#include "tga.h"

namespace {

constexpr float size = ridingWolfSize, slower = ridingWolfSlower;

Figure Larger(Figure figure) {
  for (FigureBone& bone : figure.bones) bone.position *= size;
  for (FigurePart& part : figure.parts)
    for (FigureVertex& vertex : part.vertices) vertex.position *= size;
  figure.seconds *= slower;
  for (FigureTrack& track : figure.tracks)
    for (FigureKey& key : track.keys) key.position *= size, key.time *= slower;
  return figure;
}

}  // namespace

void MakeRidingWolf(const ContentFolder& assets, int number) {
  const RidingWolf& wolf = ridingWolves[number];
  const std::string folder = std::string(mountFolderV058) + std::to_string(mountsV058[number]) + '/';
  const Model model = SaddledDog(wolf.coat, wolf.saddle, folder + "body.tga");
  assets.Write(model.texture, WriteTga(model.picture));
  assets.Write(folder + "model.gr2", WriteFigure(Larger(model.figure)));
  const DogClips clips = WildDogClips();
  for (const auto& [name, clip] : {std::pair{"wait", &clips.wait},
                                   {"run", &clips.run},
                                   {"attack", &clips.attack},
                                   {"dead", &clips.dead}})
    assets.Write(folder + name + ".gr2", WriteFigure(Larger(*clip)));
}
