#pragma once
#include <string>

class ContentFolder;

// Draws the icons of all skills that are cast, and gives their rows for the catalogue of sprites.
std::string MakeSkillIcons(const ContentFolder& assets);

std::string SkillTable();  // what they are called in Hungarian
