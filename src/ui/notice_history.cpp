// The panel "Rendszerüzenetek".
#include <algorithm>

#include "ui/english.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Rect viewport{282, 194, 742, 421};
constexpr float textWidth = 680, shortestRow = 56;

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
    return std::max(shortestRow, gui::HeightOf(text(i), style, textWidth) + 20);
  };
  const auto time = [&](size_t i) { return static_cast<int64_t>(messages[i].time * 1000); };
  kit.panels.list.Draw(viewport, {.count = messages.size(), .heightOf = height, .idOf = time},
                       [&](size_t i, const Rect& row) {
                         SystemSection(row);
                         gui::Label({12, 8, textWidth, row.height - 12}, text(i), style);
                       });
  if (messages.empty())
    gui::Label({294, 206, textWidth, 60}, LL("Még nincs rendszerüzenet.", "There are no messages yet."),
               style);
}
