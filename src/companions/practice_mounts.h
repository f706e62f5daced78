#pragma once

class PracticeSession;
class PracticeWorld;

// Lets the player get down from a mount; seals in the bags call one. Nobody gets down in the middle of a blow.
void AddPracticeMounts(PracticeSession& server, PracticeWorld& world);
