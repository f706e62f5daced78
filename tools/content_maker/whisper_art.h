#pragma once
#include <vector>

class ContentFolder;
struct SpriteEntry;

// The title bar and the buttons of the window with private messages, and what its catalogue says of them.
std::vector<SpriteEntry> MakeWhisperArt(const ContentFolder& assets);
