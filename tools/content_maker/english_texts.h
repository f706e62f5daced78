#pragma once
#include <string>

std::string EnglishTexts();  // the catalogue of locale/display-en-v222.json
