#pragma once
#include <string>

std::string HelpBook();  // what the helper knows about the practice world: ui/qz72/help.json
