#pragma once
#include <string>

class ContentFolder;

// What people do when nobody fights, under the paths that the client asks for.
void MakeManners(const ContentFolder& assets);
// How everybody falls, and the tables of that.
void MakeDeaths(const ContentFolder& assets);

// What one hears of a player's death: the voice, and the body on the ground.
std::string DeathCry(bool woman);
std::string DeathThud();
