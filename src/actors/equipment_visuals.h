#pragma once
#include <string_view>

struct Catalogues;

// The newer bodies, hair and weapons of players, which replace older ones, and which body each item shows.
// Whatever is wrong is a FormatError, with nothing changed.
void LoadEquipmentV110(Catalogues& tables, std::string_view bindings, std::string_view shapes);
