#pragma once
#include <vector>

#include "assets/model_files.h"

// What stands about in a village, on y = 0 with its front towards -z.
std::vector<QzStaticPart> Fence();  // 4 m along x
std::vector<QzStaticPart> Barrels();
std::vector<QzStaticPart> Hay();
std::vector<QzStaticPart> WoodPile();
std::vector<QzStaticPart> Bench();
std::vector<QzStaticPart> Stall();  // of the market
std::vector<QzStaticPart> Lamp();
inline constexpr Vec3 lantern{0, 2.18f, -0.4f};  // m, on that
std::vector<QzStaticPart> Signpost();
std::vector<QzStaticPart> Rocks(uint32_t seed);
std::vector<QzStaticPart> Boat();  // afloat; its bow leads towards -z
std::vector<QzStaticPart> FishRack();
