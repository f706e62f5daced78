#pragma once
#include "flat_shapes.h"
#include "paint.h"

// What the interface's icons show.

float Person(Vec2 p);
float Compass(Vec2 p);
float Swords(Vec2 p);
float Bag(Vec2 p);
float Exchange(Vec2 p);
float Speech(Vec2 p);
float Gear(Vec2 p);
float Scroll(Vec2 p);
float Cross(Vec2 p);
float Gate(Vec2 p);
float Flask(Vec2 p);
float Envelope(Vec2 p);
float Lens(Vec2 p);

inline constexpr Color light{1.00f, 0.87f, 0.58f}, deep{0.78f, 0.54f, 0.25f}, dark{0.10f, 0.07f, 0.05f};

float Covered(float distance);            // how much of a pixel there the shape covers, 0..1
float Inside(float distance);             // the same where places are pixels
Color Brass(const Shape& shape, Vec2 p);  // the shape in brass, with a dark outline

inline constexpr int iconSide = 64;  // pixels
Image IconSheet(int icons);          // side by side
std::string SpriteRow(const std::string& key, const std::string& file, IVec2 corner,
                      IVec2 size);  // of a catalogue
void Put(Image& sheet, int index, const std::function<Color(Vec2)>& at);
