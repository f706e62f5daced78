#pragma once
#include <memory>

class Mesh;

// Things on Uriel's table that are no simple shapes.
namespace TrialProps {
std::unique_ptr<Mesh> Cup();  // stands on the origin, upside down
std::unique_ptr<Mesh> Die();  // around the origin, one unit wide, without its pips
}  // namespace TrialProps
