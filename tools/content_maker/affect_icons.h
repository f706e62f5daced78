#pragma once
#include <string>

class ContentFolder;

// Draws what works on somebody for a while, writes the table of its names, and gives the icons' rows for the
// catalogue of sprites.
std::string MakeAffectIcons(const ContentFolder& assets);
