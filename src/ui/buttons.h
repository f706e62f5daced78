#pragma once
#include <string_view>

#include "engine/gui/gui.h"

// Buttons. Each is true in the pass in which it is pressed. None can be pressed, and most aren't drawn,
// while the player tour, the whisper window or a social dialog has the player's attention.

bool UiButtonV158(const Rect& rect, std::string_view text);
bool UiButtonV158(const Rect& rect, std::string_view text, const Style& style);
bool UiButtonV158(const Rect& rect, const gui::Content& content, const Style& style);
bool UiHitAreaV158(const Rect& rect);  // can't be seen
bool UiLayoutButtonV158(std::string_view text, const Style& style, gui::Size size = {});
bool UiLayoutButtonV158(const gui::Content& content, const Style& style, gui::Size size = {});

// For lists that are swiped or scrolled: on a phone only a tap that stays on the button counts.
bool BrowseButton245(const Rect& rect, std::string_view text, const Style& style);
bool BrowseButton245(const Rect& rect, const gui::Content& content, const Style& style);

bool PagedButton(const Rect& rect, std::string_view text, bool allowed);  // previous, next, list entries
bool MallButtonV155(const Rect& rect, std::string_view text, bool enabled = true, bool primary = false);
bool SystemTab(const Rect& rect, std::string_view text, bool selected, bool allowed = true);
bool PcWindowCloseButton(const Rect& frame);

// For controls made elsewhere: whether their press counts. It makes the click be heard.
bool UiAcceptedV158(bool pressed);

bool UiBlocked();  // something else has the player's attention: one of these
bool PlayerTourBlocksUiV165();
bool WhisperUiBlocksV166();
bool SocialInputCovered224();
