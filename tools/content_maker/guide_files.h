#pragma once

class ContentFolder;

void MakeGuide(const ContentFolder& assets);  // the guide's topics and upgrades, and where things come from
