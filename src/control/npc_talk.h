#pragma once

class QzMorvGame;
struct QzActorSnapshot;

float AwayFrom(const QzMorvGame& game, const QzActorSnapshot& actor);  // the player, cm
bool MayTalk(const QzMorvGame& game, const QzActorSnapshot& npc);      // it is a villager in earshot
bool RequestTalk(QzMorvGame& game, const QzActorSnapshot& npc);

// The player has tapped on them: asks for a talk, and says what comes of it.
void InteractNpc(QzMorvGame& game, const QzActorSnapshot& npc);
