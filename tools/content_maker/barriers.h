#pragma once
#include <string>

class ContentFolder;

// What stands in the way on the village's models: the walls of the bridge and the posts of the gate.
void WriteBarriers(const ContentFolder& assets, const std::string& map, const std::string& bridge,
                   const std::string& gate);
