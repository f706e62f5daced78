/*
 * Turns short texture names into content paths, such as world/textures/plaster.tga, and keeps them
 * as ready strings.
 */
#pragma once
#include <string>

// What buildings and things are covered with.
inline std::string Cover(const char* name) { return std::string("world/textures/") + name + ".tga"; }

// Being inline, these exist once in the whole program, however many sources include the header.
inline const std::string plaster = Cover("plaster"), whitewash = Cover("whitewash"), wood = Cover("wood"),
                         weathered = Cover("weathered"), stone = Cover("stone"), rock = Cover("rock"),
                         tiles = Cover("tiles"), thatch = Cover("thatch"), shingles = Cover("shingles"),
                         window = Cover("window"), canvas = Cover("canvas"), paint = Cover("paint"),
                         iron = Cover("iron");
