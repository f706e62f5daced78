#pragma once
#include <vector>

#include "assets/model_files.h"

// A shed for the smith's work, and beside it the forge under the open sky, with its fire where one sees it.
std::vector<QzStaticPart> Smithy();
inline constexpr Vec3 smithyFire{1.5f, 0.95f, 0.25f}, smithyChimney{1.5f, 4.05f, 1.3f};  // m
