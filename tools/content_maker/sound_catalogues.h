#pragma once

class ContentFolder;

// All that is heard, and the tables that say when.
void MakeSounds(const ContentFolder& assets);
