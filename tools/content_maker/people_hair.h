#pragma once
#include "people_body.h"

// Hair is a figure of its own, made for the head of a body.
inline constexpr int hairStyles = 6;
enum class HairStyle { Topknot, Short, Ponytail, Spikes, Long, Bun };
void AddHair(Body& head, HairStyle style, const Color& band);
void AddBeard(Body& head);
