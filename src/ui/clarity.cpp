/*
 * Paints the surfaces, meters, buttons and labels that lie over the world. Shapes are plain fills
 * laid over each other, so their order matters. Labels share cached styles, and the width of a
 * text is measured at size 1 and remembered, which lets FittingSize work out a size by division.
 */
#include "ui/clarity.h"

#include <algorithm>

#include "ui/buttons.h"
#include "ui/canvas.h"
#include "ui/english.h"
#include "ui/fills.h"
#include "ui/kit.h"

namespace {

const LinearColor ink = Paint247(16, 30, 43, 250), line = Paint247(73, 99, 108), empty = Paint247(47, 60, 73),
                  brass = Paint247(191, 157, 98), buttonGold = Paint247(71, 54, 34),
                  blueEdge = Paint247(41, 67, 80), mark = Paint247(17, 31, 39, 155);
const LinearColor hues[] = {Paint247(200, 51, 70), Paint247(48, 137, 199), Paint247(198, 144, 64)};
const LinearColor crests[] = {Paint247(250, 117, 128), Paint247(128, 205, 243), Paint247(245, 204, 134)};
constexpr Color disabledText{0.59f, 0.65f, 0.68f};

constexpr int leastReadable = 14;
constexpr size_t mostWidths = 512;

Style& ReadableVitalStyle(int size, Anchor anchor, bool outlined) {
  auto& styles = UiKit::Now().clarity.readableVitalStyles;
  // Packs size, anchor and outline into one number: size 13, an anchor of value 4 and an outline
  // give (4 + 208) * 2 + 1 = 425. Anchor values must stay below 16, or two styles would share a
  // key.
  const auto [found, isNew] = styles.try_emplace((int(anchor) + size * 16) * 2 + outlined, gui::Skin().label);
  Style& style = found->second;
  if (isNew) {
    style.size = static_cast<float>(size);
    style.bold = style.clip = true;
    style.anchor = anchor;
    style.padding = {};
    style.normal.text = {};
    if (outlined) style.outline = readableOutline247;
  }
  return style;
}

// Of bold and of plain letters: the wider, since spaces aren't wider in bold.
float WidthInEm(std::string_view text) {
  auto& widths = UiKit::Now().clarity.widths;
  const auto known = widths.find(text);
  if (known != widths.end()) return known->second;
  // At 512 texts the whole cache is dropped, which bounds it when texts keep changing.
  if (widths.size() >= mostWidths) widths.clear();
  return widths[std::string(text)] =
             std::max(gui::SizeOf(text, {.size = 1}).x, gui::SizeOf(text, {.size = 1, .bold = true}).x);
}

}  // namespace

const LinearColor inset247 = Paint247(25, 46, 60);

void Surface247(const Rect& r) {
  const float hair = Hairline();
  Fill(r, line);
  Fill(InsideHairline(r), ink);
  Fill({r.x + hair, r.y + hair, r.width - 2 * hair, 2}, blueEdge);
  Fill({r.x + 9, r.y, std::min(0.24f * r.width, 54.0f), 2}, brass);
  Fill({r.Right() - 17, r.Bottom() - 2, 12, hair}, brass);
}

LinearColor Hue247(Meter meter) { return hues[int(meter)]; }

void Track247(const Rect& r, Meter meter, bool known, float fraction) {
  Fill(r, empty);
  const float width = r.width * std::clamp(fraction, 0.0f, 1.0f);
  // Written as !(width > 0) so that a fraction that is NaN, which clamp lets through, also leaves
  // the track empty.
  if (!known || !(width > 0)) return;
  Fill({r.x, r.y, width, r.height}, hues[int(meter)]);
  Fill({r.x, r.y, width, std::max(1.0f, 0.19f * r.height)}, crests[int(meter)]);
}

void MeterMarks249(const Rect& t) {
  if (t.width < 76 || t.height < 4) return;
  const float height = std::min(0.48f * t.height, 3.0f);
  for (const float quarter : {0.25f, 0.5f, 0.75f})
    Fill({t.x + quarter * t.width, t.Bottom() - height, 1.4f, height}, mark);
}

bool Action247(const Rect& r, std::string_view title, int size, bool primary, bool selected) {
  const bool shines = gui::enabled && (primary || selected);
  if (gui::Repainting()) {
    Fill(r, shines ? brass : line);
    Fill(InsideHairline(r), !gui::enabled ? ink : primary ? buttonGold : inset247);
    if (selected) Fill({r.x + 6, r.Bottom() - 4, r.width - 12, 3}, brass);
    MeterLabel236(r, title, size, Anchor::MiddleCenter,
                  !gui::enabled ? disabledText
                  : shines      ? amber247
                                : Color());
  }
  return UiHitAreaV158(r);
}

void MeterLabel236(const Rect& rect, std::string_view text, int size, Anchor anchor, const Color& tint) {
  Style& style = ReadableVitalStyle(size, anchor, false);
  // The cached style is shared by all tints, so the tint is set anew before each label.
  style.normal.text = tint;
  gui::Label(rect, text, style);
}

void ReadableVitalText(const Rect& r, std::string_view original, int size, Anchor anchor) {
  const std::string_view text = QzEnglish222::Ui(original);
  // Shrinks to fit, but not below 14, or below the size asked for if that is less: 20 with room
  // for 9 gives 14, and 12 stays 12.
  size = std::max(FittingSize(text, r.width, size), std::min(size, leastReadable));
  const gui::Keep keep;
  gui::color = {};
  gui::Label(r, text, ReadableVitalStyle(size, anchor, true));
}

int FittingSize(std::string_view text, float width, int size) {
  // With a width of 100 and a text of 8 em, 12.5 is cut to 12. The 0.01 keeps an empty text from
  // dividing by zero, and size must be at least 1 for clamp.
  const float most = width / std::max(WidthInEm(text), 0.01f);
  return static_cast<int>(std::clamp(most, 1.0f, static_cast<float>(size)));
}
