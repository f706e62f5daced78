#pragma once
#include "people_moves.h"

// What people do when nobody fights.

// While they wait, now and then
Figure LookingRound(const Skeleton& bones);  // a hand shades the eyes
Figure Stretching(const Skeleton& bones);    // the back, with both hands on the hips

// An easy walk, for those whose speed is a third of the usual one: the client plays it as slowly.
Figure Strolling(const Skeleton& bones);

// The last four take two people, an arm's length from each other. Both do the same.
enum class Emotion { Wave, Bow, Clap, Cheer, Dance, Handshake, HighFive, Hug, DanceTogether };
inline constexpr int emotions = 9;
Figure Showing(const Skeleton& bones, Emotion what);

Figure FallingOff(const Skeleton& bones);  // from the back of a mount
