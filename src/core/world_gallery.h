#pragma once
#include <string>

class Engine;

// Saves pictures of the village from four sides, at each graphics tier: for those who change how the world
// looks.
void SaveWorldPictures(Engine& engine, const std::string& folder);
