#pragma once
#include <span>
#include <string>

class ContentFolder;
struct Thing;

// What stands in the way on a map's models: the walls of its houses and of its bridge, and the posts of its
// gate.
void WriteBarriers(const ContentFolder& assets, const std::string& map, std::span<const Thing> houses,
                   const std::string& bridge = {}, const std::string& gate = {});
