#pragma once

class ContentFolder;

// The pets of the practice village, and their portraits on the seals that call them.
void MakePets(const ContentFolder& assets);
