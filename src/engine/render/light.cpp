/*
 * Hands each directional light to the engine's graphics in Added.
 */
#include "engine/render/light.h"

#include "engine/engine.h"
#include "engine/render/graphics.h"

void DirectionalLight::Added() { GetEngine().graphics.List(*this); }
