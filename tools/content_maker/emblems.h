#pragma once
#include "flat_shapes.h"

// What skills are told apart by. All of them fill the icon's middle, as far as 0.75 from it.

Shape Turned(const Shape& shape, float degrees);  // clockwise
Shape Resized(const Shape& shape, float size, Vec2 center = {0, 0});
Shape Together(std::vector<Shape> shapes);
Shape Without(const Shape& shape, const Shape& hole);

float Sword(Vec2 p);  // its point is up, as are those of the next ones
float Dagger(Vec2 p);
float Arrow(Vec2 p);
float Flame(Vec2 p);
float Feather(Vec2 p);
float Bolt(Vec2 p);
float Drop(Vec2 p);

float Shield(Vec2 p);
float Heart(Vec2 p);
float Skull(Vec2 p);
float Eye(Vec2 p);
float Cloud(Vec2 p);
float Moon(Vec2 p);
float Spiral(Vec2 p);
float Plus(Vec2 p);
float Wings(Vec2 p);
float Claws(Vec2 p);     // three scratches
float Chevrons(Vec2 p);  // upwards
float Comet(Vec2 p);     // flies to the upper right
float Waves(Vec2 p);     // spread to the right
float Talisman(Vec2 p);
Shape Star(int points, float inner);
