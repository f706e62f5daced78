#pragma once
#include <memory>

#include "engine/render/texture.h"

// Beside the names of players: which language they speak. 1: Hungarian; any other: English.
std::unique_ptr<Texture> LanguageFlag(int language);
