#include "ui/system_window.h"

#include <algorithm>
#include <cmath>

#include "ui/panel_gesture.h"

int QzSystemWindowPolicy::Pages(int count, int pageSize) {
  return QzPanelGesturePolicy::Pages(count, pageSize);
}

int QzSystemWindowPolicy::Page(int page, int count, int pageSize) {
  return std::clamp(page, 0, Pages(count, pageSize) - 1);
}

float QzSystemWindowPolicy::ScrollOffset(float offset, float content, float viewport) {
  if (!std::isfinite(offset) || !std::isfinite(content) || !std::isfinite(viewport)) return 0;
  return std::clamp(offset, 0.0f, std::max(0.0f, content - viewport));
}
