#pragma once

class ContentFolder;

// The small pictures that players put into messages: faces, hearts and things.
void MakeEmojis(const ContentFolder& assets);
