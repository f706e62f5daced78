#pragma once
#include <vector>

#include "assets/model_files.h"
#include "map_writer.h"

class Models;

// Buildings, standing on y = 0 with their front towards -z.

struct HouseLook {
  std::string walls, roof;
};
Thing House(Models& models, Vec2 size, int floors, const HouseLook& look);
std::vector<QzStaticPart> Bridge();  // from one bank to the other along z; its wooden deck is at y = 0
inline constexpr float bridgeLength = 18, bridgeWidth = 4.4f;  // m
std::vector<QzStaticPart> Gate();
inline constexpr float gatePost = 3.4f;  // m from its middle
std::vector<QzStaticPart> Well(bool withBucket);
std::vector<QzStaticPart> Lighthouse();
std::vector<QzStaticPart> Jetty();  // leads along z to the shore; its weathered deck is at y = 0
inline constexpr float jettyLength = 24, jettyWidth = 2.6f;  // m
