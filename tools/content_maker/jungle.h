#pragma once

class ContentFolder;
class Models;

// A piece of jungle, "natural_map", around an old entrance that has fallen in: nobody can stand on it, though
// that is where travellers arrive. The client helps them out.
void MakeJungle(const ContentFolder& assets, Models& models);
