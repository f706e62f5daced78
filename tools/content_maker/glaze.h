#pragma once
#include <vector>

#include "engine/device/image.h"
#include "flat_shapes.h"

// Small paintings of things: shapes of one color that lie on each other, round at their edges and lit from
// the upper left, with a dark outline around all.
struct Glaze {
  Shape shape;
  Color color;
  float shine = 0.4f;   // 0: dull as cloth; 1: polished
  float round = 0.16f;  // how far from its edge it rises
};

// Places are -1..1 across, and as far down as the picture is times as high.
Image Glazed(const std::vector<Glaze>& layers, int width, int timesAsHigh = 1);
