#pragma once
#include <span>

#include "assets/effect_records.h"

// What changes in the course of an effect mesh. Before the first key and after the last one it stays.
float Curve(std::span<const QzItemFxKey> keys, float time);            // 1 without keys
Vec3 PositionOn(std::span<const QzItemFxPosition> stops, float time);  // m; zero without stops
