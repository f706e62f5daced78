#pragma once

class PracticeSession;
class PracticeWorld;

// Lets the player choose between peace and a free fight with other players.
void AddPracticeCombatMode(PracticeSession& server, PracticeWorld& world);
