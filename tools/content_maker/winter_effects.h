#pragma once

class ContentFolder;

// What shines on weapons and falls around people at the winter's feast.
void MakeWinterEffects(const ContentFolder& assets);
inline constexpr int winterLayers = 2;  // of each effect
