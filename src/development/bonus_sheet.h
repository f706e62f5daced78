#pragma once

class QzMorvGame;
struct PanelRow;

// "Rang és VIP": what the player's rank and membership give.
PanelRow BonusSheet(QzMorvGame& game);
