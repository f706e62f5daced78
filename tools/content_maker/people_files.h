#pragma once

class ContentFolder;

// The figures of the practice content, what they do, and the tables that name all this.
void MakePeople(const ContentFolder& assets);
