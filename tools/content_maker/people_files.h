#pragma once

#include <string>

class ContentFolder;

// The figures of the practice content, what they do, and the tables that name all this.
void MakePeople(const ContentFolder& assets);

std::string Link(const std::string& path);  // a file that is another name for that one
