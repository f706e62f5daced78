#pragma once

class ContentFolder;

// All maps, with their textures, models and plants.
void MakeWorld(const ContentFolder& assets);
