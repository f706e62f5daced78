/*
 * Gives HUD elements their default rectangles and fits the minimap, its label and the vitals into
 * the safe area. TryGet first tries the numbered series, whose places follow from the index, and
 * then the table of single elements. The other functions keep no state: they take rectangles and
 * return adjusted ones.
 */
#include "hud/element_boxes.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/text/numbers.h"

namespace {

constexpr struct {
  std::string_view element;
  Rect box;
} places[] = {
    {"joystick", {31, 448, 145, 145}},   {"attack", {1074, 491, 147, 147}},
    {"pickup", {1227, 551, 45, 45}},     {"quickpage", {876, 660, 48, 52}},
    {"minimap", {1104, 12, 160, 160}},   {"character", {1048, 664, 52, 52}},
    {"inventory", {1104, 664, 52, 52}},  {"settings", {1216, 664, 52, 52}},
    {"chat", {608, 608, 64, 44}},        {"statPlus", {202, 482, 180, 50}},
    {"skillPlus", {202, 538, 180, 50}},  {"friends", {8, 160, 131, 50}},
    {"systemsToggle", {8, 102, 56, 52}}, {"help272", {68, 106, 171, 43}},
    {"progress273", {12, 224, 270, 48}},
};

constexpr Vec2 skillCorners[std::size(skillElements)] = {{971, 575},  {951, 493},  {965, 411},
                                                         {1040, 355}, {1124, 355}, {1197, 411}};
constexpr float skillSide = 72;
constexpr int systemsOnPage = 3;

constexpr float leastLabel = 12, widestLabel = 225;
constexpr float besideMap = 46, belowMap = 110, leastSide = 24;

// What follows the series' name has to be a number below count, so skillPlus and systemsToggle go
// on to the table although they start like a series.
std::optional<int> IndexIn(std::string_view element, std::string_view series, size_t count) {
  if (!element.starts_with(series)) return {};
  const std::optional<int> index = ParseDigits<int>(element.substr(series.size()));
  return index && size_t(*index) < count ? index : std::nullopt;
}

}  // namespace

std::optional<Rect> QzPcHudLayout::TryGet(std::string_view element) {
  if (const auto i = IndexIn(element, "skill", std::size(skillElements))) {
    const Vec2 corner = skillCorners[*i];
    return Rect{corner.x, corner.y, skillSide, skillSide};
  }
  if (const auto i = IndexIn(element, "quick", std::size(quickElements)))
    return Rect{410 + 56 * float(*i), 662, 52, 52};
  // Three entries make a page, and the pages share their places: system4 gives 4 % 3 = 1 and
  // stands at y 244, just like system1.
  if (const auto i = IndexIn(element, "system", std::size(systemElements)))
    return Rect{14, 180 + 64 * float(*i % systemsOnPage), 168, 60};
  const auto* place = FindIn(places, element, [](const auto& known) { return known.element; });
  return place ? std::optional(place->box) : std::nullopt;
}

Rect QzHudV121Layout::Minimap(const Rect& map, const Rect& safe) {
  const float width = std::min(map.width, std::max(leastSide, safe.width - besideMap - 6));
  const float height = std::min(map.height, std::max(leastSide, safe.height - belowMap));
  // Raises the upper bound to the lower one where room is short, since std::clamp needs them in
  // order.
  const auto within = [](float value, float low, float high) {
    return std::clamp(value, low, std::max(low, high));
  };
  return {within(map.x, safe.x + besideMap, safe.Right() - width),
          within(map.y, safe.y, safe.Bottom() - height - belowMap), width, height};
}

Rect QzHudV121Layout::Vitals(Rect vitals, float usualWidth, const Rect& safe) {
  const Rect neighbours{safe.x + 200, safe.Bottom() - 83, 109, 83};
  // Cuts the width to the gap, but not below usualWidth: with safe.x 0, vitals at x 10, 230 wide
  // and usually 150, become 190 wide.
  if (vitals.Overlaps(neighbours))
    vitals.width = std::min(vitals.width, std::max(usualWidth, neighbours.x - vitals.x));
  return vitals;
}

Rect QzHudV121Layout::Label(const Rect& map, const Rect& safe) {
  const float center = map.Center().x;
  // The label stays centred under the map, so the nearer edge sets its half: a centre 96 from the
  // right edge gives a width of 192.
  const float half = std::max(leastLabel, std::min(center - safe.x, safe.Right() - center));
  const float width = std::min(2 * half, widestLabel);
  return {center - width / 2, map.Bottom() + 4, width, 50};
}

Rect QzHudV121Layout::Clamp(const Rect& rect, const Rect& safe) {
  // The size shrinks first; otherwise the upper bounds below could fall under the lower ones.
  const float width = std::min(rect.width, safe.width), height = std::min(rect.height, safe.height);
  return {std::clamp(rect.x, safe.x, safe.Right() - width),
          std::clamp(rect.y, safe.y, safe.Bottom() - height), width, height};
}
