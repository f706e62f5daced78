#pragma once
#include <memory>
#include <vector>

#include "engine/gui/style.h"

// The look that controls have from the start. Its pictures are drawn here and kept in `textures`.
GuiSkin MakeSkin(std::vector<std::unique_ptr<Texture>>& textures);
