#pragma once

class ContentFolder;

// Icons of the game's systems, the slot of an item and the close button of windows, with their catalogues.
void MakeInterfaceArt(const ContentFolder& assets);
