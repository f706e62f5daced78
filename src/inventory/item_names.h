/*
 * Declares the lookup that gives an item number its name.
 */
#pragma once
#include <cstdint>
#include <string>

class QzMorvGame;

std::string ItemName(const QzMorvGame& game, int64_t item);  // never empty
