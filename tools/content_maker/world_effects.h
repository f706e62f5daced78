#pragma once
#include "map_writer.h"

// What lives on a map: smoke over its chimneys, fire, butterflies on the meadows, leaves that fall, light on
// the water. Most of it is near `middle`, where people are.
void WriteWorldEffects(const ContentFolder& assets, const MapPlan& plan, Vec2 middle);
