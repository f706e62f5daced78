#pragma once
#include "people_body.h"

// Hair is a figure of its own, made for the head of a body.
inline constexpr int hairStyles = 7;
enum class HairStyle { Topknot, Short, Ponytail, Spikes, Long, Bun, Cropped };
void AddHair(Body& head, HairStyle style, const Color& band);
void AddBeard(Body& head);
void AddMoustache(Body& head);
void AddKerchief(Body& head, const Paint& paint);
void AddHat(Body& head, const Paint& paint);
