#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/math.h"

class Engine;
class QzMorvGame;

inline constexpr std::string_view galleryParts =
    "screens|journals|items|shop|trade|chat|settings|character|hud|world|attire";

// Draws every element of the kit in all its states, in both languages, as phones and tablets show it, and
// saves the pictures in the folder: for those who draw with the kit, and who change it. Then what a player
// sees whom `enter` sends into the world, the world itself, and what people ride and wear. `part` is one of
// `galleryParts` or, for all of them, empty.
void SaveGallery(const std::string& folder, std::string_view part,
                 const std::function<std::unique_ptr<Engine>(IVec2 size)>& openEngine,
                 const std::function<QzMorvGame&(Engine& engine)>& enter);
