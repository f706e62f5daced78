#pragma once

class ContentFolder;

// What belongs to the shops of players: their stalls, the banners over these, and the art of their window.
void MakeMarket(const ContentFolder& assets);
