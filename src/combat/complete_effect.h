#pragma once

class QzMorvGame;
struct Actor;
struct QzSkillFxEvent;

// Shows all of a classic effect on an actor: its particles, meshes and sounds. What can't be shown is left
// out. `age`: s since it began elsewhere.
void PlayCompleteOriginalEffect(QzMorvGame& game, const Actor& actor, const QzSkillFxEvent& effect,
                                float age);
