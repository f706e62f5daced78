#pragma once
#include <string>
#include <vector>

#include "flat_shapes.h"

class ContentFolder;

// What a skill is known by, on its icon and when it is cast.
struct SkillSign {
  int id;
  const char* name;
  Color ground;
  Shape emblem;
};
const std::vector<SkillSign>& SkillSigns();

// A tile with an emblem on it, lit from above, for a picture of that many pixels.
Color EmblemTile(Vec2 p, const Color& ground, const Shape& emblem, const Color& rim, int side);

// Draws the icons of all skills, and gives their rows for the catalogue of sprites.
std::string MakeSkillIcons(const ContentFolder& assets);

std::string SkillTable();  // their names in Hungarian, icons, and how motions are numbered
