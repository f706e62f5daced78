#pragma once

class QzMorvGame;
struct QzItemState;

inline constexpr int wornArmourCell = 3465, wornWeaponCell = 3469;

// Opens the bags where the thing lies, or where it is worn, and chooses it. False: not now.
bool ShowInBags(QzMorvGame& game, const QzItemState& item);
