#pragma once
#include <string>
#include <string_view>

class ContentFolder;

// Who can be ridden, what people do in the saddle, and the tables about both.
void MakeMounts(const ContentFolder& assets);

inline constexpr std::string_view stableFolder = "actors/morv_mount/";
std::string StableRows();                   // of the horses, for the table of all actors
std::string NewMountFolder(int32_t mount);  // of one of `mountsV108`
inline constexpr int horse = 20203, greyHorse = 20204, festiveHorse = 18937,  // races
    frostReindeer = 18534, reindeer = 18535;
