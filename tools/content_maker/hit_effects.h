#pragma once

class ContentFolder;

// What flashes, bursts and smokes in a fight.
void MakeHitEffects(const ContentFolder& assets);
