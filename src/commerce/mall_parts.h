/*
 * Declares the mall's shared gold and the few drawing and wording helpers that keep its screens
 * alike.
 */
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/gui/style.h"

// What the mall's screens share.

inline constexpr Color mallGold{0.85f, 0.71f, 0.44f};

// A chosen surface differs in colours only, so selecting never moves the layout.
void MallSurfaceV155(const Rect& rect, bool chosen = false);
void MallGoldLabel(const Rect& rect, std::string_view text, int size, Anchor anchor = Anchor::MiddleLeft);
std::string DragonCoins(int64_t amount);  // such as "1,500 SÉ"
bool MallPrimaryButton(const Rect& rect, std::string_view text, bool allowed);
