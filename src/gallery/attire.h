#pragma once
class Album;
class Engine;

// Pictures of what people can ride and wear, by day and at dusk.
void SaveAttirePictures(Engine& engine, Album& album);
