/*
 * Draws the small parts of which the settings pages are made, in the current palette, and reports
 * presses. The parts build on each other: Switch246 is a Link246, Level246 holds two Choice246
 * buttons, and these rest on Cell246, Card246 and Text246. None of them keeps a value; the caller
 * passes the current state in and stores what comes back.
 */
#include "platform/settings_widgets.h"

#include <algorithm>

#include "engine/gui/gui.h"
#include "platform/settings_layout.h"
#include "ui/harbor.h"
#include "ui/ui.h"

namespace {

using Palette = QzPcRuntimePalette;

constexpr float paleness = 0.5f;
constexpr float actionWidth = 135, stepWidth = 55;

}  // namespace

void Text246(const Rect& rect, std::string_view text, float size, const Color& color, bool bold,
             bool centred) {
  const gui::Keep keep;
  // Multiplies the alpha already set instead of replacing it: 0.8 becomes 0.4. The Keep above
  // confines this to the one text.
  if (!gui::enabled) gui::color.a *= paleness;
  HarborText248(rect, text, size, color, bold, centred ? Anchor::MiddleCenter : Anchor::MiddleLeft, true);
}

void Block246(const Rect& rect, uint32_t color) { Fill(rect, Palette::ColorOf(color)); }

void Line246(Vec2 from, Vec2 to, float width, uint32_t color) {
  const Vec2 way = to - from;
  const gui::Keep keep;
  // Moves the origin to `from` and turns there, so that a level bar covers the line with half its
  // width on either side. From (4, 10) to (9, 15) it turns by 45° and is about 7.07 long.
  gui::SetMatrix(gui::Matrix() * glm::rotate(glm::translate(Mat4(1), Vec3(from, 0)), std::atan2(way.y, way.x),
                                             Vec3(0, 0, 1)));
  Block246({0, -width / 2, glm::length(way), width}, color);
}

void Cell246(const Rect& r, bool selected) {
  const Palette& colors = PcUiPalette();
  Block246(r, selected ? Palette::Blend(colors.Inner, colors.Accent, 0.17) : colors.Cell);
  PcThemeFrame(r, selected ? colors.Accent : colors.CellEdge);
  if (selected) Block246({r.x, r.y + 6, 3, r.height - 12}, colors.Accent);
}

void Card246(const Rect& r) {
  Block246(r, PcUiPalette().Panel);
  PcThemeFrame(r, PcUiPalette().Inner);
}

void Intro246(const QzSettingsLayout246& at, std::string_view heading, std::string_view detail) {
  Text246(at.Row(0, 43), heading, 28, Bright246, true);
  Text246(at.Row(44, 37), detail, 18, Soft246);
}

bool Choice246(const Rect& r, std::string_view name, bool selected) {
  Cell246(r, selected);
  Text246({r.x + 6, r.y, r.width - 12, r.height}, name, 18, selected ? Parchment246 : Bright246, selected,
          true);
  return UiHitAreaV158(r);
}

bool Link246(const Rect& r, std::string_view heading, std::string_view hint, std::string_view action) {
  Card246(r);
  const Rect does{r.Right() - actionWidth - 12, r.y + 7, actionWidth, r.height - 14};
  // Leaves 17 units before the texts and 21 between them and the action's cell.
  const float width = r.width - actionWidth - 50;
  Cell246(does, false);
  Text246({r.x + 17, r.y + 3, width, 0.52f * r.height}, heading, 20, Bright246, true);
  Text246({r.x + 17, r.y + 0.48f * r.height, width, 0.47f * r.height}, hint, 16, Soft246);
  Text246(does, action, 17, Parchment246, true, true);
  return UiHitAreaV158(r);
}

// Returns the press, not the new state; flipping the value is up to the caller.
bool Switch246(const Rect& rect, std::string_view heading, std::string_view hint, bool on) {
  return Link246(rect, heading, hint, on ? LL("●  Be", "●  On") : LL("○  Ki", "○  Off"));
}

float Level246(const Rect& r, std::string_view name, std::string_view shown, float value,
               const Scale246& scale) {
  Card246(r);
  Text246({r.x + 17, r.y + 3, r.width - 130, 35}, name, 20, Bright246, true);
  Text246({r.Right() - 112, r.y + 3, 96, 35}, shown, 19, Parchment246, true, true);
  const float top = r.Bottom() - 55;
  float next = TouchSlider({r.x + 75, top + 2, r.width - 150, 44}, value, scale.least, scale.most);
  // The buttons step from `value` and override the slider's result; the clamp then keeps the sum
  // within the scale.
  if (Choice246({r.x + 12, top, stepWidth, 48}, "−")) next = value - scale.step;
  if (Choice246({r.Right() - stepWidth - 12, top, stepWidth, 48}, "+")) next = value + scale.step;
  return std::clamp(next, scale.least, scale.most);
}

// Halves go to the even number: 0.125 gives 12.5 and reads 12 %.
std::string Pc246(float part) { return Phrase("{} %", RoundHalfEven(100 * double{part})); }

void Glyph246(const Rect& r, int category, uint32_t color) {
  // Offsets count from 4 units inside the rectangle and aren't scaled to its size.
  const auto bar = [&](float x, float y, float width, float height) {
    Block246({r.x + 4 + x, r.y + 4 + y, width, height}, color);
  };
  const auto box = [&](float x, float y, float width, float height) {
    PcThemeFrame({r.x + 4 + x, r.y + 4 + y, width, height}, color);
  };
  switch (category) {
    case 0:  // a screen
      box(0, 2, 23, 16);
      bar(10, 18, 3, 4);
      bar(5, 22, 14, 2);
      break;
    case 1:  // sound
      for (float x = 2; const float height : {7, 19, 12, 7}) {
        // Centres the bars around y = 12 on whole units: a height of 7 starts at 9, one of 19 at
        // 3.
        bar(x, 12 - std::floor(height / 2), 3, height);
        x += 6;
      }
      break;
    case 2:  // a list
      box(1, 1, 21, 21);
      for (float y = 6; const float width : {12, 12, 7}) {
        bar(5, y, width, 2);
        y += 5;
      }
      break;
    case 3:  // a gamepad's cross and buttons
      bar(0, 7, 13, 3);
      bar(5, 2, 3, 13);
      box(14, 12, 6, 6);
      box(20, 5, 5, 5);
      break;
    default:  // windows
      // Four boxes of 9 with 3 between them, for category 4 and for whatever has no case above.
      for (const float x : {0, 12})
        for (const float y : {0, 12}) box(x, y, 9, 9);
  }
}
