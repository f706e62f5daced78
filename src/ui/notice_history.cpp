// The panel "Rendszerüzenetek".
#include <algorithm>
#include <vector>

#include "ui/english.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Rect viewport{282, 194, 742, 421};
constexpr float textWidth = 680, shortestRow = 62;
constexpr LinearColor rowColor{0.06f, 0.07f, 0.08f};

}  // namespace

void NoticeHistoryGUI() {
  UiKit& kit = UiKit::Now();
  const Style& style = Theme().label;
  gui::Label({282, 151, 742, 40},
             LL("Az utolsó 16 üzenet ezen a belépésen belül.", "The last 16 messages from this session."),
             Theme().small);

  struct Row {
    std::string text;
    float height;
  };
  std::vector<Row> rows;
  float sum = 0;
  for (const QzNoticeFeed::Entry& entry : kit.notices.History()) {
    std::string text(QzEnglish222::SystemText(entry.text));
    const float height = std::max(shortestRow, gui::HeightOf(text, style, textWidth) + 26);
    sum += height;
    rows.push_back({std::move(text), height});
  }
  SkillPanelTouchScroll(viewport, sum);
  const gui::ScrollView list(viewport, kit.panels.scroll, {716, std::max(sum, 420.0f)});
  float y = 0;
  for (const Row& row : rows) {
    Fill({0, y, 710, row.height - 6}, rowColor);
    gui::Label({12, y + 8, textWidth, row.height - 18}, row.text, style);
    y += row.height;
  }
  if (rows.empty())
    gui::Label({12, 12, textWidth, 60}, LL("Még nincs rendszerüzenet.", "There are no messages yet."), style);
}
