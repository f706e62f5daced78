#pragma once
#include "people.h"

// A stone in which something glows; splinters hang in the air around it. 2 m high.
Model KelvorStone(const std::string& texture);
Figure StoneWaits();
Figure StoneIsHit();
Figure StoneBreaks();
