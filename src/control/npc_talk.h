#pragma once

class QzMorvGame;
struct QzActorSnapshot;

// Asks a villager for a talk, and tells the player what comes of it.
void InteractNpc(QzMorvGame& game, const QzActorSnapshot& npc);
