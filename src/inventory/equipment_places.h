#pragma once
#include "engine/base/math.h"

// Where things lie on the picture of all that one wears, which is 155 x 187 units large.
struct EquipmentPlace {
  int offset;   // of the worn cell
  Vec2 corner;  // of its frame
  int height = 1;
};
inline constexpr EquipmentPlace equipmentPlaces[] = {
    {0, {39, 37}, 2}, {1, {39, 2}},   {2, {39, 145}},  {3, {75, 67}},  {4, {3, 3}, 3},
    {5, {114, 67}},   {6, {114, 35}}, {7, {2, 145}},   {8, {75, 145}}, {9, {114, 2}},
    {10, {75, 35}},   {23, {2, 106}}, {24, {75, 106}}, {25, {39, 106}}};
inline constexpr EquipmentPlace costumeSign{-1, {75, 2}};  // a button among them
inline constexpr float equipmentCell = 32;
inline constexpr Vec2 equipmentPicture{155, 187}, equipmentMargin{1.94f, 1.94f};  // around the frames
