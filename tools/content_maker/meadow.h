#pragma once
#include "content_folder.h"

// The pictures of grass and its flowers, and on which ground they grow.
void MakeMeadow(const ContentFolder& assets);
