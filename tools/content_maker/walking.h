#pragma once
#include <string>
#include <vector>

#include "assets/model_files.h"

class ContentFolder;

// Where one can walk on the village's models, and what stands in the way there: the bridge with its deck
// and walls, and the posts of the gate.
void WriteWalking(const ContentFolder& assets, const std::string& map, const std::string& bridge,
                  const std::string& gate);
