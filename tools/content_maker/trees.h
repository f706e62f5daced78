#pragma once
#include <cstdint>
#include <vector>

#include "assets/model_files.h"

// Trees as tall as a house: a trunk with branches, and a crown of twigs that turn towards the camera.
std::vector<QzTreePart> BroadTree(uint32_t seed);
std::vector<QzTreePart> Poplar(uint32_t seed);
std::vector<QzTreePart> Pine(uint32_t seed);

std::vector<QzTreePart> Bush(uint32_t seed);
std::vector<QzTreePart> Reeds(uint32_t seed);  // some metres of them
