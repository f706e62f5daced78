#include "ui/windows.h"

#include "ui/buttons.h"
#include "ui/english.h"
#include "ui/fills.h"
#include "ui/kit.h"
#include "ui/language_pick.h"
#include "ui/pictures.h"
#include "ui/system_window.h"
#include "ui/window_layout.h"

namespace {

struct FlatFrame {
  Color edge, inside;
};
constexpr FlatFrame board{{0.47f, 0.39f, 0.25f, 0.98f}, {0.032f, 0.039f, 0.047f, 0.985f}};
constexpr FlatFrame thin{{0.42f, 0.35f, 0.23f, 0.97f}, {0.04f, 0.04f, 0.037f, 0.96f}};

const Color ink = ToLinear(Color{7 / 255.0f, 23 / 255.0f, 32 / 255.0f});
const Color accent = ToLinear(Color{89 / 255.0f, 167 / 255.0f, 181 / 255.0f});
constexpr Color headingMark{0.94f, 0.75f, 0.42f}, alertMark{0.87f, 0.54f, 0.25f},
    calmMark{0.39f, 0.67f, 0.57f};
constexpr float pagerButton = 100, pagerHeight = 44;

void DrawFlat(const Rect& r, const FlatFrame& frame) {
  Fill(r, frame.edge);
  Fill({r.x + 1, r.y + 1, std::max(0.0f, r.width - 2), std::max(0.0f, r.height - 2)}, frame.inside);
}

void Text(const Rect& rect, std::string_view text, int size, Anchor anchor = Anchor::MiddleLeft) {
  QzGui222::Label(rect, text, Caption(size, anchor));
}

}  // namespace

void MobileFrame(const Rect& r, std::string_view caption) {
  Fill({r.x + 7, r.y + 12, r.width, r.height}, {0, 0, 0, 0.16f});
  Fill({r.x + 3, r.y + 6, r.width, r.height}, {0, 0, 0, 0.45f});
  DrawFlat(r, board);
  const Rect box = QzPcWindowLayout::Caption(r);
  if (box.width <= 0) return;
  const Style& style = Theme().frameTitle;
  gui::Label(box, LoginEllipsis(QzEnglish222::Ui(caption), style, box.width - 12), style);
}

void Frame(const Rect& rect, std::string_view caption) {
  const Rect& standard = QzSystemWindowLayout::Frame;
  const bool isPanel = rect.x == standard.x && rect.y == standard.y && caption == UiKit::Now().panels.panel;
  MobileFrame(isPanel ? PanelBounds() : rect, caption);
}

void SkinSmallFrame(const Rect& rect) { DrawFlat(rect, thin); }

void SystemSection(const Rect& r, bool selected) {
  SkinSmallFrame(r);
  if (!selected) return;
  Fill({r.x + 2, r.y + 2, r.width - 4, r.height - 4}, Lerp(ink, accent, 0.1f));
  Fill({r.x + 2, r.y + 5, 2, r.height - 10}, accent);
}

void SystemHeading(std::string_view heading, std::string_view detail, std::string_view icon) {
  const Rect r = QzSystemWindowLayout::Header;
  SystemSection(r);
  Fill({r.x + 2, r.y + 8, 3, r.height - 16}, headingMark);
  if (!icon.empty()) Classic(icon, {r.x + 13, r.y + 10, 34, 34});
  Text({r.x + 57, r.y + 2, r.width - 71, 28}, heading, 19);
  Text({r.x + 57, r.y + 30, r.width - 71, 20}, detail, 13);
}

void SystemEmpty(std::string_view heading, std::string_view detail) {
  SystemSection({282, 218, 742, 341});
  Text({312, 250, 682, 52}, heading, 23);
  Text({312, 315, 682, 175}, detail, 17, Anchor::UpperLeft);
}

void SystemFooter(std::string_view text, bool alert) {
  const Rect r = QzSystemWindowLayout::Footer;
  SystemSection(r);
  Fill({r.x + 10, r.y + 10, 3, r.height - 20}, alert ? alertMark : calmMark);
  Text({r.x + 24, r.y + 5, r.width - 34, r.height - 10}, text, 12);
}

void SystemPager(const Rect& r, int& page, int count, int pageSize) {
  const int pages = QzSystemWindowPolicy::Pages(count, pageSize);
  page = QzSystemWindowPolicy::Page(page, count, pageSize);
  const int shown = page;
  if (PagedButton({r.x, r.y, pagerButton, pagerHeight}, LL("‹ Előző", "‹ Previous"), shown > 0)) --page;
  Text({r.x + 104, r.y, r.width - 208, pagerHeight},
       std::to_string(shown + 1) + " / " + std::to_string(pages), 14, Anchor::MiddleCenter);
  if (PagedButton({r.Right() - pagerButton, r.y, pagerButton, pagerHeight}, LL("Tovább ›", "Next ›"),
                  shown + 1 < pages))
    ++page;
}

void SystemRowText(const Rect& r, std::string_view heading, std::string_view detail, std::string_view icon,
                   int64_t item, bool selected) {
  SystemSection(r, selected);
  float indent = 14;
  if (item > 0) {
    Classic("slot", {r.x + 7, r.y + 5, 42, 42});
    if (Texture* picture = UiKit::Now().questions.Icon(item))
      gui::Picture({r.x + 10, r.y + 8, 36, 36}, picture, gui::Fit::Inside);
    indent = 58;
  } else if (!icon.empty()) {
    Classic(icon, {r.x + 12, r.y + 12, 28, 28});
    indent = 50;
  }
  const float width = r.width - indent - 9;
  Text({r.x + indent, r.y + 5, width, 25}, heading, 14);
  Text({r.x + indent, r.y + 29, width, r.height - 32}, detail, 11);
}
