#pragma once
#include <string_view>

#include "ui/sprites.h"

// Pictures of the character window, by key: its tabs, boxes for numbers, and the buttons that spend points.

Texture* PcPanelTextureV135(std::string_view key);  // none: there is no such picture, or it can't be read
void PcPanelImageV135(std::string_view key, const Rect& rect);  // without the picture a thin frame

struct CharacterArtState {
  bool pcPanelArtLoadedV135 = false;
  Sprites pcPanelArtV135;
};
