#pragma once
#include <string>

class QzMorvGame;

// The HUD over the village, in both languages, for a player who stands there.
void SaveHudPictures(QzMorvGame& game, const std::string& folder, const std::string& handset);
