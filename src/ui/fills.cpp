/*
 * Draws the small shapes and captions that other interface code is built from. Borders come from
 * overdrawing: a full rectangle in the edge colour, then a smaller one inside it. The captions
 * differ in translation: `MallLabelV155` looks its text up in the English catalogue, while
 * `Txt238` and `LiteralCaption258` show what they are given.
 */
#include "ui/fills.h"

#include "ui/canvas.h"
#include "ui/english.h"
#include "ui/kit.h"

namespace {

constexpr LinearColor tileEdge{0.53f, 0.59f, 0.6f, 0.55f};
constexpr LinearColor rule{0.68f, 0.49f, 0.23f, 0.72f}, ruleMiddle{0.96f, 0.77f, 0.44f, 0.55f};
constexpr Color mallText{0.92f, 0.94f, 0.96f};

struct CardLook {
  Color edge, inside;
};
constexpr CardLook card{{0.18f, 0.24f, 0.28f}, {0.025f, 0.042f, 0.055f}};
constexpr CardLook chosenCard{{0.66f, 0.49f, 0.23f}, {0.08f, 0.105f, 0.13f}};
constexpr Color chosenMark{1, 0.79f, 0.38f};

}  // namespace

void Tile238(const Rect& r, const LinearColor& color) {
  Fill(r, color);
  Fill({r.x, r.y, r.width, Hairline()}, tileEdge);
}

void GoldRule(float x, float y, float width) {
  const float line = Hairline();
  Fill({x, y, width, line}, rule);
  // The brighter line covers the middle half, one hairline higher: for a width of 400 it starts at
  // 100 and is 200 long.
  Fill({x + width / 4, y - line, width / 2, line}, ruleMiddle);
}

void PremiumCardV194(const Rect& r, bool chosen) {
  const CardLook& look = chosen ? chosenCard : card;
  MallFillV155(r, look.edge);
  const Rect inside = InsideHairline(r);
  MallFillV155(inside, look.inside);
  if (chosen) MallFillV155({inside.x, inside.y, 3, inside.height}, chosenMark);
}

void MallLabelV155(const Rect& rect, std::string_view text, int size, bool muted, Anchor anchor) {
  QzGui222::Label(rect, text, MallTextV155(size, muted ? mallMuted : mallText, anchor));
}

void Txt238(const Rect& rect, std::string_view text, int size, const Color& color, Anchor anchor) {
  // One style is kept for each pair of size and anchor. The key is unique only while anchors stay
  // below 16, since size 15 begins where size 14 plus 16 would end up.
  const auto [found, isNew] =
      UiKit::Now().theme.type238.try_emplace(int(anchor) + size * 16, gui::Skin().label);
  Style& style = found->second;
  if (isNew) {
    style.size = static_cast<float>(size);
    style.anchor = anchor;
    style.wrap = style.clip = true;
    style.padding = {1, 1, 0, 0};
  }
  // The colour isn't part of the key, so it must be set on each call, or the last caller's would
  // show.
  style.normal.text = color;
  gui::Label(rect, text, style);
}

void LiteralCaption258(std::string_view text, const Style& style, const Rect& rect, const Color& color,
                       float clipWidth) {
  // Other passes draw nothing, so the text needn't be measured and shortened in them.
  if (!gui::Repainting()) return;
  gui::Keep keep;
  gui::color = gui::contentColor = {};
  Style plain = style;
  plain.normal.text = color;
  gui::Label(rect, LoginEllipsis(text, plain, clipWidth), plain);
}
