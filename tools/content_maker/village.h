#pragma once

class ContentFolder;

// The practice world: one map with a village, hills, a pond and a bridge, and all that it is drawn with.
void MakeVillage(const ContentFolder& assets);
