#pragma once
#include "people.h"

// The stalls of players' shops, one for each type.
Model PlayerStall(int type, const std::string& texture);
