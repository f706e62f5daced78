#pragma once
#include <string>
#include <string_view>

struct Catalogues;

// All that names items and gives them pictures. A later table replaces what an earlier one told of an item.
// Those that throw do it at their first fault, with nothing changed.

void ReadItems(Catalogues& tables, std::string_view text);
void ReadItemDisplayV062(Catalogues& tables, std::string_view text);  // throws
void ReadItemIconsV069(Catalogues& tables, std::string_view text);    // pictures of known items
size_t ReadItemIcons(Catalogues& tables, std::string_view text);      // throws; how many there are
void ReadTreasury(Catalogues& tables, const std::string& text);       // throws
