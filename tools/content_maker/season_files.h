#pragma once
#include <string>

#include "companions/item_list.h"

class ContentFolder;

// What comes with the season: actors, among them a sleigh, and wings that shine through.
void MakeSeason(const ContentFolder& assets);

inline constexpr int winterCoats[]{practice_items::santasCoat, practice_items::snowKingsCoat,
                                   practice_items::elfsSuit};
inline constexpr int firstWinterLook = 60070;  // of their bodies
std::string WinterLooks();                     // of these and of the caps, for the table of all looks
