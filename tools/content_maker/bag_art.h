#pragma once

class ContentFolder;

// The pictures of the inventory's windows.
void MakeBagArt(const ContentFolder& assets);
