#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "assets/essential_files.h"
#include "assets/id_range.h"

// What the layers of the actor catalogue hold: exactly these actors, or exactly so many. The client demands
// it at its start, and the practice content is made from it.

inline constexpr int32_t greatestActor = 2'000'000;
inline constexpr size_t mostIdleWeights = 16;  // which share 100 %

// Actors that look like others.
struct ActorAlias {
  int32_t alias, source;
};
inline constexpr ActorAlias npcAliasesV055[] = {
    {9011, 9004},   {9012, 20009},  {20042, 9010},  {20044, 20016}, {20045, 20016},
    {20046, 20016}, {20074, 20016}, {20075, 20016}, {20076, 20016}, {20086, 18861}};
inline constexpr size_t aliasesV085 = 337, aliasesV100 = 181;
inline constexpr IdRange farmActors267[] = {{31330, 31331}, {65000, 65003}, {65101, 65104}, {65151, 65151},
                                            {65157, 65157}, {65191, 65191}, {65200, 65200}, {65300, 65303},
                                            {65310, 65313}, {65320, 65323}};
inline constexpr int farmSchema = 267;
inline constexpr size_t mostFarmActors267 = 26;

// Actors whose model is known by name, and how that one moves.
struct KnownActor {
  int32_t id;
  std::string_view folder;         // within that of its layer
  std::array<int, 3> idleWeights;  // %; 0: there is no such clip
  bool run = false;

  std::string Root(std::string_view layer) const { return std::string(layer).append(folder) + '/'; }
};
inline constexpr std::string_view npcFolderV057 = "actors/npcs-v057/";
inline constexpr KnownActor npcsV057[] = {
    {20040, "b3534f163d01b9021f81e9f2", {65, 35}, true}, {20084, "1acdf570b031e9f9a2d05402", {100}, true},
    {20087, "d41bf391e644483fdeb2a9e4", {100}, true},    {20088, "d6b4228a9b08e708ee49da39", {70, 30}},
    {20089, "7e9595f4a7edcb642447b407", {70, 30}},       {20090, "6683601d3a73f5b0e2153431", {70, 30}},
    {20092, "ba78028cb266c126727ff8bf", {70, 30}},       {20093, "92769850c0a67e891f0f693e", {70, 30}}};
inline constexpr std::string_view originalsFolderV088 = "actors/originals-v088/";
inline constexpr KnownActor originalsV088[] = {{20128, "d4b0ce335c508a48ff355d85", {80, 10, 10}, true},
                                               {20134, "2ff01fe0cd05c997acf65fa1", {85, 7, 8}, true},
                                               {20147, "4cd6f7ff7af594e62066ba2a", {100}},
                                               {20148, "c511b1a33083d7d30a31c15c", {100}},
                                               {20166, "650347ff4c9a2546fdba4115", {70, 30}},
                                               {20235, "d4b0ce335c508a48ff355d85", {80, 10, 10}, true},
                                               {20237, "af267ed6457f4d5f82bc5267", {80, 10, 10}, true},
                                               {20241, "d9bb70d74e1c70ebcd119e19", {80, 10, 10}, true},
                                               {20242, "e87e3f09296085e869544a61", {80, 10, 10}, true},
                                               {34036, "41e36d1b4202a2410f7958da", {70, 20, 10}, true},
                                               {34037, "473982559a6c5b98303984f8", {70, 20, 10}, true}};

// Mounts and dragons lie in a folder by their number.
inline constexpr std::string_view mountFolderV058 = "actors/mounts-v058/",
                                  dragonFolderV061 = "actors/dragons-v061/";
inline constexpr int32_t mountsV058[] = {20261, 20262, 20295, 20296, 20297, 20298, 32000, 32001};
inline constexpr int32_t dragonsV061[] = {18335, 18336, 18424, 18533, 18553, 18935,
                                          18949, 18963, 20460, 20475, 20476, 20477};
inline constexpr int32_t sled = 20223;               // it stands as it was made
inline constexpr IdRange boardMounts{32032, 32035};  // one stands on them
inline constexpr int32_t mountsV108[] = {sled,  20451, 20452, 20453, 20454, 20455, 20456, 20457, 20458,
                                         20459, 20461, 20463, 20464, 20465, 20466, 20467, 20468, 20469,
                                         20470, 20471, 20472, 20478, 20479, 32032, 32033, 32034, 32035};

// Others lie in folders with hashed names.
inline constexpr std::string_view mountFolderV108 = "actors/mounts-v108/";
inline constexpr std::string_view npcFolderV054 = "actors/npcs-v054/",
                                  originalsFolderV086 = "actors/originals-v086/",
                                  kelvorFolderV093 = "actors/kelvors-v093/",
                                  dungeonFolderV100 = "actors/originals-v100/",
                                  creatureFolderV101 = "actors/originals-v101/";
inline constexpr size_t mostNpcsV054 = 128, originalsV086 = 267, kelvorsV093 = 44, extraKelvorsV093 = 4;
inline constexpr IdRange dungeonActorsV100{4000, 4999};
inline constexpr size_t fewestDungeonActorsV100 = 20, mostDungeonActorsV100 = 168;
inline constexpr int32_t extraCreaturesV101[] = {4008, 4073};

// Sets of actors with textures of their own, and with bodies that can be hit.
struct PcActorSet {
  int revision;               // names its folder, and its documents carry it
  size_t entries, defenders;  // exactly
  int olderTextures = 0;      // whose textures it may use too
  bool allDefended = false;   // each entry has a body
};
inline constexpr PcActorSet pcActorSets[] = {{127, 338, 120, 122},
                                             {153, 24, 14, 122},
                                             {172, 42, 42, 0, true},
                                             {177, 4, 4, 0, true},
                                             {178, 10, 6, 0, true}};
inline constexpr PcActorSet pcActorsV122{122, 527, 0};
inline constexpr size_t aliasesV122 = 149;

// Who comes with the season.
inline constexpr int seasonSchema = 259;
inline constexpr std::string_view seasonActorFolder = "actors/season259/";
inline constexpr IdRange seasonActors259[] = {{31300, 31329}, {31332, 31332}, {31340, 31350}};
inline constexpr size_t seasonActorCount = 42;
inline constexpr uint32_t seasonSleigh = 31327;  // a mount for two

inline constexpr IdRange arcticFoxes268{firstArcticFox, lastArcticFox};
inline constexpr int arcticFoxSchema = 268;
inline constexpr std::string_view arcticFoxRemaps =
    "d:/dovra work/monster2/fennec_fox/fennec_fox.dds=actors/arctic-v268/arctic_fox.dds"
    "|dovra work/monster2/fennec_fox/fennec_fox.dds=actors/arctic-v268/arctic_fox.dds"
    "|fennec_fox.dds=actors/arctic-v268/arctic_fox.dds";
inline constexpr std::array arcticFoxWeights{65, 25, 10};
