#pragma once
#include <cstdint>

class QzMorvGame;
struct QzItemState;

inline constexpr int wornArmourCell = 3465, wornWeaponCell = 3469;

const QzItemState* FindOwned(const QzMorvGame& game, int64_t vnum);  // carried or worn; none: it is gone

// Opens the bags where the thing lies, or where it is worn, and chooses it. False: not now.
bool ShowInBags(QzMorvGame& game, const QzItemState& item);
