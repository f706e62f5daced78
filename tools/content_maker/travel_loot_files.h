#pragma once

class ContentFolder;

void MakeTravelLoot(const ContentFolder& assets);  // what the places that one travels to reward players with
