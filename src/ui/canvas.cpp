#include "ui/canvas.h"

#include <cmath>

namespace {

constexpr Vec2 canvas{1280, 720};

bool Positive(float length) { return std::isfinite(length) && length > 0; }

}  // namespace

QzCanvasLayout::Frame::Frame(Vec2 screen, const Rect& safe)
    : screenWidth(Positive(screen.x) ? screen.x : canvas.x),
      screenHeight(Positive(screen.y) ? screen.y : canvas.y),
      safeX(0),
      safeY(0),
      safeWidth(screenWidth),
      safeHeight(screenHeight) {
  if (std::isfinite(safe.x) && std::isfinite(safe.y) && Positive(safe.width) && Positive(safe.height)) {
    float left = std::max(0.0f, safe.x), low = std::max(0.0f, safe.y);
    float width = std::min(screenWidth, safe.Right()) - left;
    float height = std::min(screenHeight, safe.Bottom()) - low;
    if (width >= 1 && height >= 1) safeX = left, safeY = low, safeWidth = width, safeHeight = height;
  }
  scale = std::min(safeWidth / canvas.x, safeHeight / canvas.y);
  x = safeX + std::max(0.0f, safeWidth - canvas.x * scale) / 2;
  y = screenHeight - safeY - safeHeight + std::max(0.0f, safeHeight - canvas.y * scale) / 2;
}

Vec2 QzCanvasLayout::Frame::ToUI(Vec2 point) const {
  return {(point.x - x) / scale, (screenHeight - point.y - y) / scale};
}

Mat4 QzCanvasLayout::Frame::Matrix() const { return Transform({x, y, 0}, noRotation, {scale, scale, 1}); }

Rect QzAndroidCanvas::Safe(const QzCanvasLayout::Frame& f) {
  return {(f.safeX - f.x) / f.scale, (f.screenHeight - f.safeY - f.safeHeight - f.y) / f.scale,
          f.safeWidth / f.scale, f.safeHeight / f.scale};
}

Rect QzAndroidCanvas::Full(const QzCanvasLayout::Frame& f) {
  return {-f.x / f.scale, -f.y / f.scale, f.screenWidth / f.scale, f.screenHeight / f.scale};
}
