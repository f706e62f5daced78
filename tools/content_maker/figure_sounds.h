#pragma once

class ContentFolder;

// What the figures' clips sound like: steps, growls, hits.
void MakeFigureSounds(const ContentFolder& assets, const ContentFolder& resources);
