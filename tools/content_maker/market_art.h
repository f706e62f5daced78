#pragma once

class ContentFolder;

// Banners over the stalls of players' shops, and the art of their window.
void MakeMarketArt(const ContentFolder& assets);
