#pragma once
#include <string>

class QzMorvGame;

// Moments of a fight, staged in the offline village.
void SaveFightPictures(QzMorvGame& game, const std::string& folder);
