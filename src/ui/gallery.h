#pragma once
#include <string>

// Draws every element of the kit in all its states, in both languages, as phones and tablets show it, and
// saves the pictures in the folder: for those who draw with the kit, and who change it.
void SaveGallery(const std::string& folder);
