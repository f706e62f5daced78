#pragma once
#include <string>

std::string RulesText();  // the game's rules, as the client reads them
