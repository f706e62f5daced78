#pragma once
#include "people_body.h"

// What players wear, by their class: warriors, assassins, sura, shamans.
void Dress(Body& body, int job, int dye);
