#pragma once

// A tap that comes sooner after something has appeared is still meant for what was there before.
inline constexpr double hasty = 0.8;  // s
