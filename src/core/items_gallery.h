#pragma once
#include <string>

class QzMorvGame;

// What the player owns, in both languages, for a player who stands in the world.
void SaveItemPictures(QzMorvGame& game, const std::string& folder, const std::string& handset);
