#pragma once
#include <optional>
#include <string_view>

#include "engine/gui/gui.h"

// The art of the entry and loading screens, and where it stands. What can't be read is none.

Texture* EntryImage(std::string_view key);
Texture* PcSelectionArtV141(std::string_view key);
Texture* PcLogoV139();

// Dark, with as much of it lit from the left as is done; without `ratio` it stays dark.
void DrawPcLogoV139(std::optional<float> ratio = {});
bool EntryButton(const Rect& rect, std::string_view text, bool primary = false);
bool EntryMainButton(const Rect& rect, std::string_view text, bool allowed);
void EntryBoard(const Rect& rect, bool centred);  // what dialogs stand on
void EntryPanel225(const Rect& rect);             // what pages of text stand on

struct QzEntryPresentationV139 {  // in canvas units, from the whole screen and its safe area
  static float LoadingCenterV140(const Rect& display, const Rect& safe);
  static Rect LoadingLogoV140(const Rect& display, const Rect& safe);
  // A box whose upper edge is `bottom` above the safe area's lower one.
  static Rect LoadingStatusV140(const Rect& display, const Rect& safe, float bottom, float height,
                                float maximum);
  static Rect KeyboardCard(const Rect& safe);
  // What of a picture covers the display in the picture's own shape: its middle.
  static Rect CoverUv(int width, int height, const Rect& display);
};
