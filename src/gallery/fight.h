#pragma once
class Album;
class QzMorvGame;

// Moments of a fight, staged in the offline village.
void SaveFightPictures(QzMorvGame& game, Album& album);
