#pragma once
#include "people.h"

// What things on the ground look like: a leather bag that is tied up, 0.3 m high.
Model Pouch(const std::string& texture);
