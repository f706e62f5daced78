#pragma once
#include <memory>

class Mesh;

// The things on Uriel's table, each in one piece and painted by its vertices; their alpha says how much they
// shine. Ground is at a height of 0.
namespace TrialProps {
std::unique_ptr<Mesh> Wheel();    // as in TrialWheel, seen from the front; its middle is the origin
std::unique_ptr<Mesh> Pointer();  // hangs from the origin
std::unique_ptr<Mesh> Die();      // around the origin, one unit wide; turned as in TrialDie
std::unique_ptr<Mesh> Cup();
std::unique_ptr<Mesh> Chest();
std::unique_ptr<Mesh> Card();    // seen from behind, around the origin
std::unique_ptr<Mesh> Candle();  // fire, ice and water, for the quiz
std::unique_ptr<Mesh> Crystals();
std::unique_ptr<Mesh> Bowl();
std::unique_ptr<Mesh> Ground(bool shadow);  // a disc one unit wide: the table, or what a thing throws on it
}  // namespace TrialProps
