#pragma once
#include <memory>
#include <string>

#include "companions/asset_library/figure_file.h"
#include "companions/asset_library/shape.h"

// A file as the models share it.
struct LoadedFigure {
  std::vector<FigureBone> bones;  // at least one; of a rigid figure a nameless one
  std::vector<Mat4> toBone;       // from the figure at rest into each bone
  std::vector<Shape> shapes;
  std::vector<FigurePoint> points;
  float seconds = 0;
  std::vector<FigureTrack> tracks;
};

// Follows links, and reads each file only once. Throws when it is missing or damaged.
std::shared_ptr<const LoadedFigure> FindFigure(const std::string& path);
std::shared_ptr<const LoadedFigure> FindVisible(const std::string& path);  // throws without a shape, too
std::shared_ptr<const LoadedFigure> FindMotion(const std::string& path);   // throws without a motion, too
void ForgetFigures();                                                      // since the content is another
