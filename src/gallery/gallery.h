#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/math.h"

class Engine;
class QzMorvGame;

struct GalleryWish {
  std::string folder;         // empty: nothing is drawn
  std::string part;           // one that ./run --help lists, or a moment of it: "chat/public"; empty: all
  std::string language;       // "hu" or "en"; empty: both
  std::optional<IVec2> size;  // of the screen; none: as phones and tablets have it
};

// Draws every element of the kit in all its states and saves the pictures in the folder: for those who draw
// with the kit, and who change it. Then what a player sees whom `enter` sends into the world, the world
// itself, and what people ride and wear.
void SaveGallery(const GalleryWish& wish,
                 const std::function<std::unique_ptr<Engine>(IVec2 size)>& openEngine,
                 const std::function<QzMorvGame&(Engine& engine)>& enter);
