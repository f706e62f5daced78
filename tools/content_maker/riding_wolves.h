/*
 * Holds names, coats and saddle colours of eight wolves, and the one size and pace that they
 * share; `MakeRidingWolf` turns an entry into files.
 */
#pragma once
#include "wild_dog.h"

class ContentFolder;

// Wolves as high as ponies, for new characters to ride.
struct RidingWolf {
  const char *hungarian, *english;
  Coat coat;
  Color saddle;
};
// An entry's position is the `number` of `MakeRidingWolf`, which also chooses the mount's folder,
// so reordering gives mounts another's look. The first entry's empty braces leave the coat at its
// defaults.
inline constexpr RidingWolf ridingWolves[]{
    {"Pusztai farkas", "Prairie wolf", {}, {0.60f, 0.10f, 0.10f}},
    {"Szürke farkas",
     "Grey wolf",
     {{0.62f, 0.64f, 0.68f}, {0.24f, 0.26f, 0.31f}, {0.92f, 0.93f, 0.95f}},
     {0.10f, 0.20f, 0.45f}},
    {"Éjfarkas",
     "Night wolf",
     {{0.13f, 0.12f, 0.14f}, {0.05f, 0.05f, 0.06f}, {0.30f, 0.28f, 0.30f}},
     {0.55f, 0.06f, 0.10f}},
    {"Hófarkas",
     "Snow wolf",
     {{0.93f, 0.93f, 0.92f}, {0.78f, 0.82f, 0.88f}, {1, 1, 1}},
     {0.45f, 0.20f, 0.60f}},
    {"Vörös farkas",
     "Red wolf",
     {{0.80f, 0.36f, 0.12f}, {0.22f, 0.12f, 0.08f}, {0.96f, 0.90f, 0.82f}},
     {0.08f, 0.40f, 0.25f}},
    {"Tigrisfarkas",
     "Tiger wolf",
     {{0.88f, 0.50f, 0.14f}, {0.08f, 0.06f, 0.05f}, {0.97f, 0.92f, 0.84f}, Coat::Pattern::Stripes},
     {0.08f, 0.50f, 0.55f}},
    {"Párducfarkas",
     "Leopard wolf",
     {{0.86f, 0.70f, 0.38f}, {0.20f, 0.13f, 0.08f}, {0.97f, 0.92f, 0.80f}, Coat::Pattern::Spots},
     {0.20f, 0.25f, 0.60f}},
    {"Márványfarkas",
     "Marble wolf",
     {{0.80f, 0.82f, 0.86f}, {0.28f, 0.30f, 0.36f}, {0.97f, 0.97f, 0.98f}, Coat::Pattern::Spots},
     {0.85f, 0.60f, 0.15f}}};

// Model and clips use both values together; a change needs all of the wolves' files written anew.
inline constexpr float ridingWolfSize = 2, ridingWolfSlower = 1.4f;  // than a wild dog
void MakeRidingWolf(const ContentFolder& assets, int number);
