#pragma once

class ContentFolder;

// What staff, the arena's best and VIPs bear over their heads.
void MakeBadges(const ContentFolder& assets);
