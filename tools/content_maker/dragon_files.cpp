/*
 * Writes the model, the picture and the motions of each dragon kind into the folder of its race.
 * The models are built side by side; the motions are made once, stored with the first kind, and
 * linked from the others.
 */
#include "dragon_files.h"

#include <algorithm>

#include "assets/actor_layers.h"
#include "content_folder.h"
#include "mount_files.h"
#include "people_files.h"
#include "side_by_side.h"
#include "tga.h"

namespace {

bool InLayer(const DragonKind& kind) {  // of the actor catalogue, which tells of them
  return std::ranges::find(dragonsV061, kind.race) != std::end(dragonsV061);
}

// The path ends with a slash, so callers append file names directly.
std::string FolderOf(const DragonKind& kind) {
  const std::string race = std::to_string(kind.race) + '/';
  return InLayer(kind) ? std::string(dragonFolderV061) + race : std::string(stableFolder) + "dragon" + race;
}

}  // namespace

std::map<int, std::string> StabledDragons() {
  std::map<int, std::string> folders;
  for (const DragonKind& kind : dragonKinds)
    if (!InLayer(kind)) folders[kind.race] = FolderOf(kind);
  return folders;
}

void MakeDragons(const ContentFolder& assets) {
  std::vector<std::function<void()>> work;
  for (const DragonKind& kind : dragonKinds)
    work.push_back([&] {
      const Model model = Dragon(kind.look, FolderOf(kind) + "body.tga");
      assets.Write(FolderOf(kind) + "model.gr2", WriteFigure(model.figure));
      assets.Write(model.texture, WriteTga(model.picture));
    });
  DoSideBySide(work);
  // All of them share their motions.
  const DragonMotions clips = DragonClips();
  // The first kind comes first in the loop below too, so each motion is written before the links
  // to it.
  const std::string shared = FolderOf(dragonKinds[0]);
  for (const auto& [name, clip] : {std::pair{"wait.gr2", &clips.wait},
                                   {"run.gr2", &clips.fly},
                                   {"attack.gr2", &clips.roar},
                                   {"dead.gr2", &clips.dead}})
    for (const DragonKind& kind : dragonKinds)
      assets.Write(FolderOf(kind) + name, &kind == dragonKinds ? WriteFigure(*clip) : Link(shared + name));
}
