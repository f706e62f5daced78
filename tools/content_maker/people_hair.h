/*
 * Declares the hair styles and colours, and the functions that put hair, beards and headwear on a
 * Body's head.
 */
#pragma once
#include "people_body.h"

// Hair is a figure of its own, made for the head of a body.
inline constexpr int hairStyles = 7;
// `hairStyles` has to match the number of names here, and AddHair needs a case for each.
enum class HairStyle { Topknot, Short, Ponytail, Spikes, Long, Bun, Cropped };
struct HairColor {
  const char *hungarian, *english;
  Color color;
};
// The size follows from the entries, so a colour can be added without a count.
inline constexpr HairColor hairColors[]{{"barna", "brown", {0.34f, 0.19f, 0.10f}},
                                        {"fekete", "black", {0.11f, 0.09f, 0.10f}},
                                        {"szőke", "blond", {0.76f, 0.58f, 0.30f}},
                                        {"vörös", "red", {0.58f, 0.20f, 0.08f}}};
void AddHair(Body& head, HairStyle style, const Color& band);
void AddBeard(Body& head);
void AddMoustache(Body& head);
void AddKerchief(Body& head, const Paint& paint);
void AddHat(Body& head, const Paint& paint);
