#pragma once
#include <string>
#include <string_view>

struct Catalogues;

// What the season's feast brings. Both throw at the first fault.
void LoadSeasonWings259(Catalogues& tables, std::string_view text);
void LoadSeasonNames259(Catalogues& tables, const std::string& text);
