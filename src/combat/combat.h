#pragma once

// The door to what is seen of effects. Both components show one effect on a node that is made for it.
#include "combat/item_mesh.h"      // an animated mesh
#include "combat/skill_effects.h"  // particles
