#pragma once
#include <string_view>

#include "engine/gui/gui.h"

// Buttons. Each is true in the pass in which it is pressed. None can be pressed where something lies over it
// (ui/overlays.h), or before it was there for a moment.

bool UiButtonV158(const Rect& rect, std::string_view text);
bool UiButtonV158(const Rect& rect, std::string_view text, const Style& style);
bool UiButtonV158(const Rect& rect, const gui::Content& content, const Style& style);
// It can't be seen. What it means is its caption: when that changes, a press that has begun doesn't count.
bool UiHitAreaV158(const Rect& rect, std::string_view caption = {});
bool UiLayoutButtonV158(std::string_view text, const Style& style, gui::Size size = {});
bool UiLayoutButtonV158(std::string_view text, float height);  // as wide as there is room
bool UiLayoutButtonV158(const gui::Content& content, const Style& style, gui::Size size = {});

// For lists that are swiped or scrolled: on a phone only a tap that stays on the button counts.
bool BrowseButton245(const Rect& rect, std::string_view text, const Style& style);
bool BrowseButton245(const Rect& rect, const gui::Content& content, const Style& style);

bool PagedButton(const Rect& rect, std::string_view text, bool allowed);  // previous, next, list entries
bool MallButtonV155(const Rect& rect, std::string_view text, bool enabled = true, bool primary = false);
bool SystemTab(const Rect& rect, std::string_view text, bool selected, bool allowed = true);
bool PcWindowCloseButton(const Rect& frame);

bool UiAcceptedV158(bool pressed);  // for controls made elsewhere: makes the click be heard; gives `pressed`

bool UiBlocked();  // something lies over what is being drawn, where the pointer is or everywhere
