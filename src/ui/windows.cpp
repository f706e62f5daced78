/*
 * Draws the window frames and the standard parts of the system window, such as sections, headings,
 * rows, footers and pagers. Everything here is drawn at once from its arguments; what must last
 * between calls, the scroll position and the page number, belongs to the caller and is changed
 * through a reference. SystemSection is the ground that the other system parts paint first, so
 * their marks, icons and texts have to follow it.
 */
#include "ui/windows.h"

#include <algorithm>

#include "ui/buttons.h"
#include "ui/color_design.h"
#include "ui/english.h"
#include "ui/fills.h"
#include "ui/journey.h"
#include "ui/kit.h"
#include "ui/language_pick.h"
#include "ui/pager.h"
#include "ui/pictures.h"
#include "ui/system_window.h"
#include "ui/window_layout.h"
#include "ui/window_skin.h"

namespace {

constexpr LinearColor headingMark{0.94f, 0.75f, 0.42f}, alertMark{0.87f, 0.54f, 0.25f},
    calmMark{0.39f, 0.67f, 0.57f};
constexpr float rowHeight = 53;

}  // namespace

void MobileFrame(const Rect& r, std::string_view caption) {
  // Two shifted dark rectangles make a soft shadow. They come before the frame, which covers all
  // but their lower right edges.
  Fill({r.x + 7, r.y + 12, r.width, r.height}, {0, 0, 0, 0.16f});
  Fill({r.x + 3, r.y + 6, r.width, r.height}, {0, 0, 0, 0.45f});
  DrawPcFrame(r, "board", 32);
  PremiumSurface198(QzPcWindowLayout::Title(r), SurfaceRole::Title);
  const Rect box = QzPcWindowLayout::Caption(r);
  // Caption gives an empty rectangle to a window under 110 by 64; the smallest that passes still
  // has 14 units for its text.
  if (box.width > 0)
    QzGui222::Label(box, QzJourneyPresentation::Title(caption, InEnglish()), Theme().frameTitle);
}

void Frame(const Rect& rect, std::string_view caption) {
  const Rect& standard = QzSystemWindowLayout::Frame;
  // Just the corner and the caption are compared, not the size. A window at the standard corner
  // that bears the open panel's name takes PanelBounds; any other keeps the rectangle it came
  // with.
  const bool isPanel = rect.x == standard.x && rect.y == standard.y && caption == UiKit::Now().panels.panel;
  MobileFrame(isPanel ? PanelBounds() : rect, caption);
}

void SkinSmallFrame(const Rect& rect) { DrawPcFrame(rect, "thin", 16); }
Rect WideWindow() { return {24, 12, 1232, 696}; }

void Text(const Rect& rect, std::string_view hungarian, int size, Anchor anchor) {
  QzGui222::Label(rect, hungarian, Caption(size, anchor));
}

void Description207(const Rect& r, std::string_view text, Vec2& scroll, int size) {
  const Style& style = Caption(size, Anchor::UpperLeft);
  // The text is measured at the width it is drawn with below, r.width - 30, or its last lines
  // could be cut off. A short text still fills the whole view, so the content is never lower than
  // r.
  const float height = std::max(r.height, gui::HeightOf(text, style, r.width - 30) + 12);
  const gui::ScrollView view(r, scroll, {r.width - 24, height});
  gui::Label({2, 3, r.width - 30, height - 6}, text, style);
}

void SystemSection(const Rect& r, bool selected) {
  SkinSmallFrame(r);
  if (!selected) return;
  const QzPcRuntimePalette& colors = PcUiPalette();
  // A tenth of the accent colour over the ink, laid 2 units inside so that the frame's border
  // stays visible.
  const uint32_t ground = QzPcRuntimePalette::Blend(colors.Ink, colors.Accent, 0.1);
  Fill({r.x + 2, r.y + 2, r.width - 4, r.height - 4}, QzPcRuntimePalette::ColorOf(ground));
  Fill({r.x + 2, r.y + 5, 2, r.height - 10}, QzPcRuntimePalette::ColorOf(colors.Accent));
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
  // The page is put right before it is drawn, and the caller's number with it, as the list may
  // have become shorter since the last call.
  page = QzSystemWindowPolicy::Page(page, count, pageSize);
  SystemPagerAt(r).Draw(page, QzSystemWindowPolicy::Pages(count, pageSize));
}

void SystemRowText(const Rect& r, std::string_view heading, std::string_view detail, std::string_view icon,
                   int64_t item, bool selected) {
  SystemSection(r, selected);
  // Content 53 units high is centred in taller rows: in one of 73 it starts 10 lower. Lower rows
  // start at their top edge.
  const float top = r.y + std::max(0.0f, (r.height - rowHeight) / 2);
  float indent = 14;
  if (item > 0) {
    Classic("slot", {r.x + 7, top + 5, 42, 42});
    // Without a picture the empty slot remains, and the text keeps the same indent.
    if (Texture* picture = UiKit::Now().questions.Icon(item))
      gui::Picture({r.x + 10, top + 8, 36, 36}, picture, gui::Fit::Inside);
    indent = 58;
  } else if (!icon.empty()) {
    Classic(icon, {r.x + 12, top + 12, 28, 28});
    indent = 50;
  }
  const float width = r.width - indent - 9;
  if (detail.empty()) return Text({r.x + indent, r.y, width, r.height}, heading, 14);
  Text({r.x + indent, top + 5, width, 25}, heading, 14);
  // The detail gets what is left under the heading less 3 units: 21 in a row of 53, 31 in one of
  // 73.
  Text({r.x + indent, top + 29, width, r.Bottom() - top - 32}, detail, 11);
}
