/*
 * Decides what going back closes, and words panel titles and large amounts. Nothing is remembered
 * between calls.
 */
#include "ui/journey.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "ui/panel_names.h"
#include "ui/ui.h"

namespace {

constexpr int64_t mega = 1'000'000, giga = 1'000'000'000;

}  // namespace

// The order is the rule: a keyboard goes before all else, and a quest before the panel behind it.
QzJourneyPresentation::BackAction QzJourneyPresentation::Back(const Open& open) {
  if (open.keyboard) return BackAction::Keyboard;
  if (!open.world) return open.creation ? BackAction::Creation : BackAction::Login;
  if (open.quest) return BackAction::Quest;
  return open.panel.empty() ? BackAction::Settings : BackAction::Panel;
}

std::string_view QzJourneyPresentation::Title(std::string_view panel, bool english) {
  const PanelName* known = FindPanelName(panel);
  if (known && english) return known->english;
  // An unlisted panel is shown under the name it was asked by, which has to outlive the result.
  return known && !known->hungarian.empty() ? known->hungarian : panel;
}

// 999,999 is still written out, 1,500,000 becomes 1.5 M and 2,000,000,000 becomes 2 B; below zero
// counts as 0.
std::string QzJourneyPresentation::Amount(int64_t amount, bool english) {
  const NumberStyle& style = english ? englishNumbers : hungarianNumbers;
  if (amount < mega) return Whole(std::max<int64_t>(0, amount), style);
  const bool large = amount >= giga;
  const auto value = static_cast<double>(amount) / static_cast<double>(large ? giga : mega);
  return AtMost(value, 1, style) + (large ? " B" : " M");
}
