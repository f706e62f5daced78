/*
 * Measures and draws one plate whose coordinates start at the point it stands on. Write measures
 * the texts, Arrange adds badges and flag to get the frame, and Draw paints upwards from the given
 * foot. Whoever fills a plate sets flag and badges and calls Write before Arrange, since the frame
 * depends on all of them.
 */
#include "hud/name_plate.h"

#include <algorithm>
#include <map>

#include "ui/ui.h"

namespace {

constexpr float widest = 310;             // of the texts
constexpr Vec2 around{8, 4}, edge{3, 5};  // the texts, and all of it
constexpr float flagRoom = 28, badgeGap = 5, overText = 3;

// One style per size, shared by all plates. Draw changes its text colour, so the colour must be
// set before each label.
Style& WorldNameStyle(int size) {
  static std::map<int, Style> worldNameStyles;
  const auto [found, isNew] = worldNameStyles.try_emplace(size);
  Style& style = found->second;
  if (isNew) {
    style.size = static_cast<float>(size);
    style.anchor = Anchor::MiddleCenter;
    style.bold = style.clip = true;
    style.outline = readableOutline247;
  }
  return style;
}

float Across(const std::vector<ServerBadge>& badges) {
  // Starting one gap below zero leaves gaps only between badges: widths 20 and 30 give -5 + 25 +
  // 35 = 55.
  float width = badges.empty() ? 0 : -badgeGap;
  for (const ServerBadge& badge : badges) width += badge.size.x + badgeGap;
  return width;
}

}  // namespace

void NamePlate::Write(Texts wanted) {
  if (wanted == texts) return;
  texts = std::move(wanted);
  const Style& style = WorldNameStyle(texts.size);
  lineHeight = gui::LineHeight(style);
  labelWidth = gui::SizeOf(texts.label, style).x;
  const float rankWidth = texts.rank.empty() ? 0 : gui::SizeOf(texts.rank, style).x;
  area = Vec2(std::max(labelWidth, rankWidth), texts.rank.empty() ? lineHeight : 2 * lineHeight) + around;
  area.x = std::min(area.x, widest);
}

void NamePlate::Arrange() {
  float high = 0;
  for (const ServerBadge& badge : badges) high = std::max(high, badge.size.y);
  // The flag widens the frame on the left only, and the name stays centred over the foot. A width
  // of 100 with a flag reaches from -81 to 53.
  const float left = flag ? flagRoom : 0, width = std::max(Across(badges), area.x);
  frame = {-width / 2 - edge.x - left, -area.y - high - edge.y, width + 2 * edge.x + left, area.y + high + 9};
}

void NamePlate::Draw(Vec2 foot, float pulse) const {
  const Rect text{foot.x - area.x / 2, foot.y - area.y, area.x, area.y};
  DrawBadges({foot.x, text.y - overText}, pulse);
  if (flag) gui::Picture({foot.x - labelWidth / 2 - 25, foot.y - 18, 21, 13}, flag);
  Style& style = WorldNameStyle(texts.size);
  // A rank takes the upper line and the name the rest; without one the name has the whole area.
  const float above = texts.rank.empty() ? 0 : lineHeight;
  if (above > 0) {
    style.normal.text = rankColor;
    gui::Label({text.x, text.y, text.width, above}, texts.rank, style);
  }
  style.normal.text = labelColor;
  gui::Label({text.x, text.y + above, text.width, text.height - above}, texts.label, style);
}

void NamePlate::DrawBadges(Vec2 foot, float pulse) const {
  float x = foot.x - Across(badges) / 2;
  for (const auto& [picture, size, pulses] : badges) {
    // Kept anew for each badge, so that the pulse of one doesn't dim the next.
    const gui::Keep keep;
    if (pulses) gui::color.a *= pulse;
    gui::Picture({x, foot.y - size.y, size.x, size.y}, picture);
    x += size.x + badgeGap;
  }
}
