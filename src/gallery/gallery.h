#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/math.h"

class Engine;
class QzMorvGame;

inline constexpr std::string_view galleryParts =
    "screens|journals|items|shop|trade|mall|chat|settings|layout|character|hud|stories|plan|"
    "research|switchbot|trials|cube|travel|voice|friends|guide|help|market|winter|vip|treasury|"
    "pets|world|attire";

struct GalleryWish {
  std::string folder;         // empty: nothing is drawn
  std::string part;           // one of `galleryParts`, or a moment of it: "chat/public"; empty: all
  std::string language;       // "hu" or "en"; empty: both
  std::optional<IVec2> size;  // of the screen; none: as phones and tablets have it
};

// Draws every element of the kit in all its states and saves the pictures in the folder: for those who draw
// with the kit, and who change it. Then what a player sees whom `enter` sends into the world, the world
// itself, and what people ride and wear.
void SaveGallery(const GalleryWish& wish,
                 const std::function<std::unique_ptr<Engine>(IVec2 size)>& openEngine,
                 const std::function<QzMorvGame&(Engine& engine)>& enter);
