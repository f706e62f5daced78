#pragma once

class ContentFolder;

// The chest that every player needs, and the list of files that must not be missing: the application's own
// package, and the files themselves among the assets.
void MakeEssentials(const ContentFolder& content, const ContentFolder& assets);
