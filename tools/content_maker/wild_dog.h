#pragma once
#include "people.h"

// A dog that lives in the meadows: 0.75 m high, with a dark back.
struct DogClips {
  Figure wait, run, attack, damage, dead;
  Figure flying, recover;  // it is thrown back, and gets up again
  Figure deadOnLeft;       // it mostly falls on its right side
};
struct Coat {
  Color fur{0.50f, 0.38f, 0.25f}, dark{0.17f, 0.13f, 0.11f}, light{0.78f, 0.68f, 0.52f};  // back, and below
  enum class Pattern { Plain, Stripes, Spots } pattern = Pattern::Plain;
};
Skeleton DogBones();
Model WildDog(const std::string& texture);
// The same with other fur, and with a saddle of that color.
Model SaddledDog(const Coat& coat, const Color& saddle, const std::string& texture);
// A young one with a collar, as large as a dog; it is to be made half as large. `tail`: how thick that is.
Model Cub(const Coat& coat, const Color& collar, float tail, const std::string& texture);
// The young have large heads. `bone`: with all that hang on it.
void GrowPart(Model& model, const Skeleton& bones, const std::string& bone, Vec3 middle, float size);
// `slower`: what is larger takes more time.
Figure Resized(Figure figure, float size, float slower);
DogClips WildDogClips();
inline constexpr float dogRun = 4.5f;          // m/s
inline constexpr Swing dogBite{0.34f, 0.56f};  // of its attack
