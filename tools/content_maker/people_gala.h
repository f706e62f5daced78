#pragma once
#include "people.h"

// What people wear on the highest holidays: a braided jacket, another one with fur over the left shoulder,
// and a cap with a feather.
Model Gala(int race, const std::string& texture);
Model GalaCap(int race, const std::string& texture);  // with the hair
Model Gilded(Weapon weapon, const std::string& texture);
