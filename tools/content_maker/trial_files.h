#pragma once

class ContentFolder;

// Uriel's riddles, and the sign on the back of his cards.
void MakeTrial(const ContentFolder& assets);
