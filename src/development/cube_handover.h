#pragma once

class QzMorvGame;
struct QzItemState;

// Shows Sel-Vorong a piece of equipment. He answers with the recipe for it, which opens the exchange.
void GiveToSel(const QzMorvGame& game, const QzItemState& item);
