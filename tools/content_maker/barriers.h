#pragma once
#include <span>
#include <string>

class ContentFolder;
struct Thing;

// What stands in the way on the village's models: the walls of the bridge and the houses, and the posts of
// the gate.
void WriteBarriers(const ContentFolder& assets, const std::string& map, const std::string& bridge,
                   const std::string& gate, std::span<const Thing> houses);
