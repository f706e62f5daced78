#include "riding_wolves.h"

#include "assets/actor_layers.h"
#include "content_folder.h"
#include "tga.h"

namespace {

constexpr float size = 2;  // of a wild dog's

Figure Larger(Figure figure) {
  for (FigureBone& bone : figure.bones) bone.position *= size;
  for (FigurePart& part : figure.parts)
    for (FigureVertex& vertex : part.vertices) vertex.position *= size;
  for (FigureTrack& track : figure.tracks)
    for (FigureKey& key : track.keys) key.position *= size;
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
  assets.Write(folder + "wait.gr2", WriteFigure(Larger(clips.wait)));
  assets.Write(folder + "run.gr2", WriteFigure(Larger(clips.run)));
}
