#pragma once

class ContentFolder;

// The game's emblem, which is built into the application, and the buttons of the entry screens.
void MakeEntryArt(const ContentFolder& resources, const ContentFolder& assets);
