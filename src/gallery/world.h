#pragma once
class Album;
class Engine;
class QzMorvGame;

QzMorvGame& VisitVillage(Engine& engine);  // without a server, and with nothing but the world on the screen

// Saves pictures of the village and the cove at all times of day, in sun and rain, at each graphics tier: for
// those who change how the world looks.
void SaveWorldPictures(Engine& engine, Album& album);
