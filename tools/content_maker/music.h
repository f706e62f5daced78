#pragma once
#include <string>

// The two pieces of music, as MPEG files. Each goes over into its own beginning.
std::string MusicOfTheHarbour();
std::string MusicOfTheVillage();
