#pragma once

class ContentFolder;

// What comes with the season: actors, among them a sleigh, and wings that shine through.
void MakeSeason(const ContentFolder& assets);
