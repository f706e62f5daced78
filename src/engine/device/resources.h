#pragma once
#include <memory>
#include <string>

#include "engine/render/texture.h"

class Engine;

// What is built into the application, by its name. None, with a line in the log, when it isn't there or
// can't be read.
std::unique_ptr<Texture> LoadResourcePicture(const Engine& engine, const std::string& name);
std::string LoadResourceText(const Engine& engine, const std::string& name);
