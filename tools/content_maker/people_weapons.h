#pragma once
#include "people_body.h"
#include "people_moves.h"

void HoldInHand(Body& body, Weapon weapon);  // as a part of the body
