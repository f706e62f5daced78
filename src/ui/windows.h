#pragma once
#include <string_view>

#include "engine/gui/style.h"

// Windows. A caption is the panel's Hungarian name; the player reads its title.

void MobileFrame(const Rect& rect, std::string_view caption);
void Frame(const Rect& rect, std::string_view caption);  // the open panel's own window follows its bounds
void SkinSmallFrame(const Rect& rect);
Rect WideWindow();  // the bounds of panels with several columns

// A text in a window, as large as `size`, and in English for those who read English. It takes as many lines
// as the rectangle has room for, and ends in "…" where that isn't enough.
void Text(const Rect& rect, std::string_view hungarian, int size, Anchor anchor = Anchor::MiddleLeft);

// The same for a text of any length, which scrolls.
void Description207(const Rect& rect, std::string_view text, Vec2& scroll, int size);

// Parts of the standard system window, at their places in QzSystemWindowLayout.

void SystemSection(const Rect& rect, bool selected = false);
void SystemHeading(std::string_view heading, std::string_view detail, std::string_view icon = {});
void SystemEmpty(std::string_view heading, std::string_view detail);
void SystemFooter(std::string_view text, bool alert = false);
void SystemPager(const Rect& rect, int& page, int count, int pageSize);
void SystemRowText(const Rect& rect, std::string_view heading, std::string_view detail,
                   std::string_view icon = {}, int64_t item = 0, bool selected = false);
