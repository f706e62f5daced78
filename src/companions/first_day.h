#pragma once
#include <functional>
#include <string_view>

class PracticeHands;

enum class DayLength { Short, Whole };

// A new player's first day in the practice village: from the sign-in through what there is to do, until all
// is found again after the next one. `after` hears of each step. Throws an InvalidOperationError that names
// the step at which the player gets stuck.
void PlayFirstDay(PracticeHands& player, DayLength length,
                  const std::function<void(std::string_view step)>& after = {});
