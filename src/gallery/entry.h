#pragma once
#include <functional>
#include <string>

class Engine;

// Goes the player's way from the sign-in on, and saves a picture of each screen: `save` gets its name.
void SaveEntryPictures(Engine& engine, const std::function<void(const std::string& name)>& save);
