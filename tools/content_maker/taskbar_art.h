#pragma once

class ContentFolder;

// The bar at the bottom of the screen and its buttons, with their catalogues.
void MakeTaskbarArt(const ContentFolder& assets);
