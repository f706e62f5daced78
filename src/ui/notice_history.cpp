// The panel "Rendszerüzenetek".
#include <algorithm>

#include "ui/english.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Rect viewport{282, 194, 742, 421};
// The label is drawn as wide as the text is measured here, or its lines would break elsewhere than
// the row's height allows for.
constexpr float textWidth = 680, shortestRow = 62;

}  // namespace

void NoticeHistoryGUI() {
  UiKit& kit = UiKit::Now();
  const Style& style = Theme().label;
  gui::Label({282, 151, 742, 40},
             LL("Az utolsó 16 üzenet ezen a belépésen belül.", "The last 16 messages from this session."),
             Theme().small);
  const auto messages = kit.notices.History();
  const auto text = [&](size_t i) { return QzEnglish222::SystemText(messages[i].text); };
  const auto height = [&](size_t i) {
    // A text 50 high makes a row of 76, one 20 high stays at 62. The label gets the row less 18,
    // so at least 8 more than was measured.
    return std::max(shortestRow, gui::HeightOf(text(i), style, textWidth) + 26);
  };
  // Milliseconds, so 12.5 s gives 12500. Unlike the index, that stays with a message when a newer
  // one pushes it down.
  const auto time = [&](size_t i) { return static_cast<int64_t>(messages[i].time * 1000); };
  kit.panels.list.Draw(viewport, {.count = messages.size(), .heightOf = height, .gap = 0, .idOf = time},
                       [&](size_t i, const Rect& row) {
                         Fill({0, 0, 710, row.height - 6}, {0.06f, 0.07f, 0.08f});
                         gui::Label({12, 8, 680, row.height - 18}, text(i), style);
                       });
  if (messages.empty())
    gui::Label({294, 206, textWidth, 60}, LL("Még nincs rendszerüzenet.", "There are no messages yet."),
               style);
}
