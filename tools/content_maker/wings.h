#pragma once
#include "people.h"

// Wings of feathers, half open, that move a little by themselves. They hang from between the shoulders.
struct Plumage {
  Color feathers, tips, down;  // down: what covers the arm
};
Model FeatherWings(const Plumage& plumage, const std::string& texture);
