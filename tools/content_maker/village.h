#pragma once

class ContentFolder;
class Models;

// The village where players start, "kelvor2_map_a1".
void MakeVillage(const ContentFolder& assets, Models& models);
