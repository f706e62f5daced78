/*
 * Works out the desk's rectangles once from the safe area, starting with the frame, so that pages
 * need only ask for rows and cells.
 */
#include "platform/settings_layout.h"

#include <algorithm>

QzSettingsLayout246::QzSettingsLayout246(const Rect& safe) {
  // Keeps at least 20 units free at either side and 16 above and below: a safe area of 1600 by 800
  // gives the full 1440 by 768.
  const float width = std::min(safe.width - 40, 1440.0f), height = std::min(safe.height - 32, 768.0f);
  Frame = {safe.Center().x - width / 2, safe.Center().y - height / 2, width, height};
  const float top = Frame.y, right = Frame.Right(), bottom = Frame.Bottom();
  Header = {Frame.x, top, width, 75};
  Close = {right - 155, top + 12, 134, 51};
  Rail = {Frame.x + 18, top + 89, std::clamp(0.212f * width, 224.0f, 284.0f), height - 150};
  const float page = Rail.Right() + 22;
  Tabs = {page, top + 98, right - 23 - page, 49};
  Body = {page, top + 162, Tabs.width, height - 223};
  Footer = {Frame.x + 23, bottom - 46, width - 46, 37};
}

Rect QzSettingsLayout246::Nav(int index) const {
  return {Rail.x + 8, Rail.y + 43 + 73 * static_cast<float>(index), Rail.width - 16, 61};
}

Rect QzSettingsLayout246::Profile() const { return {Rail.x + 10, Rail.Bottom() - 100, Rail.width - 20, 87}; }

Rect QzSettingsLayout246::Cell(int index, int count, const Rect& row, float gap) {
  // Gaps lie between cells, not at the ends: three cells in 320 units with gaps of 10 are 100
  // wide.
  const float width = (row.width - gap * static_cast<float>(count - 1)) / static_cast<float>(count);
  return {row.x + (width + gap) * static_cast<float>(index), row.y, width, row.height};
}
