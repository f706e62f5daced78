#pragma once
#include "people.h"

// A sleigh for two, with a fur over the knees of those who sit in it, and two reindeer before it.
struct Sleigh {
  Figure figure;
  std::vector<Model> painted;  // what has pictures of its own
};
struct SleighMotions {
  Figure wait, run, fly;
};
Sleigh ReindeerSleigh(const std::string& folder);  // where its pictures will be
SleighMotions SleighClips();
