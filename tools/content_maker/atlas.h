#pragma once
#include <string>

class ContentFolder;
struct MapPlan;

inline constexpr int atlasSide = 1024;  // pixels

inline std::string AtlasPath(const std::string& map) { return "ui/classic/atlas-" + map + ".png"; }

// The whole map, painted as on paper.
void PaintAtlas(const ContentFolder& assets, const MapPlan& plan);
