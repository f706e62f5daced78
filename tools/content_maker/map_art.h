#pragma once
#include <string>

class ContentFolder;

// The minimap's frame, and what marks the player and others on maps. Gives their rows in the catalogue.
std::string MakeMapArt(const ContentFolder& assets);
