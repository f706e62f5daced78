#pragma once
#include <vector>

#include "assets/model_files.h"

// Things of the practice village, standing on y = 0 with their front towards -z.
std::vector<QzStaticPart> House(float width, float depth, int floors);
std::vector<QzStaticPart> Bridge();  // from one bank to the other along z; its deck is at y = 0
std::unique_ptr<Mesh> BridgeDeck();  // the part that one walks on
std::vector<QzStaticPart> Gate();
inline constexpr float gatePost = 3.4f;  // m from its middle
std::vector<QzStaticPart> Well(bool withBucket);
