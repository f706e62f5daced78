#pragma once

// The door to what is seen of effects. Both components show one effect on a node that is made for it.
#include "effects/item_mesh.h"      // an animated mesh
#include "effects/skill_effects.h"  // particles
