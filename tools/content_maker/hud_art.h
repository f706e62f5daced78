#pragma once
#include <string>

class ContentFolder;

// The stick, the attack button and the gauge of experience. Gives the rows of those that are sprites.
std::string MakeHudArt(const ContentFolder& assets);
