#pragma once

class ContentFolder;

// Tabs, boxes and buttons of the character window, with their catalogue.
void MakeCharacterArt(const ContentFolder& assets);
