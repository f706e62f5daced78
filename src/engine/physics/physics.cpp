#include "engine/physics/physics.h"

Physics::Physics(Engine&) {}
Physics::~Physics() = default;
void Physics::SyncTransforms() {}
