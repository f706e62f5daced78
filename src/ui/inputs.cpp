/*
 * Draws a switch and a slider and gives back the value as it is after the current event, so the
 * caller has to store what it gets. The switch takes its colours from the palette in use and works
 * out its own state from a hit area; the slider leaves the dragging to the engine's slider and
 * paints fixed colours over it. The helpers above them do the switch's box, grip and accent.
 */
#include "ui/inputs.h"

#include <algorithm>

#include "engine/gui/gui.h"
#include "ui/buttons.h"
#include "ui/color_design.h"
#include "ui/english.h"
#include "ui/theme.h"

namespace {

using Palette = QzPcRuntimePalette;

constexpr Vec2 switchSize{66, 34}, thumbSize{36, 34};
constexpr float rim = 3;
constexpr int textSize = 17;

// A box that can be moved, with a grip on it.
void Thumb(const Rect& r, uint32_t edge) {
  const Palette& colors = PcUiPalette();
  gui::Fill(r, Palette::ColorOf(edge));
  gui::Fill({r.x + rim, r.y + rim, r.width - 2 * rim, r.height - 2 * rim}, Palette::ColorOf(colors.Panel));
  gui::Fill({r.Center().x - 1, r.y + 8, 2, r.height - 16}, Palette::ColorOf(edge));
}

void Ground(const Rect& r, uint32_t inside, uint32_t edge) {
  gui::Fill(r, Palette::ColorOf(inside));
  PcThemeFrame(r, edge);
}

uint32_t AccentNow() {
  const Palette& colors = PcUiPalette();
  return gui::enabled ? colors.Accent : Palette::Blend(colors.Panel, colors.Muted, 0.35);
}

}  // namespace

bool UiToggle(const Rect& r, std::string_view text, bool on) {
  if (gui::Repainting()) {
    const Palette& colors = PcUiPalette();
    const Rect box{r.Right() - switchSize.x, r.Center().y - switchSize.y / 2, switchSize.x, switchSize.y};
    // The grip is 36 of the box's 66 units wide, so it travels 30 between off and on.
    const Rect thumb{on ? box.Right() - thumbSize.x : box.x, box.y, thumbSize.x, box.height};
    const uint32_t edge = on || !gui::enabled ? AccentNow() : colors.Muted;
    Ground(box, on ? Palette::Blend(colors.Panel, edge, 0.45) : colors.Cell, on ? edge : colors.Edge);
    Thumb(thumb, edge);
    const gui::Keep keep;
    // This comes after the box and the grip, so it dims just the label.
    if (!gui::enabled) gui::color.a *= 0.5f;
    QzGui222::Label({r.x, r.y, r.width - switchSize.x - 12, r.height}, text,
                    Caption(textSize, Anchor::MiddleLeft));
  }
  return UiHitAreaV158(r) ? !on : on;
}

float TouchSlider(const Rect& r, float value, float low, float high) {
  static const Style track{.padding = {thumbSize.x / 2, thumbSize.x / 2, 0, 0}},
      thumb{.fixedWidth = thumbSize.x};
  const gui::Keep keep;
  // A slider that the caller has disabled stays so; being blocked can merely disable it further.
  gui::enabled = gui::enabled && !UiBlocked();
  value = gui::Slider(r, value, low, high, track, thumb);  // can't be seen
  if (!gui::Repainting()) return value;
  // With an empty range there is nothing to divide by, and the grip rests at the left end.
  const float part = low < high ? std::clamp((value - low) / (high - low), 0.0f, 1.0f) : 0;
  // The grip's left edge travels the width less one grip: at 236 units wide and half the range it
  // lies 100 from the left, with its centre at 118, where the filled part of the line ends.
  const float length = std::max(1.0f, r.width - thumbSize.x), x = r.x + length * part, y = r.y + 5;
  const Rect line{r.x + thumbSize.x / 2, r.Center().y - 4, length, 8};
  gui::Fill(line, {0.1f, 0.13f, 0.14f});
  gui::Fill({line.x, line.y, length * part, line.height}, {0.78f, 0.6f, 0.28f});
  gui::Fill({x, y, 36, 34}, {0.87f, 0.74f, 0.45f});
  gui::Fill({x + 3, y + 3, 30, 28}, {0.25f, 0.22f, 0.16f});
  gui::Fill({x + 17, y + 8, 2, 18}, {0.95f, 0.88f, 0.67f});
  return value;
}
