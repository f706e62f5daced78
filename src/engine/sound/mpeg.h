#pragma once
#include <memory>
#include <string>

#include "engine/sound/clip.h"

// Music. It is unpacked while it is heard, so that only the packed file takes memory.
// What isn't MPEG audio is an InvalidDataError.
std::unique_ptr<Clip> ReadMpeg(std::string name, std::string file);
