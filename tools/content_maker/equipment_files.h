#pragma once
#include <string>

// What each piece of equipment is worth, and what it can become.
std::string EquipmentList();
