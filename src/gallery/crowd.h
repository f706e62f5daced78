#pragma once

class QzMorvGame;

// Players of all classes and ranks around the own one, for pictures and measurements of a full square. The
// world has to be out of the server's hands.
void GatherCrowd(QzMorvGame& game, int people);
