#pragma once
#include <string>

class ContentFolder;

// Festive clothes, wings and auras that players wear, with their tables, and what glows on weapons and
// armour.
void MakeAttire(const ContentFolder& assets);
std::string WornEffects();  // the catalogue of glows that have no form for each weapon
std::string GalaLooks();    // rows for the table of newer clothes
inline constexpr int galaBody = 2515, galaCap = 60063;  // items
