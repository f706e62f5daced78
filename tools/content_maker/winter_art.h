#pragma once

class ContentFolder;

// The pictures of the winter's feast: the night behind its windows, the calendar's house with its doors, and
// the gift that leads there.
void MakeWinterArt(const ContentFolder& resources, const ContentFolder& assets);
