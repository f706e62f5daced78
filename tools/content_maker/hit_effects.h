#pragma once
#include <string>

class ContentFolder;

// What flashes, bursts, smokes and shines in a fight, and the catalogues that tell of it.
void MakeHitEffects(const ContentFolder& assets);
std::string PointEffect(int point);  // its file
